/*
 * Turns untyped answers of the service into the shapes that the screens use. Each parser first
 * takes off the envelope, then checks for an object, an id or a list, and then reads field by
 * field through the small helpers on top. A record that fails the first check becomes null or
 * drops out of its list, while a bad field only falls back to null or a default. The collection
 * report is stricter, since its amounts are added up.
 */
import { isRecord } from '@/shared/record'
import { isAmount, toMoney } from './money'

type Fields = Record<string, unknown>

/**
 * Arrays are excluded so that a bare list is never read as a record with named fields.
 */
export const isFields = (value: unknown): value is Fields => isRecord(value) && !Array.isArray(value)
const hasId = (value: unknown): value is Fields & { id: string } => isFields(value) && typeof value.id === 'string'
/**
 * An empty string becomes null too, so the `??` defaults of the parsers also replace empty texts.
 */
const text = (value: unknown): string | null => (typeof value === 'string' && value) || null
/**
 * Anything but an array counts as an empty list, and entries without a string id vanish without an
 * error. A shorter list is therefore no sign that the service sent fewer entries.
 */
const withIds = (list: unknown) => (Array.isArray(list) ? list.filter(hasId) : [])

/** These answers come bare or in an envelope. */
export const unwrapFinanceData = (answer: unknown): unknown =>
  isFields(answer) && 'data' in answer ? answer.data : answer

export function parseVisitInvoice(answer: unknown) {
  const invoice = unwrapFinanceData(answer)
  if (!hasId(invoice)) return null
  // Amounts that are missing or unreadable stay null and don't become zero, so a caller can tell
  // "nothing left to pay" from "not known".
  return {
    id: invoice.id,
    appointmentId: text(invoice.appointmentId),
    status: text(invoice.status) ?? 'unknown',
    subtotal: toMoney(invoice.subtotalRials),
    discount: toMoney(invoice.discountRials),
    finalService: toMoney(invoice.finalServiceRials),
    confirmedDepositBase: toMoney(invoice.confirmedDepositBaseRials),
    confirmedSettlementBase: toMoney(invoice.confirmedSettlementBaseRials),
    remaining: toMoney(invoice.remainingRials),
    excessDeposit: toMoney(invoice.excessDepositRials),
    earningsFinalizedAt: text(invoice.earningsFinalizedAt),
    salonShare: toMoney(invoice.salonShareRials),
    lines: withIds(invoice.lines).map((line) => ({
      id: line.id,
      serviceName: text(line.serviceName) ?? '',
      staffDisplayName: text(line.staffDisplayName) ?? '',
      catalog: toMoney(line.catalogPriceRials),
      allocatedDiscount: toMoney(line.allocatedDiscountRials),
      discounted: toMoney(line.discountedAmountRials),
      fixedOverflowWarning: line.fixedOverflowWarning === true,
      earning: toMoney(line.earningRials),
    })),
  }
}

export type SalonVisitInvoice = NonNullable<ReturnType<typeof parseVisitInvoice>>

/**
 * `toPaymentRequest` doesn't check against this list: a request's `status` stays a plain string
 * and may hold a value that is not here.
 */
export const PAYMENT_REVIEW_STATUSES = [
  'open',
  'awaiting_confirmation',
  'additional_information_needed',
  'confirmed',
  'rejected',
  'cancelled',
  'reversed',
  'expired',
  'review_lapsed',
] as const

/**
 * `suffixToman` is tested with `isAmount`, not for truthiness, so a suffix of 0 is kept while 12.5
 * becomes null.
 */
const toPaymentRequest = (request: Fields & { id: string }) => ({
  id: request.id,
  kind: text(request.kind) ?? '',
  status: text(request.status) ?? '',
  base: toMoney(request.baseAmountRials),
  requested: toMoney(request.requestedAmountRials),
  suffixToman: isAmount(request.suffixToman) ? request.suffixToman : null,
  cardNumber: text(request.cardNumber) ?? '',
  accountHolderName: text(request.accountHolderName) ?? '',
  declaredAt: text(request.declaredAt),
  expiresAt: text(request.expiresAt),
  sourceCardLast4: text(request.sourceCardLast4),
  origin: text(request.origin) ?? 'desk',
  appointmentId: text(request.appointmentId),
  customerName: text(request.customerName),
  invoiceId: text(request.invoiceId),
})

/** Asks a customer for a transfer from card to card. */
export type PaymentRequest = ReturnType<typeof toPaymentRequest>

