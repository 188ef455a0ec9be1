import { type FormEvent, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/ConnectivityContext'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import type { ReasonAction, ReviewWrites } from './use-review-writes'

interface ReasonSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  action: ReasonAction
  write: ReviewWrites['withReason']
}

/** Asking for more, rejecting and reversing each need a reason. What was typed outlasts a closing. */
export function ReasonSheet({ action, write, ...sheet }: ReasonSheetProps) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  const formId = useId()
  const [text, setText] = useState('')
  const reason = text.trim()
  const canSubmit = reason !== '' && isOnline && !write.isPending

  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (!canSubmit) return
    void write.send({ action, reason }, () => {
      setText('')
      sheet.onOpenChange(false)
    })
  }
  return (
    <ResponsiveDrawer
      {...sheet}
      title={t('review.reason')}
      description={t(`review.${action}`)}
      footer={
        <Button
          type="submit"
          form={formId}
          variant={action === 'info' ? 'default' : 'destructive'}
          className="w-full"
          disabled={!canSubmit}
          loading={write.isPending}
        >
          {t('review.saveReason')}
        </Button>
      }
    >
      <form id={formId} onSubmit={submit} className="flex flex-col gap-4">
        <Field label={t('review.reason')}>
          <Input
            autoComplete="off"
            readOnly={write.isPending}
            value={text}
            onChange={({ target }) => setText(target.value)}
          />
        </Field>
        <FinanceOfflineBanner />
        <FinanceFailureAlert failure={write.variables?.action === action ? write.error : null} />
      </form>
    </ResponsiveDrawer>
  )
}
