import { HELD, QUIET } from '@/session/error-toasts'
import {
  salonFinanceApi as api,
  customersApi,
  personnelApi,
  salonCustomerPaymentsApi,
  servicesApi,
} from '@/session/operations'
import {
  type ReconciliationOutcome,
  SalonFinanceMovementKind,
  SalonFinanceReceiptPurpose,
} from '@/shared/lib/api/openapi/enumerations'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type {
  FinanceExpenseBody,
  FinanceReceipt,
  FinanceWindow,
  LedgerInvoice,
  WalkInBody,
} from '@/shared/lib/api/openapi/records/finance'
import { FinanceFailure, readBeforeRetry, readBeforeWrite } from './failure'
import {
  type FinanceIntent,
  findUnsettled,
  type IntentChoice,
  keyedBy,
  runIdempotent,
  UnsettledIntent,
} from './idempotency'
import { typedOnce } from './typed-forms'

/** Gives the data of an answer. One without data proves nothing, and leaves the outcome of a write unknown. */
export async function unwrapDeskResponse<Data>(request: Promise<ApiEnvelope<Data> | null>): Promise<Data> {
  const answer = await request
  if (answer?.success !== true || answer.data == null) throw new Error('Finance response missing data')
  return answer.data
}

/** A list that the service leaves out is an empty one. */
async function unwrapDeskList<Data extends { items: unknown[] }>(
  request: Promise<ApiEnvelope<Data> | null>,
): Promise<Data> {
  const list = await unwrapDeskResponse(request)
  return list.items ? list : { ...list, items: [] }
}

const readInvoice = (businessId: string, invoiceId: string) =>
  unwrapDeskResponse(api.getSalonFinanceLedgerInvoice({ businessId, invoiceId }))

/** A colleague may have taken the same money since the invoice was `shown`, and no receipt can be taken back. */
export async function requireSameBalance(businessId: string, shown: LedgerInvoice): Promise<void> {
  const { openRials } = await readBeforeWrite(readInvoice(businessId, shown.id))
  if (openRials !== shown.openRials) throw new FinanceFailure('', { conflict: true })
}

/** A desk receipt is listed with the time that it was sent with. A guest's payments can't be listed. */
async function isAmongPayments(businessId: string, customerId: string | null, { startedAt }: FinanceIntent) {
  if (!customerId) return false
  const request = { businessId, customerId, page: 1, limit: 20 }
  const payments = await salonCustomerPaymentsApi.listSalonCustomerPayments(request, QUIET).catch(() => null)
  return payments?.data.some(({ occurredAt }) => Date.parse(occurredAt) === Date.parse(startedAt)) ?? false
}

/**
 * For a receipt that is sent again because its answer got lost. If the balance is no longer the one that the user
 * `knew`, she is asked first: a colleague may have recorded the same money, while her own receipt never arrived.
 */
export async function requireNoneTakenSince(
  businessId: string,
  knew: number,
  receipt: FinanceReceipt,
  repeated?: FinanceIntent,
): Promise<void> {
  const intent = repeated ?? (await findUnsettled(businessId, 'receipt.apply', receipt))
  if (!intent) return
  const { openRials, customerId } = await readBeforeRetry(readInvoice(businessId, receipt.invoiceId))
  if (openRials === knew || (await isAmongPayments(businessId, customerId, intent))) return
  throw new UnsettledIntent(intent, receipt)
}

/** Typed again, the same expense has a later time, and perhaps a payee or another category. */
const recordExpenseOnce = typedOnce<FinanceExpenseBody>(
  'expense.record',
  (earlier, later) => earlier.amountRials === later.amountRials,
)

/** Typed again, the same walk-in may have a customer, another price or more services. No invoice can be taken back. */
const createWalkInOnce = typedOnce<WalkInBody>('invoice.walkin', (earlier, later) =>
  earlier.lines.some(({ serviceId }) => later.lines.some((line) => line.serviceId === serviceId)),
)

