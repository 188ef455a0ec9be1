/*
 * Takes a visit's invoice from its draft through repricing and payment requests to being closed or
 * cancelled, after which it is locked. Handlers find the invoice through the visit, check that the
 * step is allowed, put a changed copy, and answer with figures worked out afresh from invoice,
 * payments and earnings. The two listeners keep invoices in step when a visit changes its status
 * or a customer is removed. closeInvoice and cancelInvoice do no checks of their own, so whoever
 * calls them must have made sure that the invoice may still change.
 */
import { z } from 'zod'
import type { Listeners } from '../events'
import { created } from '../http/answer'
import type { BusinessCall } from '../http/endpoint'
import { newId, type Records, type StoredVisit } from '../salon'
import { atDesk, keyed, MAY, refuse, rials } from './desk'
import { earnings, invoices, requests, type StoredInvoice, type StoredLine, settings } from './entries'
import {
  balanceOf,
  dueOf,
  isActionable,
  isDeclared,
  shareOf,
  splitLines,
  staffNameOf,
  statusOf,
  subtotalOf,
  sumOf,
} from './figures'
import { requireDiscountWithin } from './invoices'
import { askForTransfer, cancelOpenRequests, openReconciliation, toRequest } from './requests'

/**
 * Also read by followVisit: a visit that moves to a status outside this list has its invoice
 * cancelled.
 */
const BILLABLE = ['scheduled', 'confirmed', 'completed']

/**
 * Turns a policy or a manager's decision into the invoice's state. Only the pending one can still
 * be decided later.
 */
const AFTER_CANCELLING = {
  KEEP_DEPOSIT: 'deposit_kept',
  REFUND_DEPOSIT: 'deposit_refunded',
  MANAGER_DECISION: 'pending_financial_settlement',
} as const

/**
 * Both shapes are strict, so a body with an amount and a share together fits neither and is
 * refused. 10,000 basis points are the whole subtotal.
 */
const discountSchema = z.union([
  z.strictObject({ discountAmountRials: rials }),
  z.strictObject({ discountBps: z.int().min(0).max(10_000) }),
])
/**
 * Both may be missing here, because they are needed only when a fixed wage exceeds its line, which
 * closing finds out.
 */
const closeSchema = z.object({
  approveFixedEarningOverflow: z.boolean().optional(),
  fixedOverflowReason: z.string().trim().optional(),
})

/** What was booked without a price takes today's in either case; what has left the list keeps the booked one. */
function makeLines(records: Records, visit: StoredVisit, prices: 'booked' | 'current'): StoredLine[] {
  return visit.items.map(({ id, serviceId, personnelId }) => {
    const booked = visit.services.find((one) => one.id === serviceId)
    const listed = records.services.get(serviceId)
    // Say a service was booked at 500,000 and is listed at 600,000: a draft takes 500,000 and a
    // refresh 600,000. Off the list, it stays at 500,000 for both. Booked without a price, it is
    // 600,000 for both.
    const service = booked?.price != null && (prices === 'booked' || !listed) ? booked : listed
    // Only a missing price is refused. A price of 0 is a valid one.
    if (service?.price == null) throw refuse('PRICE_MISSING', 'قیمت یکی از خدمت‌های این نوبت ثبت نشده است.', 422)
    // Who has done a visit may have left since.
    if (visit.status !== 'completed' && !records.members.get(personnelId))
      throw refuse('STAFF_MISSING', 'پرسنل یکی از خدمت‌ها مشخص نیست.', 422)
    return { id, serviceId, serviceName: service.name, personnelId, quantity: 1, unitRials: service.price }
  })
}

/**
 * Builds the invoice but doesn't store it. The visit's item ids become the line ids, and later the
 * ids of the earnings. A visit that is already completed is recognized at once, as no change of
 * status would follow to do it.
 */
export const draftVisitInvoice = (records: Records, visit: StoredVisit, at: string, id = newId()): StoredInvoice => ({
  id,
  businessId: visit.businessId,
  appointmentId: visit.id,
  customerId: visit.customerId,
  customerName: records.customers.get(visit.customerId)?.name ?? null,
  createdAt: at,
  lines: makeLines(records, visit, 'booked'),
  discountRials: 0,
  recognizedAt: visit.status === 'completed' ? at : null,
  closedAt: null,
  cancellation: null,
})

