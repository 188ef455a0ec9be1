import { Plus, RotateCw } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/ConnectivityContext'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import type { IntentQuestion } from '../data/use-finance-form'

/** Asks whether a form repeats an earlier write that got no answer, or is one of its own. Closing it sends nothing. */
export function IntentQuestionSheet({ question }: { question: IntentQuestion | null }) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  // An answer ends the question, but the closing sheet still shows its time.
  const [startedAt, setStartedAt] = useState(question?.startedAt)
  if (question && question.startedAt !== startedAt) setStartedAt(question.startedAt)
  const answer = (onPress?: () => void) => ({ isDisabled: !isOnline, onPress: () => onPress?.() })
  return (
    <ActionSheet
      open={question !== null}
      onOpenChange={(open) => !open && question?.dismiss()}
      title={t('desk.unsettledTitle')}
      description={t('desk.unsettled', { time: formatTehranDateTime(startedAt) })}
      actions={[
        { label: t('desk.retrySame'), icon: RotateCw, ...answer(question?.takeOver) },
        { label: t('desk.recordSeparately'), icon: Plus, ...answer(question?.recordSeparately) },
      ]}
    />
  )
}
