import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import type { LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { ActionList } from '@/ui/lists/ActionList'
import { invoicePath } from '../books/paths'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceEmptyState } from '../kit/FinanceStates'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import { getShownName, getShownStatus, isWalkIn } from './invoice-rules'

interface InvoiceListProps {
  items: readonly LedgerInvoice[]
  /** A view or a search has narrowed the list. */
  filtered?: boolean
}

export function InvoiceList({ items, filtered = false }: InvoiceListProps) {
  const { t } = useTranslation('finance')
  if (items.length === 0) {
    return <FinanceEmptyState>{t(filtered ? 'overview.noFilteredInvoices' : 'desk.noInvoices')}</FinanceEmptyState>
  }
  return (
    <ActionList
      items={items}
      getKey={({ id }) => id}
      renderItem={(item) => <InvoiceRow invoice={item} />}
      showDividers
    />
  )
}

// The service sends all invoices at once, and each letter of a search draws the list again.
const InvoiceRow = memo(function InvoiceRow({ invoice }: { invoice: LedgerInvoice }) {
  const { t } = useTranslation('finance')
  return (
    <Link
      to={invoicePath(invoice.id)}
      className="flex min-h-16 items-center gap-3 px-card py-2.5 transition-colors duration-120 focus-ring hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken active:duration-0"
    >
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
    </Link>
  )
})
