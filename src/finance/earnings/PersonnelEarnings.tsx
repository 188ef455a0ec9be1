/*
 * Lets a payer pick a colleague, see what she has earned and record a payout to her. The rows read
 * for the chosen person feed both the summary and the sum already paid, and that sum goes into the
 * payout form as the ground for the payer's decision. Before a payout is created, the sum is
 * checked again, so a payment recorded meanwhile can be noticed. Changing the person clears the
 * form, and the picker is disabled while the form is locked.
 */
import { type FormEvent, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import {
  createStaffPayout,
  listPersonnelEarnings,
  type PayoutBody,
  requireNonePaidSince,
  requireSamePaid,
  sumPaid,
} from '../data/calls'
import { earningsDependencies } from '../data/dependencies'
import { describeSent } from '../data/describe-sent'
import { formatMoney, parseTomanToRials } from '../data/money'
import { useFinanceForm } from '../data/use-finance-form'
import { useFinanceQuery } from '../data/use-finance-query'
import { AmountField } from '../kit/AmountField'
import { type EntityOption, EntityPicker } from '../kit/EntityPicker'
import { FinanceDone, FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import { IntentQuestionSheet } from '../kit/IntentQuestionSheet'
import { TickField } from '../kit/TickField'
import { EarningsSummary } from './EarningsSummary'

/**
 * Serves as the first state and as what the form returns to after a payout or a change of person.
 */
const BLANK = { amount: '', hasFailed: false, isAttempted: false }

/** `paidRials`: what she has got so far, by which the payer decides. Absent while that is not read. */
function usePayout(personnelId: string, paidRials: number | undefined) {
  // One object for all fields, so that a reset clears the amount, the tick and the attempt mark
  // together.
  const [values, setValues] = useState(BLANK)
  /** What she had got when the payer last decided to pay her. */
  const seenRials = useRef(paidRials)
  // The checks are awaited before createStaffPayout: if one of them throws, no payout is sent.
  const form = useFinanceForm(
    async (businessId, body: PayoutBody, choice) => {
      // 'ask' and 'separate' count as a new decision, so the sum now on the screen becomes the one
      // to compare with. Any other choice carries on an earlier decision and must be held against
      // the sum remembered then, not against today's.
      if (choice === 'ask' || choice === 'separate') {
        // Set before the check, so that the sum is remembered even if the check or the sending
        // fails.
        seenRials.current = paidRials
        if (paidRials !== undefined) await requireNonePaidSince(businessId, personnelId, paidRials)
      } else {
        await requireSamePaid(businessId, personnelId, seenRials.current, body, choice)
      }
      return createStaffPayout(businessId, personnelId, body, choice)
    },
    earningsDependencies,
    () => setValues(BLANK),
  )
  const { question } = form
  // Taking over is a decision too: the payer has the present sum before her, so it replaces the
  // remembered one before the form's own takeOver runs.
  const takeOver = () => {
    seenRials.current = paidRials
    question?.takeOver()
  }
  // Null stands for an amount that can't be used; submit and isInvalid both go by it.
  const amountRials = parseTomanToRials(values.amount)
  return {
    ...form,
    ...values,
    question: question && { ...question, takeOver },
    paidRials,
    isInvalid: values.isAttempted && amountRials === null,
    // isAttempted outlives a change, so after a refused attempt the error goes as soon as the
    // amount can be read, and returns if it can't.
    change: (changes: Partial<typeof BLANK>) => setValues({ ...values, ...changes }),
    submit() {
      setValues({ ...values, isAttempted: true })
      // The last payout's "recorded" must not stand under an amount that is refused, as if it were the answer.
      if (amountRials === null) form.reset()
      else form.submit({ amountRials, status: values.hasFailed ? 'failed' : 'confirmed' })
    },
    // Both halves must go: the typed values live here, the outcome of the last sending in the
    // form.
    reset() {
      setValues(BLANK)
      form.reset()
    },
  }
}

/** A colleague's earnings, and the form that pays her. */
export function PersonnelEarnings({ mayPay }: { mayPay: boolean }) {
  const { t } = useTranslation('finance')
  const [person, setPerson] = useState<EntityOption | null>(null)
  // Before anybody is chosen this is an empty string, which serves as a key but isn't read with:
  // the query is disabled until then.
  const personnelId = person?.value ?? ''
  const rows = useFinanceQuery(
    ['earnings', 'personnel', personnelId],
    (businessId) => listPersonnelEarnings(businessId, personnelId),
    person !== null,
  )
  // Stays undefined until the rows are read. An empty list is truthy, so it still goes through
  // sumPaid.
  const payout = usePayout(personnelId, rows.data && sumPaid(rows.data))
  // Picking the same person again keeps the typed amount. For another one the reset comes first,
  // so an amount meant for one colleague can't stay under the name of the next.
  const choose = (chosen: EntityOption | null) => {
    if (chosen?.value !== person?.value) payout.reset()
    setPerson(chosen)
  }
  // The key mounts the summary anew for each person, which takes its list back to the first 30
  // rows.
  return (
    <PageContent className="gap-3">
      <Section flush>
        <FormSection title={t('earnings.personnelTitle')}>
          <EntityPicker kind="personnel" value={person} onChange={choose} disabled={payout.locked} />
        </FormSection>
        {mayPay && person && <PayoutForm payout={payout} />}
      </Section>
      {person && <EarningsSummary key={personnelId} rows={rows} />}
    </PageContent>
  )
}

function PayoutForm({ payout }: { payout: ReturnType<typeof usePayout> }) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  const { question, paidRials } = payout
  const sent = question && describeSent(question.sent.amountRials)
  // Compared with undefined, not tested for truth: a sum of 0 is worth telling, an unread one
  // isn't.
  const paid = paidRials !== undefined && t('desk.paidNow', { amount: formatMoney(paidRials) })
  // The button names what will be recorded, a confirmed or a failed payout, unless the outcome of
  // the last sending is unknown; then it offers the same one again.
  const action = payout.hasFailed ? 'earnings.payoutFailed' : 'earnings.payoutConfirmed'
  const submit = (event: FormEvent) => {
    // Keeps the browser from sending the form itself and loading the page anew.
    event.preventDefault()
    payout.submit()
  }
  return (
    <FormSection title={t('earnings.payout')} subtitle={t('earnings.payoutHint')}>
      <form noValidate onSubmit={submit} className="flex flex-col gap-4">
        <AmountField
          required
          label={t('earnings.payoutAmount')}
          value={payout.amount}
          error={payout.isInvalid && t('desk.invalidAmount')}
          disabled={payout.locked}
          onChange={(amount) => payout.change({ amount })}
        />
        <TickField
          label={t('earnings.payoutFailed')}
          checked={payout.hasFailed}
          disabled={payout.locked}
          onChange={(hasFailed) => payout.change({ hasFailed })}
        />
        <FinanceOfflineBanner />
        <Button type="submit" disabled={!isOnline} loading={payout.isPending}>
          {t(payout.failure?.unknown ? 'desk.retrySame' : action)}
        </Button>
        <FinanceFailureAlert failure={payout.failure} />
        {payout.answer !== undefined && <FinanceDone>{t('desk.payoutRecorded')}</FinanceDone>}
      </form>
      <IntentQuestionSheet question={question} note={[sent, paid].filter(Boolean).join(' ')} />
    </FormSection>
  )
}
