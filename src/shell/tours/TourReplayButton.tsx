import { CircleQuestionMark } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import type { TourId } from './tour-catalogue'
import { setTourRecord, type TourStatus } from './tour-record'

interface TourReplayButtonProps {
  businessId: string
  tourId: TourId
  /** Where the tour starts; its first step on this page unless told. */
  stepId?: string | null
  /** The page's own rule; without one the button shows once the tour was finished or closed. */
  visible?: boolean
  status?: TourStatus
}

/** Shows a tour again from the page that it belongs to. */
export function TourReplayButton({ businessId, tourId, stepId = null, visible, status }: TourReplayButtonProps) {
  const { t } = useTranslation('tours')
  const isShown = visible ?? (status === 'completed' || status === 'dismissed')
  if (!isShown) return null
  return (
    <Button
      variant="ghost"
      size="xs"
      icon
      aria-label={t('replay')}
      onClick={() => setTourRecord(businessId, tourId, 'in_progress', stepId)}
    >
      <CircleQuestionMark aria-hidden />
    </Button>
  )
}
