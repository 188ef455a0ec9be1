/*
 * Ties the rules' autosave to React. Stored rules are read from the query cache and written
 * through the booking mutation, and the edits not yet saved are laid over the stored values for
 * display.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { bookingSettingsQueryKeys } from '@/session/query-keys'
import {
  type BookingSettingsView,
  toBookingRulesPatch,
  toBookingSettingsView,
  unwrapBookingRecord,
} from '@/session/salon/booking-settings'
import { useUpdateBooking } from '@/session/salon/booking-settings.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { tellSaveFailure } from '../../record/saving'
import { DEFAULT_BOOKING_RULES } from './booking-rules'
import { createRulesAutosave } from './rules-autosave'

const getStoredRules = ({ rules }: BookingSettingsView) => rules ?? DEFAULT_BOOKING_RULES

export function useBookingRules(settings: BookingSettingsView) {
  const cache = useQueryClient()
  const businessId = useBusinessId()
  const { mutateAsync, isPending, isPaused } = useUpdateBooking(businessId)
  const [{ draft, leavePage, ...actions }] = useState(() =>
    createRulesAutosave({
      // From the cache: the last save may run when the page is gone.
      read: () => {
        const record = unwrapBookingRecord(cache.getQueryData(bookingSettingsQueryKeys.detail(businessId)))
        // Without a record nothing is returned, and the save stops there instead of comparing the
        // edits with the defaults.
        return record && getStoredRules(toBookingSettingsView(record))
      },
      write: (rules) => mutateAsync(toBookingRulesPatch(rules)),
      onFailed: tellSaveFailure,
    }),
  )
  // leavePage is the cleanup, so it runs on unmount and sends what stands in a field that still
  // has the focus. It comes from state and keeps its identity, so a mere render doesn't set it
  // off.
  useEffect(() => leavePage, [leavePage])
  const { edits, messages, focused } = useStore(draft)
  return {
    ...actions,
    values: { ...getStoredRules(settings), ...edits },
    messages,
    focused,
    isRulesSaving: isPending && !isPaused,
  }
}

export type RulesForm = ReturnType<typeof useBookingRules>
