/*
 * Gives the booking settings pages a common shell. `BookingPage` reads the booking record and,
 * once it is there, hands it to `children` inside `BookingPageFrame`. The frame also stands alone
 * for a page that loads another record, as the appearance page does, and takes the permission to
 * edit from the context.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useBookingSettings, useFreshBookingSettings } from '@/session/salon/BookingSettingsContext'
import type { BookingSettingsView } from '@/session/salon/booking-settings'
import { Loaded } from '@/shell/page/Loaded'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { PermissionDeniedPage } from '@/ui/screens/PermissionDeniedPage'
import { ReadOnlyNotice } from '../../record/ReadOnlyNotice'
import { BookingPageBody, BookingPageSkeleton, type BookingPageVariant } from './BookingPageSkeleton'

/** What the page is for, a word to members who may only look, and its groups. */
export function BookingPageFrame({ variant, children }: { variant: BookingPageVariant; children: ReactNode }) {
  const { t } = useTranslation('booking')
  const { canEditSettings } = useBookingSettings()
  return (
    <BookingPageBody variant={variant}>
      {!canEditSettings && <ReadOnlyNotice message={t('appearance.readOnlyBanner')} />}
      {children}
    </BookingPageBody>
  )
}

interface BookingPageProps {
  /**
   * Two values only, and the choice of tour surface below relies on that: whatever is not
   * `website` counts as `booking`.
   */
  variant: 'website' | 'booking'
  children: (settings: BookingSettingsView) => ReactNode
}

/** A page that is about the booking record. */
export function BookingPage({ variant, children }: BookingPageProps) {
  const read = useFreshBookingSettings()
  // Called before the record has arrived, since a hook must run on each render; the second
  // argument turns true once there is data.
  useTourSurface(variant === 'website' ? 'website-publish' : 'website-booking', read.data !== undefined)
  return (
    <Loaded
      query={read}
      size="page"
      placeholder={<BookingPageSkeleton variant={variant} />}
      off={<PermissionDeniedPage />}
    >
      {(record) => <BookingPageFrame variant={variant}>{children(record)}</BookingPageFrame>}
    </Loaded>
  )
}
