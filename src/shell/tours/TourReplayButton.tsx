import { CircleQuestionMark } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { getTourDefinition, type TourId } from './tour-catalogue'
import { setTourRecord, type TourStatus } from './tour-record'

interface TourReplayButtonProps {
  businessId: string
  tourId: TourId
  /** Where the tour starts; its first step unless told. */
  stepId?: string
  /** The page's own rule; without one the button shows once the tour was finished or closed. */
  visible?: boolean
  status?: TourStatus
}

/** Shows a tour again from the page that it belongs to. */
export function TourReplayButton({ businessId, tourId, stepId, visible, status }: TourReplayButtonProps) {
  const { t } = useTranslation('tours')
  const firstStepId = stepId ?? getTourDefinition(tourId).steps[0]?.id
  const isShown = visible ?? (status === 'completed' || status === 'dismissed')
  if (!isShown || !firstStepId) return null
  return (
    <Button
      variant="ghost"
      size="xs"
      icon
      aria-label={t('replay')}
      onClick={() => setTourRecord(businessId, tourId, 'in_progress', firstStepId)}
    >
      <CircleQuestionMark aria-hidden />
    </Button>
  )
}
