import { HELD, QUIET } from '@/session/error-toasts'
import { salonFinanceApi as api } from '@/session/operations'
import { isOutcomeUnknown } from '@/shared/lib/api/api-errors'
import type {
  CancelledDepositAction,
  OnlineCollectionMode,
  SalonPaymentRequestKind,
  SalonPayoutStatus,
} from '@/shared/lib/api/openapi/enumerations'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { FinanceWindow } from '@/shared/lib/api/openapi/records/finance'
import { FinanceFailure, readBeforeRetry, readBeforeWrite, toFinanceFailure } from './failure'
import {
  type FinanceIntent,
  findUnsettled,
  type IntentChoice,
  keyedBy,
  runIdempotent,
  UnsettledIntent,
} from './idempotency'
import {
  type EarningRow,
  type FinanceSettings,
  isDeclaredRequest,
  PAYMENT_REVIEW_STATUSES,
  type PaymentRequest,
  parseCollectionReport,
  parseEarningRows,
  parseFinanceSettings,
  parsePaymentRequest,
  parsePaymentRequestList,
  parseVisitInvoice,
  type SalonVisitInvoice,
  unwrapFinanceData,
} from './records'
import { typedOnce } from './typed-forms'

// A visit's invoice

async function readVisitInvoice(businessId: string, appointmentId: string): Promise<SalonVisitInvoice> {
  const invoice = parseVisitInvoice(await api.getSalonVisitInvoice({ businessId, appointmentId }, QUIET))
  if (!invoice) throw new Error('Missing invoice in response')
  return invoice
}

/** Null while the visit has none. */
export async function findVisitInvoice(businessId: string, appointmentId: string): Promise<SalonVisitInvoice | null> {
  try {
    return await readVisitInvoice(businessId, appointmentId)
  } catch (error) {
    if (toFinanceFailure(error).code === 'SALON_FINANCE_INVOICE_NOT_FOUND') return null
    throw error
  }
}

/** Sent without a key: a visit has one invoice at most, so after a lost answer the one that is found will do. */
export async function createVisitInvoice(businessId: string, appointmentId: string): Promise<SalonVisitInvoice> {
  try {
    const invoice = parseVisitInvoice(await api.createSalonVisitInvoice({ businessId, appointmentId }, QUIET))
    if (!invoice) throw new Error('Missing invoice in create response')
    return invoice
  } catch (error) {
    const { unknown, code } = toFinanceFailure(error)
    if (!unknown && code !== 'SALON_FINANCE_INVOICE_EXISTS') throw error
    return readVisitInvoice(businessId, appointmentId).catch(() => Promise.reject(error))
  }
}

/** After a lost answer it is sent again: a second refresh does no harm, and its answer leaves nothing in doubt. */
export async function refreshInvoiceLines(businessId: string, appointmentId: string) {
  const send = () => api.updateSalonVisitInvoiceLines({ businessId, appointmentId }, HELD).then(parseVisitInvoice)
  return send().catch((error) => (isOutcomeUnknown(error) ? send() : Promise.reject(error)))
}

export type DiscountBody = { discountAmountRials: number } | { discountBps: number }

export const updateInvoiceDiscount = (businessId: string, appointmentId: string, body: DiscountBody) =>
  api.updateSalonVisitInvoiceDiscount({ businessId, appointmentId }, body, HELD).then(parseVisitInvoice)

export interface CloseBody {
  approveFixedEarningOverflow?: true
  fixedOverflowReason?: string
}

export const closeVisitInvoice = (businessId: string, invoiceId: string, body: CloseBody) =>
  runIdempotent(businessId, `close:${invoiceId}`, body, (intent) =>
    api.closeSalonVisitInvoice({ businessId, invoiceId }, body, keyedBy(intent)),
  ).then(parseVisitInvoice)

