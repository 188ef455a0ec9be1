/*
 * Collects a reason for one review action and sends both through the shared write. The action
 * comes from the caller and selects the text, the wording and the button's colour. Success clears
 * that text and closes the sheet; a failure leaves both as they are.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { FormSheet } from '@/ui/sheets/FormSheet'
import { useReadOutcome } from '../data/use-finance-mutation'
import { FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import type { ReasonAction, ReviewWrites } from './use-review-writes'

interface ReasonSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  action: ReasonAction
  writes: ReviewWrites
}

/** Asking for more, rejecting and reversing each need a reason. What was typed is kept for the next time that the same is asked. */
export function ReasonSheet({ action, writes, ...sheet }: ReasonSheetProps) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  // One text for each action, so that a reason typed for a rejection never turns up under a
  // request for more information.
  const [texts, setTexts] = useState<Partial<Record<ReasonAction, string>>>({})
  const text = texts[action] ?? ''
  const setText = (typed: string) => setTexts({ ...texts, [action]: typed })
  // Spaces alone leave this empty, which keeps the button disabled.
  const reason = text.trim()
  const finish = () => {
    setText('')
    sheet.onOpenChange(false)
  }
  const write = useReadOutcome(writes.withReason, writes.reasonOutcome, finish)
  // The write is shared by all actions. Its error is shown only if the last one sent was this
  // action, so a failed rejection isn't reported under a reversal.
  return (
    <FormSheet
      {...sheet}
      title={t('review.reason')}
      description={t(`review.${action}`)}
      write={write}
      canSubmit={reason !== '' && isOnline}
      submitLabel={t('review.saveReason')}
      submitVariant={action === 'info' ? 'default' : 'destructive'}
      onSubmit={() => void write.send({ action, reason }, finish)}
    >
      <div className="flex flex-col gap-4">
        <Field label={t('review.reason')} required>
          <Input
            autoComplete="off"
            placeholder={t(`examples.${action}`)}
            readOnly={write.isPending}
            value={text}
            onChange={({ target }) => setText(target.value)}
          />
        </Field>
        <FinanceOfflineBanner />
        <FinanceFailureAlert failure={write.variables?.action === action ? write.error : null} />
      </div>
    </FormSheet>
  )
}
