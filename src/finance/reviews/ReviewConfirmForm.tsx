/*
 * Takes the amount seen in the bank, an optional reference and a required tick, and hands them to
 * the caller as one confirmation. Whether it can be sent is derived on each render from the
 * inputs, the connection and the state of the last write. The caller does the sending and supplies
 * the message about its result.
 */
import { type FormEvent, type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import type { ConfirmBody } from '../data/calls'
import { parseTomanToRials } from '../data/money'
import { AmountField } from '../kit/AmountField'
import { TickField } from '../kit/TickField'

interface ReviewConfirmFormProps {
  pending: boolean
  /** Nobody knows what became of the last confirmation. */
  blocked: boolean
  /**
   * Stands right above the button, where the reviewer looks after submitting.
   */
  serverMessage: ReactNode
  onSubmit: (body: ConfirmBody) => void
}

/** Compares no amounts: whether the transfer matches is for the service to say. */
export function ReviewConfirmForm({ pending, blocked, serverMessage, onSubmit }: ReviewConfirmFormProps) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  const [amount, setAmount] = useState('')
  const [reference, setReference] = useState('')
  const [isChecked, setIsChecked] = useState(false)
  // Enter can't send a form whose button is disabled. It shows what is missing instead.
  const [isAttempted, setIsAttempted] = useState(false)
  // Null when the text isn't a usable amount. It is typed in toman and sent in rials, so 120
  // becomes 1200.
  const rials = parseTomanToRials(amount)
  const isLocked = pending || blocked
  const canSubmit = rials !== null && isChecked && !isLocked && isOnline

  const submit = (event: FormEvent) => {
    event.preventDefault()
    // A blank reference becomes undefined, so it isn't sent as an empty text.
    if (canSubmit) onSubmit({ verifiedAmountRials: rials, reviewerTransferRef: reference.trim() || undefined })
  }
  // Browser validation is off so that the form's own messages appear. The missing tick is
  // mentioned only once the amount can be read, which gives one complaint at a time.
  return (
    <form
      noValidate
      onSubmit={submit}
      onKeyDown={({ key }) => key === 'Enter' && setIsAttempted(true)}
      className="flex flex-col gap-4"
    >
      <AmountField
        required
        label={t('review.observed')}
        postfix={t('unit')}
        value={amount}
        error={rials === null && (isAttempted || amount.trim() !== '') && t('review.invalidAmount')}
        disabled={isLocked}
        onChange={setAmount}
      />
      <Field label={t('review.reference')}>
        <Input
          placeholder={t('examples.reference')}
          maxLength={50}
          autoComplete="off"
          disabled={isLocked}
          value={reference}
          onChange={({ target }) => setReference(target.value)}
        />
      </Field>
      <TickField required label={t('review.ack')} checked={isChecked} disabled={isLocked} onChange={setIsChecked} />
      {isAttempted && rials !== null && !isChecked && (
        <p role="alert" className="text-caption text-danger">
          {t('review.needAck')}
        </p>
      )}
      {serverMessage}
      <Button type="submit" disabled={!canSubmit} loading={pending}>
        {t('review.submit')}
      </Button>
    </form>
  )
}
