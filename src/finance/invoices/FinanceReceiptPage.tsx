/*
 * Records money for one invoice, from the permission check through loading to the form and its
 * result. An invoice with an appointment also loads its transfer requests before the form is
 * mounted, as they go into the amount that is proposed. `FinanceReceiptForm` builds a receipt or
 * null on each render and submits it through `useReceiptWrite`, which checks for newer payments
 * before it calls the service. Once there is an answer, `ReceiptResult` takes the place of the
 * form; while an answer is missing, the form stays for a retry.
 */
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useParams } from 'react-router'
import type { FinanceReceipt, LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { i18n } from '@/texts'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { FormSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'
import { requireNothingDeclared } from '../data/calls'
import { paymentDependencies } from '../data/dependencies'
import { describeSent } from '../data/describe-sent'
import { financeDeskApi, requireNoneTakenSince, requireSameBalance } from '../data/desk'
import { useLedgerInvoice, useVisitRequests } from '../data/finance.query'
import type { IntentChoice } from '../data/idempotency'
import { formatMoney } from '../data/money'
import { invoicePath, visitInvoicePath } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import type { PaymentRequest } from '../data/records'
import { useFinanceForm } from '../data/use-finance-form'
import { useFinanceQuery, useNewFigures } from '../data/use-finance-query'
import { AmountField } from '../kit/AmountField'
import { FinanceDeskForm } from '../kit/FinanceDeskForm'
import { MoneyLine } from '../kit/FinanceMoney'
import { FinanceDenied, FinanceEmptyState, FinanceLoaded } from '../kit/FinanceStates'
import { useIsSeen } from '../kit/use-is-seen'
import { DeclaredTransfer, LapsedTransfer } from './DeclaredTransfer'
import { getShownName, hasOpenBalance } from './invoice-rules'
import { ReceiptResult } from './ReceiptResult'
import {
  checkAmount,
  chooseAccount,
  findClaims,
  isClaimed,
  proposeAmount,
  type ReceiptAmount,
  sumBase,
} from './receipt'

/** Money that was taken at the desk, in cash or by the card terminal. */
export function FinanceReceiptPage() {
  const { invoiceId = '' } = useParams()
  // The key remounts the form when the address moves to another invoice, so an amount typed for
  // the first can't be carried over to the second.
  return useFinancePermissions().invoice ? <Receipt key={invoiceId} invoiceId={invoiceId} /> : <FinanceDenied />
}

function Receipt({ invoiceId }: { invoiceId: string }) {
  // The form proposes the balance as its amount. An old one would be money that nobody has handed over.
  const invoice = useNewFigures(useLedgerInvoice(invoiceId))
  return (
    <div className="flex flex-1 flex-col">
      <FinanceLoaded query={invoice} placeholder={<FormSkeleton />}>
        {(found) =>
          found.appointmentId ? (
            <VisitReceipt invoice={found} appointmentId={found.appointmentId} />
          ) : (
            <FinanceReceiptForm invoice={found} />
          )
        }
      </FinanceLoaded>
    </div>
  )
}

/**
 * The form is mounted once the requests are there, so its first proposed amount already takes the
 * waiting transfers into account.
 */
function VisitReceipt({ invoice, appointmentId }: { invoice: LedgerInvoice; appointmentId: string }) {
  return (
    <FinanceLoaded query={useVisitRequests(appointmentId)} placeholder={<FormSkeleton />}>
      {(requests) => <FinanceReceiptForm invoice={invoice} requests={requests} />}
    </FinanceLoaded>
  )
}

interface FinanceReceiptFormProps {
  invoice: LedgerInvoice
  /** The transfers that the customer was asked for. */
  requests?: readonly PaymentRequest[]
}

/**
 * Before it records money, it makes sure that the page knows of all that was paid. `onTaken` runs once no transfer can
 * change the proposed amount any more.
 */
function useReceiptWrite(invoice: LedgerInvoice, requests: readonly PaymentRequest[], onTaken: () => void) {
  const { appointmentId, openRials } = invoice
  /** The balance that the user saw when she last decided to record the money. */
  const seenRials = useRef(openRials)
  // A request is news if it is claimed now but the page lacks it or has it as unclaimed. One that
  // `requests` already holds as claimed doesn't count, so it can't block the receipt.
  const isNews = (request: PaymentRequest) =>
    isClaimed(request) && !requests.some((shown) => shown.id === request.id && isClaimed(shown))
  // `onTaken` comes after the awaited check, so a rejection there leaves the amount as it was. A
  // walk-in has no appointment and goes straight to `onTaken`.
  const requireNoNewTransfer = async (businessId: string) => {
    if (appointmentId) await requireNothingDeclared(businessId, appointmentId, isNews)
    onTaken()
  }
  const write = useFinanceForm(
    async (businessId: string, receipt: FinanceReceipt, choice?: IntentChoice) => {
      // 'ask' and 'separate' are treated as a new decision, based on the balance now on the page.
      // Any other choice, or none at all, goes on with the earlier decision and is measured
      // against the balance of that time.
      if (choice === 'ask' || choice === 'separate') {
        // Must be set anew here, because `useRef` uses its argument on the first render alone. If
        // the balance was 500,000 at mount and is 300,000 after a reread, the ref would still say
        // 500,000 without this line.
        seenRials.current = openRials
        await Promise.all([requireNoNewTransfer(businessId), requireSameBalance(businessId, invoice)])
      } else {
        await requireNoneTakenSince(businessId, seenRials.current, receipt, choice)
      }
      // Reached only if the awaited checks above resolve; a rejection ends the write with nothing
      // recorded by this call.
      return financeDeskApi.recordReceipt(businessId, receipt, choice)
    },
    [...paymentDependencies, 'accounts'],
  )
  const { question } = write
  // Answering the question this way is also a decision on the balance in view, so the baseline
  // moves before the question's own `takeOver` runs.
  const takeOver = () => {
    seenRials.current = openRials
    question?.takeOver()
  }
  return { ...write, question: question && { ...question, takeOver } }
}

const METHODS = ['cash', 'card_terminal'] as const

const nameMethod = (method: FinanceReceipt['method']) =>
  i18n.t(method === 'cash' ? 'finance:desk.cash' : 'finance:desk.terminal')

const describeReceipt = ({ amountRials, method }: FinanceReceipt) =>
  `${describeSent(amountRials)} ${i18n.t('finance:desk.sentMethod', { method: nameMethod(method) })}`

function FinanceReceiptForm({ invoice, requests = [] }: FinanceReceiptFormProps) {
  const { t } = useTranslation('finance')
  const isSeen = useIsSeen()
  const accounts = useFinanceQuery(['accounts'], financeDeskApi.accounts)
  const { waiting, lapsed } = findClaims(requests)
  // Until she types another one, the amount follows the balance: a colleague may take money for this invoice too.
  const [typed, setTyped] = useState<ReceiptAmount | null>(null)
  // Null in `typed` means untouched, so each render proposes afresh from the current balance and
  // the waiting transfers. An emptied field is an object with empty text, not null, and therefore
  // isn't refilled.
  const amount = typed ?? proposeAmount(invoice.openRials, sumBase(waiting))
  // Once a receipt is on its way, the amount is what she has taken.
  const write = useReceiptWrite(invoice, requests, () => setTyped(amount))
  // Method and account share one state so that a new method clears the account in the same step;
  // an account picked for cash is not kept for the terminal.
  const [{ method, accountId }, setWay] = useState<{ method: FinanceReceipt['method']; accountId: string }>({
    method: 'cash',
    accountId: '',
  })
  const [isAttempted, setIsAttempted] = useState(false)
  const { locked, question } = write
  const backPath = invoice.appointmentId ? visitInvoicePath(invoice.appointmentId) : invoicePath(invoice.id)

  // The answer is looked at before the balance: a receipt that settles the invoice may bring
  // `openRials` to 0, and the user should still see her result rather than the empty state.
  if (write.answer) return <ReceiptResult result={write.answer} backPath={backPath} />
  // A receipt without an answer may be what has settled the balance. Only its retry can tell, so the form stays.
  if (!hasOpenBalance(invoice) && !locked && !question) return <NothingOpen backPath={backPath} />

  const { rials, fault } = checkAmount(amount, invoice.openRials)
  const account = chooseAccount(accounts.data?.items ?? [], method, accountId)
  // Null stands for a form that can't be sent yet: no amount, an amount of 0 or a missing account.
  // `write.submit` is called with it all the same, after `isAttempted` has made the faults
  // visible.
  const receipt =
    rials && !account.isMissing
      ? { invoiceId: invoice.id, amountRials: rials, method, financialAccountId: account.chosen?.id }
      : null
  // The question quotes the receipt that was sent, not the fields, and puts the current balance
  // next to it for comparison.
  const balance = t('desk.balanceNow', { amount: formatMoney(invoice.openRials) })
  return (
    <FinanceDeskForm
      action={t('books.saveReceipt')}
      write={write}
      questionNote={question ? `${describeReceipt(question.sent)} ${balance}` : ''}
      blocked={!isSeen || (!accounts.data && !locked)}
      onSubmit={() => {
        setIsAttempted(true)
        write.submit(receipt)
      }}
    >
      <FormSection title={getShownName(invoice)}>
        <MoneyLine label={t('invoice.remaining')} rials={invoice.openRials} />
        {!locked && waiting[0] && <DeclaredTransfer request={waiting[0]} rials={sumBase(waiting)} />}
        {!locked && lapsed && <LapsedTransfer request={lapsed} rials={sumBase([lapsed])} />}
        <MethodField
          value={method}
          disabled={locked}
          onChange={(chosen) => chosen !== method && setWay({ method: chosen, accountId: '' })}
        />
        <FinanceLoaded query={accounts} placeholder={<Skeleton className="mt-6.5 h-12" />}>
          {() => (
            <AccountField
              {...account}
              isMissing={isAttempted && account.isMissing}
              disabled={locked}
              onChange={(id) => setWay({ method, accountId: id })}
            />
          )}
        </FinanceLoaded>
        {invoice.appointmentId && <p className="text-caption text-ink-3">{t('desk.receiptCancelsLink')}</p>}
        <AmountField
          required
          label={t(amount.isRials ? 'desk.amountRials' : 'books.amount')}
          value={amount.text}
          error={isAttempted && !locked && fault && t(`desk.${fault}`)}
          disabled={locked}
          onChange={(text) => setTyped({ ...amount, text })}
        />
        {/* While locked, the balance that was read again may already hold this receipt. */}
        {rials !== null && !locked && <MoneyLine label={t('desk.remainingAfter')} rials={invoice.openRials - rials} />}
      </FormSection>
    </FinanceDeskForm>
  )
}

interface MethodFieldProps {
  value: FinanceReceipt['method']
  disabled: boolean
  onChange: (method: FinanceReceipt['method']) => void
}

function MethodField({ onChange, ...picker }: MethodFieldProps) {
  const { t } = useTranslation('finance')
  return (
    <Field label={t('books.method')}>
      <SelectDrawer
        {...picker}
        title={t('books.method')}
        searchable={false}
        options={METHODS.map((method) => ({ value: method, label: nameMethod(method) }))}
        onChange={(chosen) => onChange(chosen === 'cash' ? 'cash' : 'card_terminal')}
      />
    </Field>
  )
}

interface AccountFieldProps extends ReturnType<typeof chooseAccount> {
  disabled: boolean
  onChange: (accountId: string) => void
}

/**
 * `isMissing` arrives already held back until the first attempt, as the form overrides the value
 * it spread from `chooseAccount`. With no eligible account there is a text in place of an empty
 * picker.
 */
function AccountField({ eligible, chosen, isMissing, ...picker }: AccountFieldProps) {
  const { t } = useTranslation('finance')
  if (eligible.length === 0) return <p className="text-caption text-ink-3">{t('desk.noReceiptAccount')}</p>
  return (
    <Field required label={t('desk.account')} error={isMissing} caption={isMissing && t('desk.required')}>
      <SelectDrawer
        {...picker}
        title={t('desk.account')}
        placeholder={t('desk.account')}
        searchable={false}
        options={eligible.map(({ id, displayName }) => ({ value: id, label: displayName }))}
        value={chosen?.id ?? ''}
      />
    </Field>
  )
}

function NothingOpen({ backPath }: { backPath: string }) {
  const { t } = useTranslation('finance')
  const back = (
    <Button asChild variant="outline">
      <Link to={backPath}>{t('desk.backToInvoice')}</Link>
    </Button>
  )
  return (
    <FinanceEmptyState image="empty" action={back}>
      {t('desk.noOpenBalance')}
    </FinanceEmptyState>
  )
}
