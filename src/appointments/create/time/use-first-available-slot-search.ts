import { useQueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { EMPTY_DAY_SLOTS } from '@/appointments/free-times/slots'
import { createSharedSlotsLoader } from '@/appointments/free-times/slots.query'
import { toGregorianDateKey } from '@/shared/time/jalali-date'
import { afterPress } from '@/ui/press/after-press'
import { type AppointmentDraft, type DraftService, useAppointmentDraftStore } from '../appointment-draft.store'
import { findFirstAvailableSlot } from './first-slot-search'

interface SlotWish {
  businessId: string
  services: DraftService[]
  /** Absent while any free member will do. */
  personnelId: string | undefined
  /** False where the app alone decides who does the visit, since only one can or nobody knows yet who can. */
  canChooseStaff: boolean
}

type Search = { step: 'idle' | 'searching' } | { step: 'notFound' | 'failed'; wish: SlotWish }

function hasOtherChoice({ services, selectedDate, selectedSlotStartAt }: AppointmentDraft): boolean {
  const now = useAppointmentDraftStore.getState()
  return (
    now.services !== services || now.selectedDate !== selectedDate || now.selectedSlotStartAt !== selectedSlotStartAt
  )
}

/** Finds the next free time for the cart and chooses it. */
export function useFirstAvailableSlotSearch(wish: SlotWish) {
  const cache = useQueryClient()
  const [search, setSearch] = useState<Search>({ step: 'idle' })
  const latestWish = useRef(wish)
  useLayoutEffect(() => {
    latestWish.current = wish
  })

  /** Tells whether a time was chosen. */
  async function chooseFirstSlot(): Promise<boolean> {
    const wished = latestWish.current
    const { businessId, services, personnelId, canChooseStaff } = wished
    if (services.length === 0) return false
    const draft = useAppointmentDraftStore.getState()
    const question = { businessId, serviceIds: services.map(({ id }) => id), ...(personnelId && { personnelId }) }
    const hasOtherMember = () => latestWish.current.personnelId !== personnelId
    const isOvertaken = () => hasOtherChoice(draft) || (canChooseStaff && hasOtherMember())
    const load = createSharedSlotsLoader(cache, question)
    // Nobody waits for the remaining days of a search whose question has changed.
    const loadDay = async (day: Date) => (isOvertaken() || hasOtherMember() ? EMPTY_DAY_SLOTS : load(day))
    setSearch({ step: 'searching' })
    await new Promise<void>(afterPress)
    const found = await findFirstAvailableSlot(loadDay).catch(() => 'failed' as const)

    if (isOvertaken()) {
      setSearch({ step: 'idle' })
      return false
    }
    if (hasOtherMember()) return chooseFirstSlot()
    if (!found || found === 'failed') {
      setSearch({ step: found ? 'failed' : 'notFound', wish: wished })
      return false
    }
    // Drawn at once, so that the caller finds the time on the screen.
    flushSync(() => {
      draft.setScheduleSelection(toGregorianDateKey(found.day), found.startTime)
      setSearch({ step: 'idle' })
    })
    return true
  }

  const hasAnswer =
    'wish' in search && search.wish.services === wish.services && search.wish.personnelId === wish.personnelId
  return { chooseFirstSlot, isSearching: search.step === 'searching', outcome: hasAnswer ? search.step : null }
}
