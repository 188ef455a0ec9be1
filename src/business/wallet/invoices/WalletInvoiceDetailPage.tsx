/*
 * Shows one invoice of the current business, picked by the id in the route. The page component
 * runs the query and hands it to the loader along with a skeleton and the error texts. The inner
 * component is rendered from the loaded invoice, so it has no branch for missing data. It prints
 * the heading, the items and the sums as the service sent them, without adding anything up.
 */
import { useQuery } from '@tanstack/react-query'
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatNumber } from '@/shared/digits'
import type { WalletInvoice } from '@/shared/lib/api/openapi/records/billing'
import { Loaded } from '@/shell/page/Loaded'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { CardSkeleton, TextSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { AmountRow, AmountRows, Rials } from '../Rials'
import { walletInvoiceQuery } from '../wallet.query'
import { describeInvoice } from './invoice-labels'

export function WalletInvoiceDetailPage() {
  // Bound to the error texts, so "title" here means invoices.connectionError.title. The component
  // below binds its own t to invoices.detail.
  const { t } = useTranslation('wallet', { keyPrefix: 'invoices.connectionError' })
  // A route parameter may be undefined by type; the default keeps the id a string for the query
  // key and the request.
  const { invoiceId = '' } = useParams()
  // The business id goes into the key and the request together with the invoice id, so a change of
  // either makes it another query.
  const query = useQuery(walletInvoiceQuery(useBusinessId(), invoiceId))
  return (
    <Container>
      <Loaded
        query={query}
        size="page"
        failure={{ title: t('title'), description: t('description') }}
        placeholder={
          <PageContent className="gap-4">
            <TextSkeleton lines={3} className="h-18 justify-center px-4" />
            <CardSkeleton block="h-32" />
          </PageContent>
        }
      >
        {(invoice) => <Invoice invoice={invoice} />}
      </Loaded>
    </Container>
  )
}

/**
 * The rows for discount and tax appear above zero only: with a discount of 0 and a tax of 90, the
 * sums are subtotal, tax and total. The total is the invoice's own totalAmount, so a hidden row
 * doesn't change it.
 */
function Invoice({ invoice }: { invoice: WalletInvoice }) {
  const { t } = useTranslation('wallet', { keyPrefix: 'invoices.detail' })
  // The list's rows take their texts from the same function, so an invoice reads alike in both
  // places.
  const { kind, dateAndStatus, number } = describeInvoice(invoice)
  return (
    <PageContent className="gap-4">
      <header className="px-4 text-caption text-ink-3">
        <p>{number}</p>
        <h2 className="font-bold text-ink text-title-2">{kind}</h2>
        <p>{dateAndStatus}</p>
      </header>
      <Section flush title={t('items')}>
        <ActionList
          showDividers
          items={invoice.items}
          getKey={({ id }) => id}
          renderItem={({ title, quantity, unitPrice, total }) => (
            <ActionListItem
              title={title}
              titleClassName="line-clamp-none"
              subtitle={
                <>
                  {t('quantity', { count: formatNumber(quantity) })} · <Rials amount={unitPrice} />
                </>
              }
              subtitleClassName="line-clamp-none"
              badge={<Rials amount={total} className="text-body-2 text-ink" />}
            />
          )}
        />
        <div className="border-hairline border-t p-card">
          <AmountRows>
            <AmountRow label={t('subtotal')} amount={invoice.subtotal} />
            {invoice.discount > 0 && <AmountRow label={t('discount')} amount={invoice.discount} />}
            {invoice.tax > 0 && <AmountRow label={t('tax')} amount={invoice.tax} />}
            <AmountRow isTotal label={t('total')} amount={invoice.totalAmount} />
          </AmountRows>
        </div>
      </Section>
    </PageContent>
  )
}
