/*
 * Lists the invoices of the current business, with rows that lead to the detail page. The growing
 * list gets a function that turns a page number into a query. Its result serves twice: the loader
 * draws the rows gathered so far, or a panel when there are none, and the control below them asks
 * for more. The words in a row come from the shared invoice labels, not from the raw record.
 */
import { ChevronLeft } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useGrowingList } from '@/session/use-growing-list'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { WalletInvoice } from '@/shared/lib/api/openapi/records/billing'
import { Loaded } from '@/shell/page/Loaded'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { LoadMore } from '@/ui/lists/LoadMore'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { Rials } from '../Rials'
import { walletInvoicesQuery } from '../wallet.query'
import { describeInvoice } from './invoice-labels'

/**
 * The id is encoded before it enters the path, because a slash or a question mark in it would
 * otherwise change the route. The router decodes it again for the detail page, which reads it as
 * invoiceId.
 */
function WalletInvoiceRow({ invoice }: { invoice: WalletInvoice }) {
  const navigate = useNavigate()
  const { kind, dateAndStatus, number } = describeInvoice(invoice)
  return (
    <ActionListItem
      grouped
      title={kind}
      subtitle={
        <>
          <span className="block">{dateAndStatus}</span>
          <span className="block">{number}</span>
        </>
      }
      subtitleClassName="line-clamp-none"
      trailingIcon={<ChevronLeft aria-hidden />}
      badge={<Rials amount={invoice.totalAmount} className="font-semibold text-body-2 text-ink" />}
      onClick={() => navigate(`/wallet/invoices/${encodeURIComponent(invoice.id)}`)}
    />
  )
}

export function WalletInvoicesPage() {
  // Two failures have their own words here: connectionError goes to the loader for the list as a
  // whole, loadError to the control that fetches more.
  const { t } = useTranslation('wallet', { keyPrefix: 'invoices' })
  const businessId = useBusinessId()
  // The page number is part of the query key, so pages are cached apart from each other. The
  // business id is taken from the current render, and a change of business leads to other keys.
  const invoices = useGrowingList((page) => walletInvoicesQuery(businessId, page))
  return (
    <Container>
      <SectionGroup description={t('description')}>
        <Section flush>
          <Loaded
            query={invoices}
            placeholder={<ListSkeleton rows={3} lines={3} leading="none" badge />}
            failure={{ title: t('connectionError.title'), description: t('connectionError.description') }}
          >
            {(rows) =>
              rows.length === 0 ? (
                <EmptyStatePanel title={t('empty')} />
              ) : (
                <ActionList
                  showDividers
                  items={rows}
                  getKey={({ id }) => id}
                  renderItem={(invoice) => <WalletInvoiceRow invoice={invoice} />}
                />
              )
            }
          </Loaded>
          <LoadMore more={invoices.more} label={t('loadMore')} failureText={t('loadError')} className="p-card" />
        </Section>
      </SectionGroup>
    </Container>
  )
}
