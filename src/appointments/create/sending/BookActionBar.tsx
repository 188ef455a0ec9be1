import { useTranslation } from 'react-i18next'
import { isAppointmentDraftReady, useAppointmentDraftStore } from '@/session/salon/appointment-draft.store'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { Spinner } from '@/ui/Spinner'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'

interface BookActionBarProps {
  isSubmitting: boolean
  onSubmit: () => void
}

export function BookActionBar({ isSubmitting, onSubmit }: BookActionBarProps) {
  const { t } = useTranslation('appointments')
  const isReady = useAppointmentDraftStore((draft) =>
    isAppointmentDraftReady({ ...draft, isPersonnelSelectionRequired: false }),
  )
  return (
    <StickyActionBar tourAnchor={TOUR_ANCHORS.appointmentBook}>
      <Button
        type="button"
        className="flex-1"
        disabled={!isReady || isSubmitting}
        aria-busy={isSubmitting}
        onClick={onSubmit}
      >
        {isSubmitting && <Spinner />}
        {t(isSubmitting ? 'create.cta.submitting' : 'create.cta.book')}
      </Button>
    </StickyActionBar>
  )
}
