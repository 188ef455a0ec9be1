/*
 * Keeps the booking button at hand and enables it only when the draft is complete. Sending itself
 * is left to the caller.
 */
import { useTranslation } from 'react-i18next'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { isAppointmentDraftReady, useAppointmentDraftStore } from '../appointment-draft.store'

interface BookActionBarProps {
  isSubmitting: boolean
  onSubmit: () => void
}

export function BookActionBar({ isSubmitting, onSubmit }: BookActionBarProps) {
  const { t } = useTranslation('appointments')
  // The selector yields a plain boolean, so the bar redraws when readiness flips and not at each
  // change of the draft, such as a letter typed into the notes.
  const isReady = useAppointmentDraftStore(isAppointmentDraftReady)
  return (
    <StickyActionBar tourAnchor={TOUR_ANCHORS.appointmentBook}>
      <Button
        type="button"
        className="flex-1"
        disabled={!isReady}
        loading={isSubmitting}
        busyLabel={t('create.cta.submitting')}
        onClick={onSubmit}
      >
        {t('create.cta.book')}
      </Button>
    </StickyActionBar>
  )
}
