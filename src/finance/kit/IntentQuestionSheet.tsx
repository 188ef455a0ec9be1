import { Plus, RotateCw } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import type { IntentQuestion } from '../data/use-finance-form'

interface IntentQuestionSheetProps {
  question: IntentQuestion | null
  /** What else helps to answer it. */
  note?: string
}

/** Asks whether a form repeats an earlier write that got no answer, or is one of its own. Closing it sends nothing. */
export function IntentQuestionSheet({ question, note }: IntentQuestionSheetProps) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  const asked = question && t('desk.unsettled', { time: formatTehranDateTime(question.startedAt) })
  const description = asked && (note ? `${asked} ${note}` : asked)
  // An answer ends the question, but the closing sheet still shows its words.
  const [shown, setShown] = useState(description)
  if (description && description !== shown) setShown(description)
  const answer = (onPress?: () => void) => ({ isDisabled: !isOnline, onPress: () => onPress?.() })
  return (
    <ActionSheet
      open={question !== null}
      onOpenChange={(open) => !open && question?.dismiss()}
      title={t('desk.unsettledTitle')}
      description={shown}
      actions={[
        { label: t('desk.retrySame'), icon: RotateCw, ...answer(question?.takeOver) },
        { label: t('desk.recordSeparately'), icon: Plus, ...answer(question?.recordSeparately) },
      ]}
    />
  )
}