/** Closes the invoice and posts what each line has earned its member. */
export function closeInvoice(records: Records, invoice: StoredInvoice, at: string): StoredInvoice {
  const posted = { businessId: invoice.businessId, invoiceId: invoice.id, postedAt: at }
  // An earning's id comes from its line, so posting a line again would replace its earning and not
  // double it. A line without a member posts nothing, and its amount stays in the salon's share.
  for (const { line, earning } of splitLines(records, invoice)) {
    const { id: lineId, personnelId } = line
    if (personnelId)
      earnings(records).put({ id: `earning-${lineId}`, ...posted, lineId, personnelId, earningRials: earning })
  }
  return invoices(records).put({ ...invoice, closedAt: at })
}

function toVisitInvoice(records: Records, invoice: StoredInvoice) {
  // What was paid is split into deposit and settlement: 3,000,000 paid with 1,000,000 of it as
  // deposit leaves 2,000,000 for the settlement.
  const { final, paid, deposit, transferExcess } = balanceOf(records, invoice)
  // Earnings are read as they were posted and not computed again, so a closed invoice keeps its
  // figures when a member's rates change. Before the closing they are null, and so is the salon's
  // share. Afterwards the share is the rest: 5,000,000 final less 2,000,000 posted makes
  // 3,000,000.
  const posted = earnings(records).where('invoiceId', invoice.id)
  return {
    id: invoice.id,
    appointmentId: invoice.appointmentId,
    status: statusOf(records, invoice),
    subtotalRials: subtotalOf(invoice),
    discountRials: invoice.discountRials,
    finalServiceRials: final,
    confirmedDepositBaseRials: deposit,
    confirmedSettlementBaseRials: paid - deposit,
    remainingRials: dueOf(records, invoice),
    excessDepositRials: transferExcess,
    earningsFinalizedAt: invoice.closedAt,
    salonShareRials: invoice.closedAt ? final - sumOf(posted, ({ earningRials }) => earningRials) : null,
    lines: splitLines(records, invoice).map(({ line, discount, discounted, overflows }) => ({
      id: line.id,
      serviceName: line.serviceName,
      staffDisplayName: staffNameOf(records, line.personnelId),
      catalogPriceRials: line.unitRials,
      allocatedDiscountRials: discount,
      discountedAmountRials: discounted,
      fixedOverflowWarning: overflows,
      earningRials: posted.find(({ lineId }) => lineId === line.id)?.earningRials ?? null,
    })),
  }
}

/**
 * The first is the only one as long as creating refuses a second invoice for a visit.
 */
const invoiceOf = (records: Records, visitId: string) => invoices(records).where('appointmentId', visitId)[0]

function findInvoice({ salon, find }: BusinessCall): StoredInvoice {
  const invoice = invoiceOf(salon, find(salon.visits).id)
  if (!invoice) throw refuse('INVOICE_NOT_FOUND', 'این نوبت فاکتور ندارد.', 404)
  return invoice
}

/**
 * Returns the invoice it was given, so that the check can wrap a lookup. A pending decision on a
 * deposit locks it as well.
 */
function requireUnlocked(invoice: StoredInvoice): StoredInvoice {
  if (invoice.closedAt || invoice.cancellation) throw refuse('INVOICE_LOCKED', 'این فاکتور بسته است.')
  return invoice
}

function requireBillable(visit: StoredVisit): StoredVisit {
  if (!BILLABLE.includes(visit.status)) throw refuse('VISIT_NOT_BILLABLE', 'در وضعیت فعلی نوبت این کار ممکن نیست.')
  return visit
}

/**
 * The one way in which lines or discount change. The change is given the stored invoice, so it can
 * work from the present subtotal.
 */
function reprice(call: BusinessCall, change: (invoice: StoredInvoice) => Partial<StoredInvoice>) {
  const { salon } = call
  const before = requireUnlocked(findInvoice(call))
  // The discount is tested before anything is stored. That matters for a refresh too, where the
  // discount stays in rials while the lines under it may have become cheaper.
  const after = invoices(salon).put(requireDiscountWithin({ ...before, ...change(before) }))
  // Compares final amounts, so a refresh that alters no price leaves the customer's link working.
  // When they differ, the link asks for the wrong sum and is withdrawn.
  if (balanceOf(salon, after).final !== balanceOf(salon, before).final) cancelOpenRequests(salon, after.id)
  return toVisitInvoice(salon, after)
}