/** Typed again, the same money may have another amount, method or account. No receipt can be taken back either. */
const recordReceiptOnce = typedOnce<FinanceReceipt>(
  'receipt.apply',
  (earlier, later) => earlier.invoiceId === later.invoiceId,
)

interface ReconcileRequest {
  requestId: string
  outcome: ReconciliationOutcome
  note: string
}

const searchPage = (businessId: string, search: string, page: number) => ({
  businessId,
  search: search || undefined,
  page,
  limit: 20,
})

/** What the desk's pages ask for: invoices, receipts, expenses, movements. Visits, reviews and settings: `calls.ts`. */
export const financeDeskApi = {
  invoices: (businessId: string) => unwrapDeskList(api.listSalonFinanceLedgerInvoices({ businessId })),

  invoice: readInvoice,

  createWalkIn: (businessId: string, body: WalkInBody, choice?: IntentChoice) =>
    createWalkInOnce(
      businessId,
      body,
      (intent) => unwrapDeskResponse(api.createSalonFinanceWalkInInvoice({ businessId }, body, keyedBy(intent))),
      choice,
    ),

  finalize: (businessId: string, invoiceId: string) =>
    runIdempotent(businessId, 'invoice.finalize', { invoiceId }, (intent) =>
      unwrapDeskResponse(api.finalizeSalonFinanceInvoice({ businessId, invoiceId }, keyedBy(intent))),
    ),

  accounts: (businessId: string) => unwrapDeskList(api.listSalonFinanceAccounts({ businessId })),

  recordReceipt: (businessId: string, receipt: FinanceReceipt, choice?: IntentChoice) =>
    recordReceiptOnce(
      businessId,
      receipt,
      (intent) => {
        // A retry sends the time of the first attempt, since under one key the body must stay the same.
        const body = { ...receipt, purpose: SalonFinanceReceiptPurpose.InvoiceBalance, occurredAt: intent.startedAt }
        return unwrapDeskResponse(api.recordSalonFinanceReceipt({ businessId }, body, keyedBy(intent)))
      },
      choice,
    ),

  reconciliations: (businessId: string) => unwrapDeskResponse(api.listSalonPaymentReconciliations({ businessId })),

  reconcile: (businessId: string, { requestId, ...outcome }: ReconcileRequest) =>
    unwrapDeskResponse(api.reconcileSalonPaymentRequest({ businessId, requestId }, outcome, HELD)),

  expenses: (businessId: string, window: FinanceWindow) =>
    unwrapDeskList(api.listSalonFinanceExpenses({ businessId, ...window })),

  expense: (businessId: string, expenseId: string) =>
    unwrapDeskResponse(api.getSalonFinanceExpense({ businessId, expenseId })),

  recordExpense: (businessId: string, body: FinanceExpenseBody, choice?: IntentChoice) =>
    recordExpenseOnce(
      businessId,
      body,
      (intent) => unwrapDeskResponse(api.recordSalonFinanceExpense({ businessId }, body, keyedBy(intent))),
      choice,
    ),

  summary: (businessId: string, window: FinanceWindow) =>
    unwrapDeskResponse(api.getSalonFinanceMonthSummary({ businessId, ...window })),

  movements: (businessId: string, window: FinanceWindow, page: number, filter: string) => {
    const kind = Object.values(SalonFinanceMovementKind).find((known) => known === filter)
    return unwrapDeskList(api.listSalonFinanceMovements({ businessId, ...window, page, kind }))
  },

  movement: (businessId: string, kind: string, movementId: string) =>
    unwrapDeskResponse(api.getSalonFinanceMovement({ businessId, kind, movementId })),

  services: (businessId: string) => servicesApi.listBusinessServices({ businessId }),

  personnel: (businessId: string, search: string, page: number) =>
    personnelApi.listBusinessPersonnel(searchPage(businessId, search, page)),

  customers: (businessId: string, search: string, page: number) =>
    customersApi.listBusinessCustomers(searchPage(businessId, search, page)),

  customer: (businessId: string, id: string) =>
    unwrapDeskResponse(customersApi.getBusinessCustomer({ businessId, id }, QUIET)),
}
