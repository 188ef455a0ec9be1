/*
 * Serves the salon's invoices on their way to income: lists them, creates and finalises walk-in
 * ones, takes desk receipts and sets income against expenses. Status and open amount in an answer
 * are computed from the entries at the time of the call. The writing routes check first and store
 * afterwards, so a refusal leaves the books as they were.
 */
import { z } from 'zod'
import type { FinanceReceiptResult, LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { toIso } from '../clock'
import { created } from '../http/answer'
import { newId, type Records } from '../salon'
import { atDesk, keyed, MAY, positiveRials, readWindow, refuse, rials } from './desk'
import { accounts, expenses, invoices, payments, requests, type StoredInvoice } from './entries'
import {
  amountOf,
  balanceOf,
  customerNameOf,
  documentStatusOf,
  dueOf,
  finalOf,
  isDeclared,
  listIncome,
  newestFirst,
  statusOf,
  subtotalOf,
  sumOf,
} from './figures'
import { cancelOpenRequests } from './requests'

/**
 * A price of 0 and a discount of 0 are accepted; a quantity below 1 or an empty list of lines
 * isn't. The reason is trimmed, so one made of spaces counts as missing further down.
 */
const walkInSchema = z.object({
  customerId: z.string().optional(),
  discountRials: rials.default(0),
  lines: z
    .array(
      z.object({
        serviceId: z.string(),
        quantity: z.int().min(1),
        agreedUnitRials: rials,
        priceChangeReason: z.string().trim().max(240).optional(),
      }),
    )
    .min(1),
})

const receiptSchema = z.object({
  invoiceId: z.string(),
  amountRials: positiveRials,
  method: z.enum(['cash', 'card_terminal']),
  purpose: z.literal('invoice_balance'),
  financialAccountId: z.string().optional(),
  occurredAt: z.iso.datetime({ offset: true }),
})

function toLedgerInvoice(records: Records, invoice: StoredInvoice): LedgerInvoice {
  const { id, appointmentId, customerId, discountRials } = invoice
  return {
    id,
    appointmentId,
    customerId,
    customerName: customerNameOf(records, invoice),
    documentStatus: documentStatusOf(invoice),
    status: statusOf(records, invoice),
    openRials: dueOf(records, invoice),
    finalServiceRials: finalOf(invoice),
    discountRials,
  }
}

/**
 * Line amounts are before the discount: lines of 600 and 400 with a discount of 100 stand beside a
 * finalServiceRials of 900.
 */
const withLines = (records: Records, invoice: StoredInvoice): LedgerInvoice => ({
  ...toLedgerInvoice(records, invoice),
  lines: invoice.lines.map((line) => ({
    id: line.id,
    serviceName: line.serviceName,
    quantity: line.quantity,
    amountRials: amountOf(line),
  })),
})

/**
 * Keeps the final amount from falling below zero; a discount equal to the subtotal passes and
 * leaves 0 to pay. The invoice comes back unchanged, so that a caller can wrap it on its way to
 * the table.
 */
export function requireDiscountWithin(invoice: StoredInvoice): StoredInvoice {
  if (invoice.discountRials <= subtotalOf(invoice)) return invoice
  throw refuse('DISCOUNT_TOO_LARGE', 'تخفیف از جمع خدمت‌ها بیشتر است.', 422)
}

export const invoiceEndpoints = [
  atDesk('GET /ledger-invoices', [MAY.invoice, MAY.review], ({ salon, business }) => ({
    items: invoices(salon)
      .where('businessId', business.id)
      .toSorted(newestFirst('createdAt'))
      .map((invoice) => toLedgerInvoice(salon, invoice)),
  })),

  atDesk('GET /ledger-invoices/:id', [MAY.invoice, MAY.review], ({ salon, find }) =>
    withLines(salon, find(invoices(salon))),
  ),

  keyed('POST /walk-in-invoices', MAY.invoice, ({ salon, business, find, read }) => {
    const body = read(walkInSchema)
    const customer = body.customerId ? find(salon.customers, body.customerId) : null
    const lines = body.lines.map(({ serviceId, quantity, agreedUnitRials, priceChangeReason }) => {
      const { name, price } = find(salon.services, serviceId)
      // Loose equality catches both null and undefined, while a listed price of 0 goes through.
      if (price == null) throw refuse('PRICE_MISSING', `«${name}» قیمت ندارد.`, 422)
      if (price !== agreedUnitRials && !priceChangeReason) {
        throw refuse('PRICE_REASON_REQUIRED', `دلیل تفاوت قیمت «${name}» با فهرست را بنویسید.`, 422)
      }
      return { id: newId(), serviceId, serviceName: name, personnelId: null, quantity, unitRials: agreedUnitRials }
    })
    const invoice = requireDiscountWithin({
      id: newId(),
      businessId: business.id,
      appointmentId: null,
      customerId: customer?.id ?? null,
      customerName: customer?.name ?? null,
      createdAt: salon.clock.iso(),
      lines,
      discountRials: body.discountRials,
      recognizedAt: null,
      closedAt: null,
      cancellation: null,
    })
    return created(withLines(salon, invoices(salon).put(invoice)))
  }),

  keyed('POST /invoices/:id/finalize', MAY.invoice, ({ salon, find }) => {
    const invoice = find(invoices(salon))
    // For a walk-in, draft means neither cancelled nor recognised yet. Finalising it again would
    // move its income to a later moment.
    if (invoice.appointmentId || documentStatusOf(invoice) !== 'draft') {
      throw refuse('INVOICE_NOT_DRAFT', 'فقط پیش‌نویس فاکتور حضوری نهایی می‌شود.')
    }
    // A known customer may leave a debt, which the receivables report picks up once the invoice is
    // recognised.
    if (!invoice.customerId && balanceOf(salon, invoice).open > 0) {
      throw refuse('GUEST_UNPAID', 'فاکتور مهمان تا دریافت کامل مانده نهایی نمی‌شود.', 422)
    }
    return withLines(salon, invoices(salon).put({ ...invoice, recognizedAt: salon.clock.iso() }))
  }),

  atDesk('GET /accounts', MAY.invoice, ({ salon, business }) => ({
    items: accounts(salon).where('businessId', business.id),
  })),

  keyed('POST /receipts', MAY.invoice, ({ salon, business, find, read }) => {
    const { invoiceId, amountRials, method, financialAccountId, occurredAt } = read(receiptSchema)
    const invoice = find(invoices(salon), invoiceId)
    const account = financialAccountId ? find(accounts(salon), financialAccountId) : null
    if (account && (!account.isActive || account.kind !== method)) {
      throw refuse('ACCOUNT_MISMATCH', 'این حساب برای این روش دریافت فعال نیست.', 422)
    }
    // Read before the payment is stored, since the split into allocated and credit at the end
    // needs the balance as it was.
    const { open } = balanceOf(salon, invoice)
    if (invoice.cancellation || open === 0) throw refuse('NOTHING_OPEN', 'این فاکتور مانده‌ای ندارد.')
    // A guest has no credit that could take the rest.
    if (amountRials > open && !invoice.customerId) throw refuse('ABOVE_BALANCE', 'مبلغ از ماندهٔ فاکتور بیشتر است.')
    const asked = requests(salon).where('invoiceId', invoiceId)
    // A declared settlement may already have brought this money, so a receipt now could cover the
    // balance twice. A request that is merely open doesn't block.
    if (asked.some((request) => request.kind === 'settlement' && isDeclared(request))) {
      throw refuse('CLAIM_PENDING', 'مشتری واریز این مانده را اعلام کرده است. ابتدا آن را بررسی کنید.')
    }
    payments(salon).put({
      id: newId(),
      businessId: business.id,
      invoiceId,
      kind: 'settlement',
      method,
      amountRials,
      occurredAt: toIso(Date.parse(occurredAt)),
      accountId: account?.id ?? null,
      requestId: null,
      reversedAt: null,
    })
    cancelOpenRequests(salon, invoiceId)
    // With 800 open, a receipt of 1,000 gives 800 allocated, 200 credit and a remainder of 0; a
    // receipt of 500 gives 500, 0 and 300.
    const allocatedRials = Math.min(amountRials, open)
    return created({
      observedRials: amountRials,
      allocatedRials,
      creditRials: amountRials - allocatedRials,
      invoiceRemainderRials: open - allocatedRials,
    } satisfies FinanceReceiptResult)
  }),

  atDesk('GET /summary', MAY.report, ({ salon, business, query }) => {
    const isInside = readWindow(query)
    const total = (entries: readonly { occurredAt: string; amountRials: number }[]) =>
      sumOf(entries, ({ occurredAt, amountRials }) => (isInside(occurredAt) ? amountRials : 0))
    // Income counts when it is recognised and an expense when it occurred, paid or not, so the net
    // isn't the cash in hand. It can be negative.
    const incomeRials = total(listIncome(salon, business.id))
    const expenseRials = total(expenses(salon).where('businessId', business.id))
    return { incomeRials, expenseRials, netRials: incomeRials - expenseRials }
  }),
]