export const visitInvoiceEndpoints = [
  atDesk('GET /appointments/:id/invoice', MAY.invoice, (call) => toVisitInvoice(call.salon, findInvoice(call))),

  atDesk('POST /appointments/:id/invoice', MAY.invoice, ({ salon, find }) => {
    const visit = find(salon.visits)
    if (invoiceOf(salon, visit.id)) throw refuse('INVOICE_EXISTS', 'این نوبت فاکتور دارد.')
    const invoice = invoices(salon).put(draftVisitInvoice(salon, requireBillable(visit), salon.clock.iso()))
    return created(toVisitInvoice(salon, invoice))
  }),

  atDesk('POST /appointments/:id/invoice/lines/refresh', MAY.invoice, (call) =>
    reprice(call, () => ({ lines: makeLines(call.salon, call.find(call.salon.visits), 'current') })),
  ),

  atDesk('POST /appointments/:id/invoice/discount', MAY.invoice, (call) => {
    const body = call.read(discountSchema)
    // A share is turned into rials at once: 1,500 basis points of 2,000,000 are 300,000. Only the
    // rials are stored, so a later refresh of the prices doesn't adjust them.
    return reprice(call, (invoice) => ({
      discountRials:
        'discountBps' in body ? shareOf(subtotalOf(invoice), body.discountBps, 10_000) : body.discountAmountRials,
    }))
  }),

  atDesk('GET /appointments/:id/payment-requests', MAY.invoice, ({ salon, find }) => ({
    items: requests(salon)
      .where('appointmentId', find(salon.visits).id)
      .map((request) => toRequest(salon, request)),
  })),

  atDesk('POST /appointments/:id/payment-requests', MAY.invoice, (call) => {
    const { salon } = call
    const { kind } = call.read(z.object({ kind: z.enum(['deposit', 'settlement']) }))
    const visit = requireBillable(call.find(salon.visits))
    const invoice = requireUnlocked(findInvoice(call))
    const asked = requests(salon).where('invoiceId', invoice.id)
    // Asking again for the same kind gives back the request that still waits, so pressing twice
    // doesn't produce two links for one debt. A deposit and a settlement may wait side by side.
    const waiting = asked.find((request) => request.kind === kind && isActionable(request))
    if (waiting) return toRequest(salon, waiting)
    // A deposit is for work still to be done and is taken once. After completion, or with a
    // deposit already confirmed, only a settlement can be asked for.
    if (kind === 'deposit' && (visit.status === 'completed' || balanceOf(salon, invoice).deposit > 0)) {
      throw refuse('DEPOSIT_NOT_POSSIBLE', 'برای این نوبت بیعانهٔ تازه گرفته نمی‌شود.')
    }
    return created(toRequest(salon, askForTransfer(salon, invoice, kind, salon.clock.now())))
  }),

  keyed('POST /invoices/:id/close', MAY.invoice, ({ salon, find, read }) => {
    const invoice = requireUnlocked(find(invoices(salon)))
    const { approveFixedEarningOverflow, fixedOverflowReason } = read(closeSchema)
    // An invoice without a visit is turned away here, as is one whose visit isn't completed,
    // because recognizedAt is set by completion.
    if (!invoice.appointmentId || !invoice.recognizedAt) {
      throw refuse('VISIT_NOT_COMPLETED', 'فاکتور بعد از انجام خدمت بسته می‌شود.')
    }
    const { open, transferExcess } = balanceOf(salon, invoice)
    // Everything that could stop the closing is tested before closeInvoice posts earnings: first
    // money still owed, then transferred money beyond what the invoice can take.
    if (open > 0) throw refuse('BALANCE_OPEN', 'ماندهٔ فاکتور هنوز کامل دریافت نشده است.')
    if (transferExcess > 0) throw refuse('EXCESS_DEPOSIT', 'اضافهٔ بیعانه مانع بستن فاکتور است.')
    const needsApproval = splitLines(salon, invoice).some(({ overflows }) => overflows)
    // Approval and reason are needed together. The reason is trimmed on reading, so one made of
    // spaces counts as missing.
    if (needsApproval && !(approveFixedEarningOverflow && fixedOverflowReason)) {
      throw refuse('FIXED_EARNING_OVERFLOW', 'اختلاف دستمزد ثابت باید با ذکر دلیل تأیید شود.', 422)
    }
    return toVisitInvoice(salon, closeInvoice(salon, invoice, salon.clock.iso()))
  }),

  keyed('POST /appointments/:id/cancellation-settlement', MAY.invoice, (call) => {
    const { salon } = call
    const { action } = call.read(z.object({ action: z.enum(['KEEP_DEPOSIT', 'REFUND_DEPOSIT']) }))
    const invoice = findInvoice(call)
    // Deciding moves the invoice out of this state, so a second decision is refused. Only the
    // state is written here; the payments stay as they are.
    if (invoice.cancellation?.state !== 'pending_financial_settlement') {
      throw refuse('NO_DECISION_PENDING', 'بیعانه‌ای منتظر تصمیم نیست.')
    }
    const cancellation = { state: AFTER_CANCELLING[action], at: salon.clock.iso() }
    return toVisitInvoice(salon, invoices(salon).put({ ...invoice, cancellation }))
  }),
]