export function parsePaymentRequest(answer: unknown): PaymentRequest | null {
  const request = unwrapFinanceData(answer)
  return hasId(request) ? toPaymentRequest(request) : null
}

/**
 * The entries must sit under `items`. A bare array fails `isFields` and gives an empty list, the
 * same result as for an answer without any requests.
 */
export function parsePaymentRequestList(answer: unknown): PaymentRequest[] {
  const list = unwrapFinanceData(answer)
  return isFields(list) ? withIds(list.items).map(toPaymentRequest) : []
}

/** The service may list them in any order. */
export const sortByTime = (requests: readonly PaymentRequest[]): PaymentRequest[] =>
  [...requests].sort((one, other) => (one.expiresAt ?? '').localeCompare(other.expiresAt ?? ''))

/** The customer says that she has paid, and nobody has matched it against the bank yet. */
export const isDeclaredRequest = ({ status }: Pick<PaymentRequest, 'status'>): boolean =>
  status === 'awaiting_confirmation' || status === 'additional_information_needed'

/** She has said so too late, or nobody has reviewed it in time. Her money may have come all the same. */
export const isLapsedRequest = ({ status, declaredAt }: Pick<PaymentRequest, 'status' | 'declaredAt'>): boolean =>
  status === 'review_lapsed' || (status === 'expired' && declaredAt !== null)

/** Its money is still expected, or waits to be matched against the bank. */
export const isActionableRequest = (request: Pick<PaymentRequest, 'status'>): boolean =>
  request.status === 'open' || isDeclaredRequest(request)

/**
 * Here the unwrapped answer is itself the array, unlike the payment requests with their `items`. A
 * row without a status counts as 'unpaid'.
 */
export const parseEarningRows = (answer: unknown) =>
  withIds(unwrapFinanceData(answer)).map((row) => ({
    id: row.id,
    personnelId: text(row.personnelId) ?? '',
    staffDisplayName: text(row.staffDisplayName) ?? '',
    invoiceId: text(row.invoiceId) ?? '',
    earning: toMoney(row.earningRials),
    paid: toMoney(row.paidRials),
    unpaid: toMoney(row.unpaidRials),
    status: text(row.status) ?? 'unpaid',
  }))

export type EarningRow = ReturnType<typeof parseEarningRows>[number]

/** Null while the salon has no card. */
export function parseFinanceSettings(answer: unknown) {
  const settings = unwrapFinanceData(answer)
  // Only a card number that is no string gives null; an empty one passes.
  if (!isFields(settings) || typeof settings.cardNumber !== 'string') return null
  // Without a readable policy the empty object lets both cancellation rules fall back to
  // 'MANAGER_DECISION'.
  const policy = isFields(settings.cancellationPolicy) ? settings.cancellationPolicy : {}
  return {
    cardNumber: settings.cardNumber,
    accountHolderName: text(settings.accountHolderName) ?? '',
    defaultDeposit: toMoney(settings.defaultDepositBaseRials),
    isActive: settings.isActive === true,
    onlineCollectionMode: text(settings.onlineCollectionMode) ?? 'none',
    onCustomerCancel: text(policy.onCustomerCancel) ?? 'MANAGER_DECISION',
    onSalonCancel: text(policy.onSalonCancel) ?? 'MANAGER_DECISION',
  }
}

export type FinanceSettings = NonNullable<ReturnType<typeof parseFinanceSettings>>

/** One unreadable amount makes the whole sum unknown. */
export function parseCollectionReport(answer: unknown): { scopeLabel: string; confirmedBaseRials: number } | null {
  const report = unwrapFinanceData(answer)
  if (!isFields(report) || !Array.isArray(report.items)) return null
  // An item that is no object adds a null, which then fails the check below. Skipping it would
  // make the sum too small without any sign of it.
  const amounts = report.items.flatMap((item) =>
    isFields(item) ? [item.depositBaseRials, item.settlementBaseRials] : [null],
  )
  if (!amounts.every(isAmount)) return null
  // No items give 0, which is a known sum and not an unknown one.
  const confirmedBaseRials = amounts.reduce((sum, rials) => sum + rials, 0)
  // Amounts that are safe one by one can still add up to more than the largest safe integer, so
  // the sum is checked once more.
  return isAmount(confirmedBaseRials) ? { scopeLabel: text(report.scopeLabel) ?? '', confirmedBaseRials } : null
}
