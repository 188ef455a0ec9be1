/*
 * Shows one invoice at the desk with its totals, its lines and the actions that its state and the
 * user's permissions allow. The page reads the invoice by the id in the address and hands it to
 * `Invoice`, which works out three conditions: take a receipt, finalize, open the visit. These
 * conditions also decide on the offline banner, the hint and the bottom bar, so the bar is left
 * out when none of them holds. The buttons for the receipt and the visit lead to other pages,
 * while finalizing writes from here.
 */
import { useTranslation } from 'react-i18next'
import { Link, useParams } from 'react-router'
import { useConnectivity } from '@/session/use-connectivity'
import { formatNumber } from '@/shared/digits'
import type { LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { Button } from '@/ui/Button'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { paymentDependencies } from '../data/dependencies'
import { financeDeskApi } from '../data/desk'
import { useLedgerInvoice } from '../data/finance.query'
import { receiptPath, visitInvoicePath } from '../data/paths'
import { canReadInvoices, useFinancePermissions } from '../data/permissions'
import { useFinanceMutation, useReadOutcome } from '../data/use-finance-mutation'
import { FinanceMoney, MoneyFigure, MoneyLine } from '../kit/FinanceMoney'
import { FinanceFailureAlert, FinanceOfflineBanner } from '../kit/FinanceNotices'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import { useIsSeen } from '../kit/use-is-seen'
import { canFinalize, getShownName, getShownStatus, hasOpenBalance, isWalkIn, isWalkInDraft } from './invoice-rules'

export function FinanceDeskInvoicePage() {
  const { invoiceId = '' } = useParams()
  const mayRead = canReadInvoices(useFinancePermissions())
  // Hooks must run in the same order on each render, so the query is called before the early
  // return and is told of a missing permission through `mayRead`.
  const invoice = useLedgerInvoice(invoiceId, mayRead)
  if (!mayRead) return <FinanceDenied />
  return (
    <div className="flex flex-1 flex-col">
      <FinanceLoaded query={invoice}>{(found) => <Invoice key={found.id} invoice={found} />}</FinanceLoaded>
    </div>
  )
}

function Invoice({ invoice }: { invoice: LedgerInvoice }) {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  const { isOnline } = useConnectivity()
  const isSeen = useIsSeen()
  // The mutation is paired with what the invoice itself says: 'done' once its `documentStatus` is
  // 'finalized', 'open' for any other value.
  const finalize = useReadOutcome(
    useFinanceMutation(financeDeskApi.finalize, paymentDependencies),
    invoice.documentStatus === 'finalized' ? 'done' : 'open',
  )
  // An invoice with an appointment gets neither of these two actions here, just the link to its
  // visit. A voided one offers no receipt even if `openRials` is above 0.
  const offersReceipt = may.invoice && isWalkIn(invoice) && hasOpenBalance(invoice)
  // Both can hold at once: a guest's draft with 50,000 open shows the receipt button as the main
  // one and finalizing as an outlined, disabled one. At 0 open the receipt button goes, and
  // finalizing becomes the main one.
  const offersFinalizing = may.invoice && isWalkInDraft(invoice)
  // Holds the id itself rather than a flag, so the same value guards the link and fills in its
  // path. It is falsy without the permission or for a walk-in.
  const visitId = may.appointmentRead && invoice.appointmentId
  return (
    <>
      <PageContent className="gap-3">
        {(offersReceipt || offersFinalizing) && <FinanceOfflineBanner />}
        <InvoiceTotals invoice={invoice} />
        <InvoiceLines lines={invoice.lines} />
        <FinanceFailureAlert failure={finalize.error} />
        {offersFinalizing && (
          <PageLead>{t(canFinalize(invoice) ? 'books.finalizeHint' : 'desk.guestMustPay')}</PageLead>
        )}
      </PageContent>
      {(offersReceipt || offersFinalizing || visitId) && (
        <StickyActionBar>
          {offersReceipt && (
            <Button asChild className="flex-1 px-3">
              <Link to={receiptPath(invoice.id)}>{t('books.saveReceipt')}</Link>
            </Button>
          )}
          {offersFinalizing && (
            <Button
              variant={offersReceipt ? 'outline' : 'default'}
              className="flex-1 px-3"
              loading={finalize.isPending}
              disabled={!isSeen || !isOnline || !canFinalize(invoice)}
              onClick={() => void finalize.send(invoice.id)}
            >
              {t('books.finalize')}
            </Button>
          )}
          {visitId && (
            <Button asChild variant="outline" className="flex-1">
              <Link to={visitInvoicePath(visitId)}>{t('desk.openVisit')}</Link>
            </Button>
          )}
        </StickyActionBar>
      )}
    </>
  )
}

function InvoiceTotals({ invoice }: { invoice: LedgerInvoice }) {
  const { t } = useTranslation('finance')
  return (
    <Section
      title={getShownName(invoice)}
      action={<FinanceStatusBadge status={getShownStatus(invoice)} />}
      className="flex flex-col gap-2"
    >
      <MoneyLine label={t('invoice.final')} rials={invoice.finalServiceRials} />
      <MoneyLine label={t('invoice.discount')} rials={invoice.discountRials} />
      <MoneyFigure
        label={t('invoice.remaining')}
        rials={invoice.openRials}
        size="hero"
        className="mt-2 border-hairline border-t pt-4"
      />
    </Section>
  )
}

/**
 * `lines` may be absent from the record, and the list then gets an empty array.
 */
function InvoiceLines({ lines }: Pick<LedgerInvoice, 'lines'>) {
  const { t } = useTranslation('finance')
  return (
    <Section flush title={t('invoice.subtotal')}>
      <ActionList
        items={lines ?? []}
        getKey={({ id }) => id}
        showDividers
        renderItem={({ serviceName, quantity, amountRials }) => (
          <ActionListItem
            grouped
            title={serviceName}
            titleClassName="line-clamp-none"
            subtitle={t('desk.quantityValue', { number: formatNumber(quantity) })}
            badge={<FinanceMoney rials={amountRials} />}
          />
        )}
      />
    </Section>
  )
}
