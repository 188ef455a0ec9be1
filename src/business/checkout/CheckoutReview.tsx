/*
 * Shows the order, the split between wallet and gateway, and the button that confirms it. The
 * wallet preference goes into the quote, and the quote's answer decides whether the wallet is
 * really used, what the hint says and which main action is offered. A purchase already begun for
 * the same product overrides the preference with its own split. Balance, quote and offer load
 * separately, so each part has to cope with the others still missing.
 */
import { useQuery } from '@tanstack/react-query'
import { Info, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useLocation } from 'react-router'
import { useWalletBalanceQuery } from '@/session/salon/wallet-balance.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { PageContent } from '@/ui/screens/PageContent'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { readReturnState } from '../gateway/payment-return'
import { WalletTopUpSheet } from '../wallet/WalletTopUpSheet'
import { OrderCard, OrderSummary, PaymentMethod, WalletChoice } from './CheckoutSections'
import { TrackingCodeRow } from './CheckoutStatusScreen'
import { checkoutProductQuery, checkoutQuoteQuery } from './checkout.query'
import { type CheckoutSnapshot, isGatewayAmountTooSmall } from './checkout-answers'
import { classifyCheckoutError, describeCheckoutErrorCode } from './checkout-errors'
import { buildCheckoutUrl, type CheckoutProduct, isSameProduct } from './checkout-product'
import type { Checkout } from './use-checkout'

function Warning({ message }: { message: string }) {
  return <InlineNotice variant="warning" icon={<TriangleAlert />} message={message} />
}

/** What became of it so far: the gateway's word if she comes from there, else the service's. */
function BegunPurchase({ snapshot }: { snapshot: CheckoutSnapshot }) {
  const { t } = useTranslation('payment')
  const { failure } = readReturnState(useLocation().state)
  // Without a gateway failure, and with a next action other than `FAILED`, only the tracking code
  // is shown.
  return (
    <>
      {failure ? (
        <Warning message={t(`return.failure.${failure}`)} />
      ) : (
        snapshot.nextAction === 'FAILED' && <InlineNotice icon={<Info />} message={snapshot.statusMessage} />
      )}
      <TrackingCodeRow code={snapshot.checkoutNumber} />
    </>
  )
}

/** The wallet and the split, both as the service has told them since the page opened. */
function useFreshSplit(businessId: string, product: CheckoutProduct, wantsWallet: boolean, mayPay: boolean) {
  const balance = useWalletBalanceQuery({ businessId, readsAfresh: true })
  // The wallet wish is part of what is asked, so changing it asks for another quote.
  const quote = useQuery({ ...checkoutQuoteQuery(businessId, product, wantsWallet), enabled: mayPay })
  // Placeholder data also counts as success in React Query, though it was not fetched for this
  // query. Taking it for the real quote would let her confirm a split made for another choice.
  const ownQuote = quote.isSuccess && !quote.isPlaceholderData ? quote.data : undefined
  // What an open purchase has reserved is missing from the balance, but can pay for this one: only the quote knows.
  const share = wantsWallet ? ownQuote?.walletAmount : undefined
  // A balance of 100 with a wallet share of 150 is held back, as the figure would contradict the
  // split; with 200 it is shown. Without a share the comparison is with 0. `isFetchedAfterMount`
  // keeps out a cached balance from before.
  const isBalanceWhole = balance.isFetchedAfterMount && balance.isSuccess && balance.data.balance >= (share ?? 0)
  // Empty means that the quote answered with a share of exactly 0. While it loads, or when the
  // wallet is not wanted, the share is undefined and the wallet does not count as empty.
  return { wallet: isBalanceWhole ? balance.data : undefined, isWalletEmpty: share === 0, quote, ownQuote }
}

interface CheckoutReviewProps {
  product: CheckoutProduct
  returnPath: string
  checkout: Checkout
}

