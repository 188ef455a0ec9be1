/*
 * Turns an invoice into the texts shown in the list and on the detail page, with one fallback word
 * for unknown kinds and statuses.
 */
import type { WalletInvoice } from '@/shared/lib/api/openapi/records/billing'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { i18n, texts } from '@/texts'
import { hasLabel } from '../ledger-labels'

type InvoiceHead = Omit<WalletInvoice, 'id' | 'totalAmount' | 'subtotal' | 'discount' | 'tax' | 'items'>

const t = i18n.getFixedT(null, 'wallet')

/** The three lines that say which invoice this is. */
export function describeInvoice(invoice: InvoiceHead) {
  const { invoiceKind: kind, status } = invoice
  const labels = texts.wallet.invoices
  // An invoice for a billed hour is dated by that hour, even if it was issued later. Null and
  // undefined both fall through to the next date.
  const moment = invoice.billingHourStartAt ?? invoice.issuedAt ?? invoice.createdAt
  const date = formatPersianDate(moment, 'YYYY/MM/DD HH:mm')
  const state = t(hasLabel(labels.status, status) ? `invoices.status.${status}` : 'ledger.fallbackType')
  return {
    kind: t(hasLabel(labels.kind, kind) ? `invoices.kind.${kind}` : 'ledger.fallbackType'),
    dateAndStatus: `${date} · ${state}`,
    number: t('invoices.detail.number', { number: String(invoice.invoiceNumber ?? '') }),
  }
}
