/*
 * Carries a payment request from asking through the customer's declaration to its end: confirmed,
 * rejected, cancelled, expired or lapsed, with reversal open to a confirmed one. A step puts back
 * a copy of the record with its new status. Confirming also writes a payment, and doubtful claims
 * write a reconciliation item, both under ids derived from the request's own. confirmTransfer,
 * rejectTransfer, reverseTransfer and lapseReview don't look at the status they start from, so
 * their callers have to check it first.
 */
import { z } from 'zod'
import type { Control } from '../area'
import { DAY_MS, toIso } from '../clock'
import { notFound } from '../http/refusal'
import { newId, type Records, type Salon } from '../salon'
import { refuse } from './desk'
import {
  invoices,
  payments,
  reconciliations,
  requests,
  type StoredInvoice,
  type StoredReconciliation,
  type StoredRequest,
  settings,
} from './entries'
import { balanceOf, customerNameOf, isActionable, requestedOf } from './figures'

const REQUEST_LIFE_MS = DAY_MS
const REVIEW_TIME_MS = 3 * DAY_MS

/**
 * Shapes a stored request for an answer: businessId is dropped, baseRials gets its outward name,
 * and the amount to transfer is worked out afresh. The name is null when the invoice can't be
 * found.
 */
export function toRequest(records: Records, request: StoredRequest) {
  const { businessId, baseRials, ...shown } = request
  const invoice = invoices(records).get(request.invoiceId)
  return {
    ...shown,
    baseAmountRials: baseRials,
    requestedAmountRials: requestedOf(request),
    origin: 'desk',
    customerName: invoice ? customerNameOf(records, invoice) : null,
  }
}

/**
 * Gives the lowest number from 101 up that no actionable request of this business holds: with 101
 * and 103 taken it is 102. Settlements hold 0, which lies below the search. A number is free again
 * as soon as its request stops being actionable.
 */
function findFreeSuffix(records: Records, businessId: string): number {
  const waiting = requests(records).where('businessId', businessId).filter(isActionable)
  const taken = new Set(waiting.map(({ suffixToman }) => suffixToman))
  let suffix = 101
  while (taken.has(suffix)) suffix += 1
  return suffix
}

/** A new request for the balance of a visit's invoice, or for a deposit on it. */
export function askForTransfer(
  records: Records,
  invoice: StoredInvoice,
  kind: StoredRequest['kind'],
  now: number,
  id = newId(),
): StoredRequest {
  const { businessId, appointmentId } = invoice
  const card = settings(records).get(businessId)
  if (!card?.isActive) throw refuse('SETTINGS_MISSING', 'کارت مقصد ثبت نشده است.', 422)
  const { open } = balanceOf(records, invoice)
  // An invoice without a visit is refused here too, since a request has to carry an appointment
  // id.
  if (!appointmentId || open === 0) throw refuse('NOTHING_OPEN', 'این فاکتور مانده‌ای ندارد.')
  // A deposit is capped by what is still open: with a default of 1,000,000 and 600,000 open, the
  // base is 600,000. A settlement asks for the whole balance and takes no suffix. The card's
  // number and holder are copied, so a later change of the settings leaves this request as it was
  // sent.
  const isDeposit = kind === 'deposit'
  return requests(records).put({
    id,
    businessId,
    invoiceId: invoice.id,
    appointmentId,
    kind,
    status: 'open',
    baseRials: isDeposit ? Math.min(card.defaultDepositBaseRials, open) : open,
    suffixToman: isDeposit ? findFreeSuffix(records, businessId) : 0,
    cardNumber: card.cardNumber,
    accountHolderName: card.accountHolderName,
    createdAt: toIso(now),
    expiresAt: toIso(now + REQUEST_LIFE_MS),
    declaredAt: null,
    sourceCardLast4: null,
  })
}

/** The customer says that she has paid. */
export const declareTransfer = (records: Records, request: StoredRequest, at: string): StoredRequest =>
  requests(records).put({ ...request, status: 'awaiting_confirmation', declaredAt: at, sourceCardLast4: '4821' })

