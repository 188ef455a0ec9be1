import { useQuery } from '@tanstack/react-query'
import { Info, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useWalletBalanceQuery } from '@/session/salon/wallet-balance.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { PageContent } from '@/ui/screens/PageContent'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { WalletTopUpSheet } from '../wallet/WalletTopUpSheet'
import { OrderCard, OrderSummary, PaymentMethod, WalletChoice } from './CheckoutSections'
import { TrackingCodeRow } from './CheckoutStatusScreen'
import { checkoutProductQuery, checkoutQuoteQuery } from './checkout.query'
import { isGatewayAmountTooSmall } from './checkout-answers'
import { classifyCheckoutError, describeCheckoutErrorCode } from './checkout-errors'
import { buildCheckoutUrl, type CheckoutProduct, getCheckoutReturnPath } from './checkout-product'
import type { CheckoutFlow } from './use-checkout-flow'

function Warning({ message }: { message: string }) {
  return <InlineNotice variant="warning" icon={<TriangleAlert />} message={message} />
}

/** The wallet and the split, both as the service has told them since the page opened. */
function useFreshSplit(businessId: string, product: CheckoutProduct, flow: CheckoutFlow, mayPay: boolean) {
  const { openPurchase, prefersWallet } = flow
  const balance = useWalletBalanceQuery({ businessId, readsAfresh: true })
  const wantsWallet = openPurchase?.useWallet ?? prefersWallet
  const quote = useQuery({ ...checkoutQuoteQuery(businessId, product, wantsWallet), enabled: mayPay })
  const ownQuote = quote.isSuccess && !quote.isPlaceholderData ? quote.data : undefined
  // What an open purchase has reserved is missing from the balance, but can pay for this one: only the quote knows.
  const share = wantsWallet ? ownQuote?.walletAmount : undefined
  const isWalletEmpty = !openPurchase && share === 0
  const usesWallet = wantsWallet && !isWalletEmpty
  const isBalanceWhole = balance.isFetchedAfterMount && balance.isSuccess && balance.data.balance >= (share ?? 0)
  return { wallet: isBalanceWhole ? balance.data : undefined, isWalletEmpty, usesWallet, quote, ownQuote }
}

interface CheckoutReviewProps {
  businessId: string
  product: CheckoutProduct
  flow: CheckoutFlow
}

/** The order and who pays what, before it is confirmed or while it is open. */
export function CheckoutReview({ businessId, product, flow }: CheckoutReviewProps) {
  const { t } = useTranslation('payment')
  const [isTopUpOpen, setIsTopUpOpen] = useState(false)
  const mayPay = useHasPermission(PERMISSIONS.ACCOUNTING_VIEW)
  const offer = useQuery(checkoutProductQuery(businessId, product))
  const { wallet, isWalletEmpty, usesWallet, quote, ownQuote } = useFreshSplit(businessId, product, flow, mayPay)

  const { openPurchase, isBusy } = flow
  const returnPath = getCheckoutReturnPath(product.productType)
  // What has failed is paid anew, like a first order: only the quote tells how that can be done.
  const needsQuote = !openPurchase || openPurchase.standing === 'unpaid'
  const isTooSmall = needsQuote && ownQuote !== undefined && isGatewayAmountTooSmall(ownQuote)
  const isOffSale = offer.data === null && quote.isError
  const wayOut = isTooSmall ? ownQuote.suggestedAction : 'NONE'

  function getWalletHint() {
    if (!openPurchase) return t(isWalletEmpty ? 'checkout.walletEmpty' : 'checkout.walletPreference')
    const isReserved = openPurchase.standing !== 'unpaid' && usesWallet && quote.data?.walletAmount
    return isReserved ? t('checkout.hold.reserved') : undefined
  }

  const mainAction = {
    PAY_WITHOUT_WALLET: { children: t('checkout.payWithoutWallet'), onClick: flow.payOnlineInFull },
    TOP_UP_WALLET: { children: t('checkout.topUpWallet'), onClick: () => setIsTopUpOpen(true) },
    NONE: {
      children: t('checkout.confirm'),
      onClick: () => flow.confirm(usesWallet, quote.data),
      disabled: needsQuote && (!ownQuote || quote.isFetching || isTooSmall),
    },
  }[wayOut]

  return (
    <Container className="pb-0">
      <PageContent className="gap-3">
        {openPurchase?.notice && <InlineNotice icon={<Info />} message={openPurchase.notice} />}
        <TrackingCodeRow code={openPurchase?.checkoutNumber} />
        {!mayPay && <Warning message={describeCheckoutErrorCode('forbidden')} />}
        {offer.isError && <Warning message={describeCheckoutErrorCode(classifyCheckoutError(offer.error))} />}
        <div className="grid grid-cols-1 items-start gap-3 lg:grid-cols-2 lg:gap-5">
          <div className="flex min-w-0 flex-col gap-3">
            <OrderCard name={isOffSale ? t('checkout.unavailable') : offer.data?.name} changePath={returnPath} />
            {mayPay && (
              <WalletChoice
                wallet={wallet}
                hint={getWalletHint()}
                checked={usesWallet}
                disabled={isBusy || isWalletEmpty || openPurchase !== null}
                onCheckedChange={flow.setPrefersWallet}
              />
            )}
          </div>
          {mayPay && (
            <div className="flex min-w-0 flex-col gap-3">
              <OrderSummary quote={quote} usesWallet={usesWallet} />
              {isTooSmall && <Warning message={t('checkout.gatewayMinimum')} />}
              <PaymentMethod />
            </div>
          )}
        </div>
      </PageContent>
      {mayPay && (
        <StickyActionBar>
          <Button asChild variant="outline" className="px-4">
            <Link to={returnPath}>{t('checkout.back')}</Link>
          </Button>
          <Button
            {...mainAction}
            loading={isBusy || (needsQuote && quote.isFetching)}
            className="min-w-0 flex-1 whitespace-normal px-2 leading-5"
          />
        </StickyActionBar>
      )}
      <WalletTopUpSheet open={isTopUpOpen} onOpenChange={setIsTopUpOpen} returnTo={buildCheckoutUrl(product)} />
    </Container>
  )
}
