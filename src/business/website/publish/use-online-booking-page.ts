/*
 * Connects the publish switch to an autosave: the stored flag goes in, and a choice is handed to
 * the booking mutation without a separate submit. Failures go to tellSaveFailure.
 */
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import type { BookingSettingsView } from '@/session/salon/booking-settings'
import { updateBookingMutation } from '@/session/salon/booking-settings.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import { tellSaveFailure } from '../../record/saving'

/** Publishing the booking page. */
export function useOnlineBookingPage({ bookingEnabled }: BookingSettingsView) {
  // Missing the right to edit disables the sections for good, a running save just until it ends;
  // `isActivationSaving` tells the second case apart.
  const { canEditSettings } = useBookingSettings()
  const { values, isSaving, choose } = useAutosave({
    stored: { isActive: bookingEnabled },
    mutation: updateBookingMutation(useBusinessId()),
    onFailed: tellSaveFailure,
  })
  return {
    isActive: values.isActive,
    isActivationSaving: isSaving,
    sectionsDisabled: !canEditSettings || isSaving,
    onActivationChange: (isActive: boolean) => choose({ isActive }),
  }
}
