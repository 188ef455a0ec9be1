/*
 * Answers the payment history of one customer across her invoices, with totals beside it. The rows
 * aren't stored as such: they are built from requests, desk payments and the balances in
 * figures.ts, then merged, sorted and cut into a page. The summary is worked out from the invoices
 * themselves, so it covers her whole history whichever page is asked for.
 */
import type { CustomerPayment, CustomerPaymentTotals } from '@/shared/lib/api/openapi/records/finance'
import { Answer, page } from '../http/answer'
import type { Records } from '../salon'
import { atDesk, MAY } from './desk'
import { invoices, payments, requests, type StoredInvoice } from './entries'
import { balanceOf, creditOf, dueOf, newestFirst, sumOf } from './figures'

/** Lists the transfers that were asked for, what was taken at the desk, and what she gets back. */
function listRows(records: Records, invoice: StoredInvoice): CustomerPayment[] {
  const { appointmentId, cancellation } = invoice
  const row = (id: string, kind: string, status: string, occurredAt: string, amountRials: number): CustomerPayment => ({
    id,
    kind,
    status,
    occurredAt,
    amountRials,
    appointmentId,
    proofCount: 0,
  })
  const received = payments(records).where('invoiceId', invoice.id)
  const rows = requests(records)
    .where('invoiceId', invoice.id)
    .map(({ id, kind, status, declaredAt, createdAt, baseRials }) => ({
      ...row(id, kind, status, declaredAt ?? createdAt, baseRials),
      proofCount: declaredAt ? 1 : 0,
    }))
  // A payment with a requestId is already shown by the row of its request; adding it here would
  // list the same transfer twice.
  for (const { id, kind, requestId, occurredAt, amountRials } of received) {
    if (!requestId) rows.push(row(id, kind, 'confirmed', occurredAt, amountRials))
  }
  const credit = creditOf(records, invoice)
  const lastPaidAt = received.at(-1)?.occurredAt
  // Paid 1,200 on a final 1,000 gives a credit row of 200. A cancelled invoice has a credit of 0,
  // so this row and the refund row below exclude each other.
  if (credit > 0 && lastPaidAt) {
    rows.push({ ...row(`credit-${invoice.id}`, 'credit', 'overpayment', lastPaidAt, credit), direction: 'in' })
  }
  if (cancellation?.state === 'deposit_refunded') {
    rows.push(row(`refund-${invoice.id}`, 'refund', 'requested', cancellation.at, balanceOf(records, invoice).paid))
  }
  return rows
}

export const customerPaymentEndpoints = [
  atDesk('GET /customers/:id/payments', [MAY.invoice, MAY.review, MAY.report], ({ salon, find, query }) => {
    const hers = invoices(salon).where('customerId', find(salon.customers).id)
    const rows = hers.flatMap((invoice) => listRows(salon, invoice)).sort(newestFirst('occurredAt'))
    const summary: CustomerPaymentTotals = {
      confirmedCollectedBaseRials: sumOf(hers, (invoice) => balanceOf(salon, invoice).paid),
      openInvoiceRials: sumOf(hers, (invoice) => dueOf(salon, invoice)),
      creditBalanceRials: sumOf(hers, (invoice) => creditOf(salon, invoice)),
    }
    const { body } = page(rows, query, (row) => row)
    return new Answer({ ...body, meta: { ...body.meta, summary } })
  }),
]
