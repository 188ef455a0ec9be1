import { useTranslation } from 'react-i18next'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import { useUpdateBooking, useUpdateBookingSlug } from '@/session/salon/booking-settings.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { tellSaveFailure } from '../../record/saving'

/** Publishing the booking page and giving it its address. */
export function useOnlineBookingPage() {
  const { t } = useTranslation('booking')
  const businessId = useBusinessId()
  const { settings, canEditSettings } = useBookingSettings()
  const patchActivation = useWrite(useUpdateBooking(businessId))
  const patchSlug = useWrite(useUpdateBookingSlug(businessId))
  return {
    patchActivation,
    patchSlug,
    sectionsDisabled: !canEditSettings || patchActivation.isRunning,
    onActivationChange: (isActive: boolean) => void patchActivation.send({ isActive }, { onFailed: tellSaveFailure }),
    /** True when the address is stored, or was already. The empty text removes it. */
    saveSlug: async (slug: string) =>
      slug === (settings?.slug ?? '') ||
      patchSlug.send(slug || null, { success: t('website.saveSuccess'), onFailed: tellSaveFailure }),
  }
}