export const settleCancelledDeposit = (businessId: string, appointmentId: string, action: CancelledDepositAction) =>
  runIdempotent(businessId, `cancel:${appointmentId}`, { action }, (intent) =>
    api.settleSalonCancelledDeposit({ businessId, appointmentId }, { action }, keyedBy(intent)),
  ).then(parseVisitInvoice)

// Transfers from card to card

export const createPaymentRequest = (businessId: string, appointmentId: string, kind: SalonPaymentRequestKind) =>
  api.createSalonPaymentRequest({ businessId, appointmentId }, { kind }, HELD).then(parsePaymentRequest)

export const listPaymentInstructions = (businessId: string, appointmentId: string) =>
  api.listSalonVisitPaymentInstructions({ businessId, appointmentId }).then(parsePaymentRequestList)

/** Refuses a write once a transfer is declared that the user doesn't know of: the customer may just have done so. */
export async function requireNothingDeclared(
  businessId: string,
  appointmentId: string,
  isNews: (request: PaymentRequest) => boolean = isDeclaredRequest,
): Promise<void> {
  const requests = await readBeforeWrite(listPaymentInstructions(businessId, appointmentId))
  if (requests.some(isNews)) throw new FinanceFailure('', { conflict: true })
}

export interface ConfirmBody {
  verifiedAmountRials: number
  reviewerTransferRef?: string
}

export const confirmPaymentRequest = (businessId: string, requestId: string, body: ConfirmBody) =>
  runIdempotent(businessId, `confirm:${requestId}`, body, (intent) =>
    api.confirmSalonPaymentRequest({ businessId, requestId }, body, keyedBy(intent)),
  ).then(parsePaymentRequest)

export const requestPaymentInformation = (businessId: string, requestId: string, reason: string) =>
  api.updateSalonPaymentNeedsInformation({ businessId, requestId }, { reason }, HELD).then(parsePaymentRequest)

export const rejectPaymentRequest = (businessId: string, requestId: string, reason: string) =>
  api.rejectSalonPaymentRequest({ businessId, requestId }, { reason }, HELD).then(parsePaymentRequest)

export const reversePaymentRequest = (businessId: string, requestId: string, reason: string) =>
  runIdempotent(businessId, `reverse:${requestId}`, { reason }, (intent) =>
    api.reverseSalonPaymentRequest({ businessId, requestId }, { reason }, keyedBy(intent)),
  ).then(parsePaymentRequest)

export interface ReviewFilters {
  status?: string
  requestedAmountRials?: number
  suffixToman?: number
}

/** Lists those that wait for a reviewer, unless a status is named. */
export const listPaymentReviews = (businessId: string, filters: ReviewFilters = {}) =>
  api.listSalonPaymentReviews({ businessId, ...filters }).then(parsePaymentRequestList)

export const listPaymentReviewsByStatus = (businessId: string, status: string, filters: ReviewFilters = {}) =>
  listPaymentReviews(businessId, { status, ...filters })

/** The service lists one status at a time. A request that changes its status meanwhile comes twice; it is kept once. */
export async function listAllPaymentReviews(businessId: string, filters: ReviewFilters = {}) {
  const lists = await Promise.all(
    PAYMENT_REVIEW_STATUSES.map((status) => listPaymentReviewsByStatus(businessId, status, filters)),
  )
  const byId = new Map<string, PaymentRequest>()
  for (const request of lists.flat()) if (!byId.has(request.id)) byId.set(request.id, request)
  return [...byId.values()]
}

// Earnings

export const listMyEarnings = (businessId: string) => api.listMySalonEarnings({ businessId }).then(parseEarningRows)

export const listPersonnelEarnings = (businessId: string, personnelId: string) =>
  api.listSalonPersonnelEarnings({ businessId, personnelId }).then(parseEarningRows)

export const sumPaid = (rows: readonly EarningRow[]) => rows.reduce((sum, { paid }) => sum + (paid?.rials ?? 0), 0)

