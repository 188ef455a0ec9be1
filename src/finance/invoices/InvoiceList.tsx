/*
 * Draws invoices as linked rows with name, kind, status and open balance. `InvoiceList` picks the
 * text for an empty list and leaves the rows to `FinanceRows`, keyed by invoice id. What a row
 * says comes from the invoice rules, so walk-ins and visits are told apart in one place.
 */
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import type { LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { invoicePath } from '../data/paths'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceRows, LinkRow } from '../kit/FinanceRows'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import { getShownName, getShownStatus, isWalkIn } from './invoice-rules'

interface InvoiceListProps {
  items: readonly LedgerInvoice[]
  /** A view or a search has narrowed the list. */
  filtered?: boolean
}

export function InvoiceList({ items, filtered = false }: InvoiceListProps) {
  const { t } = useTranslation('finance')
  // An empty result of a filter gets its own text, so that it isn't taken for a ledger without
  // invoices.
  const empty = t(filtered ? 'overview.noFilteredInvoices' : 'desk.noInvoices')
  return (
    <FinanceRows items={items} empty={empty} getKey={({ id }) => id}>
      {(item) => <InvoiceRow invoice={item} />}
    </FinanceRows>
  )
}

// The service sends all invoices at once, and each letter of a search draws the list again.
const InvoiceRow = memo(function InvoiceRow({ invoice }: { invoice: LedgerInvoice }) {
  // `memo` compares `invoice` by reference: the same object from the list skips the drawing, a new
  // object with equal fields doesn't.
  const { t } = useTranslation('finance')
  return (
    <LinkRow to={invoicePath(invoice.id)}>
      <span className="min-w-0 flex-1">
        <span className="block truncate font-semibold text-body-2">{getShownName(invoice)}</span>
        <span className="flex flex-wrap items-center gap-x-2 text-caption text-ink-3">
          {t(isWalkIn(invoice) ? 'overview.walkInType' : 'desk.visitInvoice')}
          <FinanceStatusBadge status={getShownStatus(invoice)} />
        </span>
      </span>
      <span className="flex shrink-0 flex-col items-end">
        <span className="text-small text-ink-3">{t('invoice.remaining')}</span>
        <FinanceMoney rials={invoice.openRials} />
      </span>
    </LinkRow>
  )
})
