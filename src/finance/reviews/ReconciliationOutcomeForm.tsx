/*
 * Records what became of the money of one lapsed transfer: one of two outcomes and a note. The two
 * inputs make up a body that stays null until both are valid, and a null body blocks submitting.
 * The caller tells whether the item has left the list; together with a failed write, that ends the
 * form. Success, going back and finding it settled each leave by a callback of their own.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { ReconciliationOutcome } from '@/shared/lib/api/openapi/enumerations'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { RequiredMark } from '@/ui/fields/RequiredMark'
import { Textarea } from '@/ui/fields/Textarea'
import { giveUp } from '@/ui/press/pending-write'
import { financeDeskApi } from '../data/desk'
import type { FinanceReconciliation } from '../data/reconciliations.query'
import { useFinanceForm } from '../data/use-finance-form'
import { FinanceDeskForm } from '../kit/FinanceDeskForm'

const OUTCOMES = [
  { value: ReconciliationOutcome.MoneyNotReceived, label: 'reconcile.notReceived' },
  { value: ReconciliationOutcome.MoneyReceivedSlotLost, label: 'reconcile.receivedLost' },
] as const

/**
 * The minimum is checked on the trimmed note, the maximum by the textarea on the text as typed.
 * Two letters and a space are three characters but trim to two, and are refused.
 */
const NOTE_LENGTH = { min: 3, max: 500 }

interface ReconciliationOutcomeFormProps {
  item: FinanceReconciliation
  /** The list no longer holds it. */
  isSettled: boolean
  /**
   * Shows the link to the appointment only to those who may open it.
   */
  appointmentRead: boolean
  onBack: () => void
  onSuccess: () => void
  /** After a failure: whoever has recorded the outcome, nothing is left to do. */
  onFoundSettled: () => void
}

export function ReconciliationOutcomeForm({
  item,
  isSettled,
  appointmentRead,
  onBack,
  onSuccess,
  onFoundSettled,
}: ReconciliationOutcomeFormProps) {
  const { t } = useTranslation('finance')
  const form = useFinanceForm(financeDeskApi.reconcile, ['reconciliations', 'reviews', 'instructions'], onSuccess)
  // Both are needed. An item that vanishes while somebody is still typing doesn't close the form,
  // and after a success without failure it is onSuccess that reports, not this.
  const isOver = isSettled && form.failure !== null
  // The parent passes a new function on each render. As an effect event it is called in its latest
  // form without being a dependency, so the effect runs only when isOver changes.
  const leave = useEffectEvent(onFoundSettled)
  useEffect(() => {
    if (isOver) leave()
  }, [isOver])
  // Neither outcome is chosen beforehand, so recording one takes a deliberate choice.
  const [outcome, setOutcome] = useState<ReconciliationOutcome | null>(null)
  const [text, setText] = useState('')
  const note = text.trim()
  const body = outcome && note.length >= NOTE_LENGTH.min ? { requestId: item.paymentRequestId, outcome, note } : null
  // The write is given up first, as onBack takes this form off the screen.
  const cancel = () => {
    giveUp(form)
    onBack()
  }
  // Inputs follow `locked`, but the way back follows `isRunning`: a form that is locked with
  // nothing running can still be left.
  return (
    <FinanceDeskForm write={form} action={t('reconcile.save')} blocked={!body} onSubmit={() => form.submit(body)}>
      <FormSection title={t(`reconcile.reasons.${item.reason}`)} subtitle={formatTehranDateTime(item.createdAt)}>
        <p className="text-body-2 text-ink-2">{t('reconcile.lead')}</p>
        {appointmentRead && (
          <Button asChild variant="outline" size="sm" className="self-start">
            <Link to={`/appointments/${encodeURIComponent(item.appointmentId)}`}>{t('reconcile.appointment')}</Link>
          </Button>
        )}
        <fieldset disabled={form.locked} className="flex flex-col gap-2 disabled:opacity-70">
          <legend className="mb-2 font-semibold text-body-2">
            {t('reconcile.choose')}
            <RequiredMark />
          </legend>
          {OUTCOMES.map(({ value, label }) => (
            <label
              key={value}
              className="flex min-h-12 items-center gap-3 rounded-control border border-control px-3.5 py-2 text-body-2 transition-colors duration-120 has-checked:border-accent has-checked:bg-accent-tint"
            >
              <input
                type="radio"
                name="outcome"
                checked={value === outcome}
                onChange={() => setOutcome(value)}
                className="size-4 shrink-0 accent-accent focus-ring"
              />
              {t(label)}
            </label>
          ))}
        </fieldset>
        <Field label={t('reconcile.note')} required>
          <Textarea
            placeholder={t('examples.note')}
            maxLength={NOTE_LENGTH.max}
            disabled={form.locked}
            value={text}
            onChange={({ target }) => setText(target.value)}
          />
        </Field>
        <Button type="button" variant="ghost" disabled={form.isRunning} onClick={cancel}>
          {t('reconcile.back')}
        </Button>
      </FormSection>
    </FinanceDeskForm>
  )
}
