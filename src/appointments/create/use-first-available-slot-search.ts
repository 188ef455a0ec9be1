/*
 * Searches for the next free time for the cart and writes its day and start into the draft. The
 * draft as it stood at the start is compared with the one after the wait, so that a choice the
 * user made meanwhile wins over the result. An empty or failed search is kept together with its
 * wish, which ties the message to that question.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { type DraftService, useAppointmentDraftStore } from '@/session/salon/appointment-draft.store'
import type { BusinessId } from '@/session/workspace/business-query-gate'
import { toGregorianDateKey } from '@/shared/jalali-date'
import { createSlotsLoader, daySlotsQuery } from '../slots.query'
import { findFirstAvailableSlot } from './first-slot-search'

interface SlotWish {
  businessId: BusinessId
  services: DraftService[]
  /** Absent while any free member will do. */
  personnelId: string | undefined
  /** False: whoever does the visit is chosen by the app alone. */
  canChooseStaff: boolean
}

type Search = { step: 'idle' | 'searching' } | { step: 'notFound' | 'failed'; wish: SlotWish }

/** Finds the next free time for the cart and chooses it. */
export function useFirstAvailableSlotSearch(wish: SlotWish) {
  const cache = useQueryClient()
  const [search, setSearch] = useState<Search>({ step: 'idle' })
  // The search outlives the render that started it; through this ref it sees the newest wish after
  // the wait.
  const latestWish = useRef(wish)
  useLayoutEffect(() => {
    latestWish.current = wish
  })

  /** Tells whether a time was chosen. */
  async function chooseFirstSlot(): Promise<boolean> {
    const wished = latestWish.current
    const { businessId, services, personnelId, canChooseStaff } = wished
    if (!businessId || services.length === 0) return false
    const draft = useAppointmentDraftStore.getState()
    const question = { businessId, serviceIds: services.map(({ id }) => id), ...(personnelId && { personnelId }) }
    setSearch({ step: 'searching' })
    const found = await findFirstAvailableSlot(createSlotsLoader(question)).catch(() => 'failed' as const)

    // Services are compared by reference, so a replaced array counts as another choice even if it
    // holds the same services.
    const now = useAppointmentDraftStore.getState()
    const hasOtherMember = latestWish.current.personnelId !== personnelId
    const isOvertaken =
      now.services !== draft.services ||
      now.selectedDate !== draft.selectedDate ||
      now.selectedSlotStartAt !== draft.selectedSlotStartAt ||
      (hasOtherMember && canChooseStaff)
    // The member changed where the user couldn't choose one, so the time found answers an old
    // question. The new call reads the new member from the ref.
    if (!isOvertaken && hasOtherMember) return chooseFirstSlot()
    if (isOvertaken || !found || found === 'failed') {
      setSearch(isOvertaken ? { step: 'idle' } : { step: found ? 'failed' : 'notFound', wish: wished })
      return false
    }
    // The day's times are known already: they show at once, with the chosen one among them.
    cache.setQueryData(daySlotsQuery({ ...question, day: found.day }).queryKey, found.daySlots)
    // Comes after the cache is filled, so that the newly selected day finds its times there.
    now.setScheduleSelection(toGregorianDateKey(found.day), found.startTime)
    setSearch({ step: 'idle' })
    return true
  }

  // A message disappears by itself once the services or the member differ from those searched for;
  // the state needs no reset.
  const hasAnswer =
    'wish' in search && search.wish.services === wish.services && search.wish.personnelId === wish.personnelId
  return { chooseFirstSlot, isSearching: search.step === 'searching', outcome: hasAnswer ? search.step : null }
}