/**
 * For a visit that was cancelled the policy decides; only members cancel here, so it is that for the salon's own
 * cancelling. Of a customer who did not come, or whose record is gone, the salon keeps what was paid.
 */
export function cancelInvoice(records: Records, invoice: StoredInvoice, at: string): StoredInvoice {
  const isCancelled = records.visits.get(invoice.appointmentId ?? '')?.status === 'cancelled'
  // No request may outlive its invoice. Where the customer has already declared a transfer, money
  // may have arrived, so an item to reconcile is opened before the request is cancelled.
  for (const request of requests(records).where('invoiceId', invoice.id).filter(isActionable)) {
    const reason = isCancelled ? 'customer_cancelled_after_claim' : 'other'
    if (isDeclared(request)) openReconciliation(records, request, reason, at)
    requests(records).put({ ...request, status: 'cancelled' })
  }
  const rules = settings(records).get(invoice.businessId)?.cancellationPolicy
  // A business without settings falls back to a manager's decision. The visit's status is looked
  // up by id, so a visit that no longer exists is treated as one that wasn't cancelled.
  const policy = isCancelled ? (rules?.onSalonCancel ?? 'MANAGER_DECISION') : 'KEEP_DEPOSIT'
  // The policy matters only if money was paid. With KEEP_DEPOSIT and 1,000,000 paid the state is
  // deposit_kept, and with nothing paid it is plainly cancelled, with no decision left over.
  const state = balanceOf(records, invoice).paid > 0 ? AFTER_CANCELLING[policy] : 'cancelled'
  return invoices(records).put({ ...invoice, cancellation: { state, at } })
}

export const followVisit: Listeners['visitStatusChanged'] = (salon, { visit }) => {
  const invoice = invoiceOf(salon, visit.id)
  if (!invoice || invoice.closedAt || invoice.cancellation) return
  const now = salon.clock.iso()
  // A completed visit keeps the time at which it was first recognized. One that is moved back
  // loses it, and its invoice can't be closed until the visit is completed again.
  const recognizedAt = visit.status === 'completed' ? (invoice.recognizedAt ?? now) : null
  const changed = invoices(salon).put({ ...invoice, recognizedAt })
  // Gets the changed copy: with the older invoice, cancelInvoice would write the former
  // recognizedAt back.
  if (!BILLABLE.includes(visit.status)) cancelInvoice(salon, changed, now)
}

/** Her visits are gone, so nobody could close their invoices any more, or decide on a deposit. */
export const followRemoval: Listeners['customerRemoved'] = (salon, { customer }) => {
  const now = salon.clock.iso()
  for (const invoice of invoices(salon).where('customerId', customer.id)) {
    const { appointmentId, recognizedAt, closedAt, cancellation } = invoice
    // Closed invoices and settled cancellations stay as they are. One that waits for a decision
    // goes on, since otherwise it would wait for good.
    if (closedAt || (cancellation && cancellation.state !== 'pending_financial_settlement')) continue
    // An invoice without a visit counts as done, having no completion to wait for.
    const isDone = recognizedAt || !appointmentId
    // Work that is done and fully paid is closed, so that members still get their earnings.
    // Anything else is cancelled, and with the visit's record gone cancelInvoice keeps whatever
    // was paid.
    if (isDone && balanceOf(salon, invoice).open === 0)
      closeInvoice(salon, { ...invoice, recognizedAt: recognizedAt ?? now }, now)
    else cancelInvoice(salon, invoice, now)
  }
}