/** The order and who pays what, before it is confirmed or while it is open. */
export function CheckoutReview({ product, returnPath, checkout }: CheckoutReviewProps) {
  const { t } = useTranslation('payment')
  const businessId = useBusinessId()
  const [isTopUpOpen, setIsTopUpOpen] = useState(false)
  // Without this permission no quote is requested, and the wallet choice, the summary and the
  // action bar are left out; the order card stays, with a warning above it.
  const mayPay = useHasPermission(PERMISSIONS.ACCOUNTING_VIEW)
  const offer = useQuery(checkoutProductQuery(businessId, product))
  const { purchase, isBusy, prefersWallet } = checkout
  // The service holds it already, with its split.
  const begun = purchase && isSameProduct(purchase.product, product) ? purchase : null
  // The quote is asked with the wish, not with `usesWallet`. Otherwise an empty wallet would
  // switch the question to one without a wallet, the share of 0 would vanish, and the choice would
  // flip back. `??` also respects a begun purchase whose `useWallet` is false.
  const wantsWallet = begun?.useWallet ?? prefersWallet
  const { wallet, isWalletEmpty, quote, ownQuote } = useFreshSplit(businessId, product, wantsWallet, mayPay)
  // With the wallet preferred and a share of 0 this is false, so the box appears unticked although
  // the preference is kept.
  const usesWallet = begun?.useWallet ?? (prefersWallet && !isWalletEmpty)

  const isTooSmall = ownQuote !== undefined && isGatewayAmountTooSmall(ownQuote)
  // Takes both signs: the offer was read and is null, and the quote failed. A quote that fails
  // alone does not mark the product as unavailable.
  const isOffSale = offer.data === null && quote.isError
  // The service's suggestion counts only when the gateway amount is too small; otherwise the
  // normal confirmation stays.
  const wayOut = isTooSmall ? ownQuote.suggestedAction : 'NONE'

  // An empty wallet is explained first, even for a begun purchase. The note about a reserved
  // amount needs a begun purchase that uses the wallet and still has the gateway ahead.
  function getWalletHint() {
    if (isWalletEmpty) return t('checkout.walletEmpty')
    if (!begun) return t('checkout.walletPreference')
    return begun.snapshot?.nextAction === 'OPEN_GATEWAY' && usesWallet ? t('checkout.hold.reserved') : undefined
  }

  // Each value `suggestedAction` can take needs an entry here. If the amount is too small and the
  // suggestion is `NONE`, the confirm button stays disabled beneath the warning.
  const mainAction = {
    PAY_WITHOUT_WALLET: { children: t('checkout.payWithoutWallet'), onClick: checkout.payOnlineInFull },
    TOP_UP_WALLET: { children: t('checkout.topUpWallet'), onClick: () => setIsTopUpOpen(true) },
    NONE: {
      children: t('checkout.confirm'),
      // Hands over the very quote on screen, so what she confirms is the split she saw. A refetch
      // disables the button until the new figures are in.
      onClick: () => ownQuote && checkout.confirm(usesWallet, ownQuote),
      disabled: !ownQuote || quote.isFetching || isTooSmall,
    },
  }[wayOut]

  // The wallet box is locked once a purchase has begun, because its split is already held. The
  // top-up sheet gets this checkout's own address, with product and return path, as the place to
  // return to.
  return (
    <Container className="pb-0">
      <PageContent className="gap-3">
        {begun?.snapshot && <BegunPurchase snapshot={begun.snapshot} />}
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
                disabled={isBusy || isWalletEmpty || begun !== null}
                onCheckedChange={checkout.setPrefersWallet}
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
            loading={isBusy || quote.isFetching}
            className="min-w-0 flex-1 whitespace-normal px-2 leading-5"
          />
        </StickyActionBar>
      )}
      <WalletTopUpSheet
        open={isTopUpOpen}
        onOpenChange={setIsTopUpOpen}
        returnTo={buildCheckoutUrl(product, returnPath)}
      />
    </Container>
  )
}