const readPaid = (businessId: string, personnelId: string) =>
  listPersonnelEarnings(businessId, personnelId).then(sumPaid)

/** A colleague may have paid her since the payer saw that she `hadGot` so much, and no payout can be taken back. */
export async function requireNonePaidSince(businessId: string, personnelId: string, hadGot: number): Promise<void> {
  const paid = await readBeforeWrite(readPaid(businessId, personnelId))
  if (paid !== hadGot) throw new FinanceFailure('', { conflict: true })
}

export interface PayoutBody {
  amountRials: number
  status: SalonPayoutStatus
}

const payoutOf = (personnelId: string) => `payout:${personnelId}`

/**
 * For a payout that is sent again because its answer got lost. Unless she has got just what she `hadGot` before, the
 * payer is asked first: it may be this payout, or a colleague's while this one never arrived.
 */
export async function requireSamePaid(
  businessId: string,
  personnelId: string,
  hadGot: number | undefined,
  payout: PayoutBody,
  repeated?: FinanceIntent,
): Promise<void> {
  const intent = repeated ?? (await findUnsettled(businessId, payoutOf(personnelId), payout))
  if (!intent) return
  const paid = await readBeforeRetry(readPaid(businessId, personnelId))
  if (paid !== hadGot) throw new UnsettledIntent(intent, payout)
}

export function createStaffPayout(businessId: string, personnelId: string, payout: PayoutBody, choice?: IntentChoice) {
  // Typed again, the same payout may have a corrected amount.
  const payOnce = typedOnce<PayoutBody>(payoutOf(personnelId), (earlier, later) => earlier.status === later.status)
  return payOnce(
    businessId,
    payout,
    (intent) => api.createSalonStaffPayout({ businessId, personnelId }, payout, keyedBy(intent)),
    choice,
  )
}

// Settings

export const getFinanceSettings = (businessId: string, request?: RequestOptions) =>
  api.getSalonFinanceSettings({ businessId }, request).then(parseFinanceSettings)

export interface CardSettings {
  cardNumber: string
  accountHolderName: string
  defaultDepositBaseRials: number | null
}

// Their page tells of a failure itself.

export const updateFinanceSettings = (businessId: string, card: CardSettings) =>
  api.updateSalonFinanceSettings({ businessId }, card, QUIET).then(parseFinanceSettings)

export const updateOnlineCollectionMode = (businessId: string, onlineCollectionMode: OnlineCollectionMode) =>
  api.updateSalonOnlineCollectionMode({ businessId }, { onlineCollectionMode }, QUIET).then(parseFinanceSettings)

export const updateCancellationPolicy = (
  businessId: string,
  policy: Partial<Pick<FinanceSettings, 'onCustomerCancel' | 'onSalonCancel'>>,
) => api.updateSalonCancellationPolicy({ businessId }, policy, QUIET).then(parseFinanceSettings)

// Reports

export const getCollectionReport = (businessId: string, since: string, until: string) =>
  api.listSalonCollectionReport({ businessId, since, until }).then(parseCollectionReport)

export const getEarningsReport = (businessId: string, since: string, until: string) =>
  api.listSalonEarningsReport({ businessId, since, until })

export const getFinanceReportV2 = (businessId: string, kind: string, window: FinanceWindow) =>
  api.listSalonFinanceV2Report({ businessId, kind, ...window }).then(unwrapFinanceData)

/** Read as text, a table would lose its byte order mark, and a spreadsheet would then garble the Persian words. */
const AS_FILE = { format: 'blob' } as const

export const exportCollectionReport = (businessId: string, since: string, until: string): Promise<Blob> =>
  api.exportSalonCollectionReport({ businessId, since, until }, AS_FILE)

export const exportFinanceReportV2 = (businessId: string, kind: string, window: FinanceWindow): Promise<Blob> =>
  api.exportSalonFinanceV2Report({ businessId, kind, ...window }, AS_FILE)
