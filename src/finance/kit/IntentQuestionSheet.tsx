import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/ConnectivityContext'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { Button } from '@/ui/Button'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import type { IntentQuestion } from '../data/use-finance-form'

/**
 * Asks whether a form repeats an earlier write that got no answer, or is a sale of its own. Both answers send
 * something and closing the sheet sends nothing: one end more than a `ConfirmSheet` has.
 */
export function IntentQuestionSheet({ question }: { question: IntentQuestion | null }) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  // An answer ends the question, but the closing sheet still shows its time.
  const [startedAt, setStartedAt] = useState(question?.startedAt)
  if (question && question.startedAt !== startedAt) setStartedAt(question.startedAt)
  return (
    <ResponsiveDrawer
      open={question !== null}
      onOpenChange={(open) => !open && question?.dismiss()}
      title={t('desk.unsettledTitle')}
      description={t('desk.unsettled', { time: formatTehranDateTime(startedAt) })}
      footer={
        <div className="flex w-full flex-col gap-2">
          <Button type="button" disabled={!isOnline} onClick={question?.takeOver}>
            {t('desk.retrySame')}
          </Button>
          <Button type="button" variant="outline" disabled={!isOnline} onClick={question?.recordSeparately}>
            {t('desk.recordSeparately')}
          </Button>
        </div>
      }
    />
  )
}
