/*
 * Lets the desk decide on transfers that customers have declared, and settle the doubtful ones. A
 * handler finds the record, checks its status, and leaves the change to the functions of the
 * requests module, which do no such check themselves. Confirming and reversing change what is paid
 * on the invoice, so both are keyed, and both cancel the invoice's open requests, whose amounts no
 * longer hold. Items to reconcile are listed until they have an outcome.
 */
import { z } from 'zod'
import { ReconciliationOutcome } from '@/shared/lib/api/openapi/enumerations'
import type { BusinessCall } from '../http/endpoint'
import { notFound } from '../http/refusal'
import { atDesk, keyed, MAY, positiveRials, refuse } from './desk'
import { invoices, reconciliations, requests, type StoredRequest } from './entries'
import { isActionable, isDeclared, newestFirst, requestedOf } from './figures'
import { cancelOpenRequests, confirmTransfer, rejectTransfer, reverseTransfer, toRequest } from './requests'

const confirmSchema = z.object({
  verifiedAmountRials: positiveRials,
  reviewerTransferRef: z.string().max(50).optional(),
})
/**
 * The text is trimmed before its length is tested, so a reason of nothing but spaces is refused.
 */
const reasonSchema = z.object({ reason: z.string().trim().min(1, 'دلیل را بنویسید.') })
const outcomeSchema = z.object({ outcome: z.enum(ReconciliationOutcome), note: z.string().trim().min(3).max(500) })

/**
 * The shared guard for confirming, asking for information and rejecting: a request that has
 * already been decided can't be decided again.
 */
function findActionable({ salon, find }: BusinessCall): StoredRequest {
  const request = find(requests(salon))
  if (!isActionable(request)) throw refuse('REQUEST_DECIDED', 'این درخواست دیگر در انتظار بررسی نیست.')
  return request
}

export const reviewEndpoints = [
  atDesk('GET /payment-reviews', MAY.review, ({ salon, business, query }) => {
    const status = query.get('status')
    // A parameter that wasn't given lets every request through. One that isn't a number becomes
    // NaN, which equals nothing, and so gives an empty list.
    const fits = (name: string, value: number) => !query.has(name) || Number(query.get(name)) === value
    // Without a status the list holds the declared requests, so links that nobody has used yet
    // show up only when asked for by status.
    const items = requests(salon)
      .where('businessId', business.id)
      .filter((request) => (status ? request.status === status : isDeclared(request)))
      .filter(
        (request) => fits('requestedAmountRials', requestedOf(request)) && fits('suffixToman', request.suffixToman),
      )
      .sort(newestFirst('createdAt'))
    return { items: items.map((request) => toRequest(salon, request)) }
  }),

  atDesk('GET /reconciliations', MAY.review, ({ salon, business }) =>
    reconciliations(salon)
      .where('businessId', business.id)
      .filter(({ outcome }) => !outcome)
      .sort(newestFirst('createdAt')),
  ),

  keyed('POST /payment-requests/:id/confirm', MAY.review, (call) => {
    const { salon } = call
    const request = findActionable(call)
    // The amount has to match to the rial. Otherwise nothing is written and the request comes back
    // as it stands, still waiting, so the caller must look at its status to know whether it was
    // confirmed.
    if (call.read(confirmSchema).verifiedAmountRials !== requestedOf(request)) return toRequest(salon, request)
    const confirmed = confirmTransfer(salon, request, salon.clock.iso())
    // Other open requests on this invoice were made out for the balance before this payment. The
    // one just confirmed is no longer open and isn't touched.
    cancelOpenRequests(salon, request.invoiceId)
    return toRequest(salon, confirmed)
  }),

  atDesk('POST /payment-requests/:id/needs-information', MAY.review, (call) => {
    const { salon } = call
    call.read(reasonSchema)
    return toRequest(salon, requests(salon).put({ ...findActionable(call), status: 'additional_information_needed' }))
  }),

  atDesk('POST /payment-requests/:id/reject', MAY.review, (call) => {
    const { salon } = call
    call.read(reasonSchema)
    return toRequest(salon, rejectTransfer(salon, findActionable(call), salon.clock.iso()))
  }),

  keyed('POST /payment-requests/:id/reverse', MAY.review, ({ salon, find, read }) => {
    // Both records are looked up and the reason is checked before any status is judged, so nothing
    // is written unless every test has passed.
    const request = find(requests(salon))
    const invoice = find(invoices(salon), request.invoiceId)
    read(reasonSchema)
    if (request.status !== 'confirmed') throw refuse('REQUEST_NOT_CONFIRMED', 'این واریز تأییدشده نیست.')
    // Closing has posted earnings on the strength of this money, so it can't be taken back from
    // under them.
    if (invoice.closedAt) throw refuse('EARNINGS_POSTED', 'کارکرد این فاکتور ثبت شده است و تأیید برنمی‌گردد.')
    if (invoice.cancellation)
      throw refuse('INVOICE_LOCKED', 'تکلیف این واریز در فاکتور نوبت تعیین می‌شود و تأیید آن برنمی‌گردد.')
    cancelOpenRequests(salon, invoice.id)
    return toRequest(salon, reverseTransfer(salon, request, salon.clock.iso()))
  }),

  // It has no key and needs none: it moves no money, and the same outcome again changes nothing.
  atDesk('POST /payment-requests/:id/reconcile', MAY.review, ({ salon, find, read }) => {
    // One item is enough to look for, since its id is derived from the request's.
    const [item] = reconciliations(salon).where('paymentRequestId', find(requests(salon)).id)
    if (!item) throw notFound()
    const { outcome } = read(outcomeSchema)
    if (item.outcome && item.outcome !== outcome)
      throw refuse('ALREADY_RECONCILED', 'برای این مورد نتیجهٔ دیگری ثبت شده است.')
    return reconciliations(salon).put({ ...item, outcome })
  }),
]
