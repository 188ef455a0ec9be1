/*
 * Loads a customer's payments page by page and shows them under her totals. The section owns the
 * page number, which is part of the query's key, so changing it starts another read. The answer
 * feeds two places: the loaded body with totals and rows, and the pagination below it. Failure and
 * first loading are left to `Loaded`, so the body works only with an answer that has arrived.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { CustomerPaymentsPage, CustomerPaymentTotals } from '@/shared/lib/api/openapi/records/finance'
import { Loaded } from '@/shell/page/Loaded'
import { ActionList } from '@/ui/lists/ActionList'
import { Pagination } from '@/ui/lists/Pagination'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { Skeleton } from '@/ui/Skeleton'
import { MoneyLine } from '../kit/FinanceMoney'
import { FinanceEmptyState } from '../kit/FinanceStates'
import { CustomerPaymentRow } from './CustomerPaymentRow'
import { customerPaymentsQuery, getPaging, isCustomerPaymentsEmpty } from './customer-payments.query'

/** What a customer has paid and what she owes, inside her profile. */
export function CustomerPaymentsSection({ customerId }: { customerId: string }) {
  const { t } = useTranslation('customers')
  const [page, setPage] = useState(1)
  const payments = useQuery(customerPaymentsQuery(useBusinessId(), customerId, page))
  // Undefined until there is an answer, which keeps the pagination hidden during the first load.
  const paging = payments.data && getPaging(payments.data)
  const placeholder = (
    <>
      <Skeleton className="m-card h-28" />
      <ListSkeleton rows={2} leading="none" badge />
    </>
  )
  // The pagination stands outside `Loaded` and appears only from two pages on. It is disabled
  // during any fetch, a background one included, so a second tap can't skip ahead of the page
  // being read.
  return (
    <SectionGroup size="compact" title={t('detail.payments.title')}>
      <Section flush>
        <Loaded
          query={payments}
          size="compact"
          placeholder={placeholder}
          failure={{ title: t('detail.payments.loadError') }}
        >
          {(answer) => <Payments answer={answer} />}
        </Loaded>
      </Section>
      {paging && paging.totalPages > 1 && (
        <Pagination {...paging} className="self-center" disabled={payments.isFetching} onPageChange={setPage} />
      )}
    </SectionGroup>
  )
}

/**
 * Tells two kinds of emptiness apart. With no rows and every total at zero, one message replaces
 * everything. With no rows but, say, 500,000 rials in open invoices, the totals stay and a smaller
 * note says that there are no payments.
 */
function Payments({ answer }: { answer: CustomerPaymentsPage }) {
  const { t } = useTranslation('customers')
  if (isCustomerPaymentsEmpty(answer)) return <FinanceEmptyState>{t('detail.payments.empty')}</FinanceEmptyState>
  return (
    <>
      <CustomerPaymentsSummary {...answer.meta.summary} />
      {answer.data.length === 0 && <FinanceEmptyState>{t('detail.payments.noRows')}</FinanceEmptyState>}
      <ActionList
        items={answer.data}
        getKey={({ id }) => id}
        renderItem={(payment) => <CustomerPaymentRow payment={payment} />}
        showDividers
      />
    </>
  )
}

/**
 * The amounts are the service's own totals from `meta.summary`. They are not added up from the
 * rows, which are just one page, so they don't depend on the page being shown.
 */
function CustomerPaymentsSummary(totals: CustomerPaymentTotals) {
  const { t } = useTranslation('customers')
  return (
    <div className="flex flex-col gap-2 border-hairline border-b p-card">
      <MoneyLine label={t('detail.payments.collected')} rials={totals.confirmedCollectedBaseRials} />
      <MoneyLine label={t('detail.payments.open')} rials={totals.openInvoiceRials} />
      <MoneyLine label={t('detail.payments.credit')} rials={totals.creditBalanceRials} />
      <p className="text-caption text-ink-3">{t('detail.payments.footnote')}</p>
    </div>
  )
}