/** The money was found in the bank: its base is paid on the invoice. */
export function confirmTransfer(records: Records, request: StoredRequest, at: string): StoredRequest {
  const { id, businessId, invoiceId, kind, baseRials } = request
  // The id built from the request's is how reverseTransfer finds this payment again. The suffix
  // isn't part of the amount, so the invoice is credited with exactly what was open for it.
  payments(records).put({
    id: `payment-${id}`,
    businessId,
    invoiceId,
    kind,
    method: 'bank_transfer',
    amountRials: baseRials,
    occurredAt: at,
    accountId: null,
    requestId: id,
    reversedAt: null,
  })
  return requests(records).put({ ...request, status: 'confirmed' })
}

export function openReconciliation(
  records: Records,
  { id, businessId, appointmentId }: StoredRequest,
  reason: StoredReconciliation['reason'],
  createdAt: string,
): void {
  // One item for each request: the id comes from the request, so opening another for it replaces
  // the first and sets its outcome back to null.
  const about = { businessId, paymentRequestId: id, appointmentId }
  reconciliations(records).put({ id: `reconciliation-${id}`, ...about, reason, createdAt, outcome: null })
}

/** The money was not there after all, and is owed again. */
export function reverseTransfer(records: Records, request: StoredRequest, at: string): StoredRequest {
  const payment = payments(records).get(`payment-${request.id}`)
  // The payment stays in the books with the time of its reversal, instead of being removed.
  if (payment) payments(records).put({ ...payment, reversedAt: at })
  return requests(records).put({ ...request, status: 'reversed' })
}

/** If the customer says that she has paid, somebody has to reconcile the rejected transfer. */
export function rejectTransfer(records: Records, request: StoredRequest, at: string): StoredRequest {
  if (request.declaredAt) openReconciliation(records, request, 'rejected_claim', at)
  return requests(records).put({ ...request, status: 'rejected' })
}

/**
 * The time for a review runs from the declaration, or from the expiry if there was none. A
 * transfer declared on Monday at 10:00 lapses on Thursday at 10:00.
 */
const reviewEndOf = ({ declaredAt, expiresAt }: StoredRequest) =>
  toIso(Date.parse(declaredAt ?? expiresAt) + REVIEW_TIME_MS)

export function lapseReview(records: Records, request: StoredRequest): void {
  // Dated with the end of the review and not with the present, so the item's time doesn't depend
  // on when the check happens to run.
  openReconciliation(records, request, 'review_lapsed', reviewEndOf(request))
  requests(records).put({ ...request, status: 'review_lapsed' })
}

/** For an invoice whose balance has changed: a link that nobody has used yet asks for the old amount. */
export function cancelOpenRequests(records: Records, invoiceId: string): void {
  for (const request of requests(records).where('invoiceId', invoiceId)) {
    // Declared requests are left alone, because money may already be on its way for them.
    if (request.status === 'open') requests(records).put({ ...request, status: 'cancelled' })
  }
}

export function expireRequests(salon: Salon): void {
  const now = salon.clock.iso()
  for (const request of requests(salon).where('status', 'open')) {
    // These are texts, so the comparison holds only while both sides have the same ISO format. A
    // request that expires at this very moment counts as expired.
    if (request.expiresAt <= now) requests(salon).put({ ...request, status: 'expired' })
  }
  for (const status of ['awaiting_confirmation', 'additional_information_needed'] as const) {
    for (const request of requests(salon).where('status', status)) {
      if (reviewEndOf(request) <= now) lapseReview(salon, request)
    }
  }
}

/** Plays the customer, who declares the transfer for her visit's latest request. */
export const declareControl: Control = ({ salon, read }) => {
  const { appointmentId } = read(z.object({ appointmentId: z.string() }))
  const request = requests(salon).where('appointmentId', appointmentId).at(-1)
  if (!request) throw notFound()
  const now = salon.clock.iso()
  // A late declaration keeps the status expired and only gets its time, while the item opened here
  // puts it before somebody. As declaredAt is now set, declaring once more falls through to the
  // refusal below.
  if (request.status === 'expired' && !request.declaredAt) {
    openReconciliation(salon, request, 'late_declare', now)
    return toRequest(salon, requests(salon).put({ ...request, declaredAt: now }))
  }
  if (request.status !== 'open') throw refuse('REQUEST_NOT_OPEN', 'این درخواست باز نیست.')
  return toRequest(salon, declareTransfer(salon, request, now))
}
