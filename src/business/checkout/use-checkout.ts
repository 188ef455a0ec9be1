/*
 * Shows the stored purchase through a query and carries a new order from the press to the payment
 * page. The query cache mirrors the record: after an order, a failure or a return to the page,
 * showRecord copies the record into it, and a refetch asks the service where that is needed. An
 * order gets the purchase and the split that the page displays, so that placeOrder can refuse if
 * either has changed.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useStay, useWrite } from '@/session/writes/use-write'
import { toast } from '@/ui/toasts/toast'
import { isPaidAboveApp } from '../gateway/payment-redirect'
import { dropPaymentReturnDestinationOfOtherBusiness } from '../gateway/payment-return-destination'
import { usePageRestored } from '../gateway/use-page-restored'
import { purchaseQuery, useCreateCheckoutMutation } from './checkout.mutations'
import { checkoutQuoteQuery } from './checkout.query'
import { type CheckoutQuote, isGatewayAmountTooSmall } from './checkout-answers'
import { checkoutErrorMessage, classifyCheckoutError, describeCheckoutErrorCode, NEWS } from './checkout-errors'
import { logCheckoutStep } from './checkout-log'
import type { CheckoutProduct } from './checkout-product'
import { openGateway } from './purchase'
import { type Buyer, forgetPurchase, type Purchase, readPurchase } from './purchase-record'
import { getPurchaseStage } from './purchase-rules'

/** The last purchase as it stands, and what takes the one on the page further. */
export function useCheckout(buyer: Buyer, product: CheckoutProduct, returnPath: string) {
  const { businessId } = buyer
  const { productId } = product
  const cache = useQueryClient()
  const navigate = useNavigate()
  const { search } = useLocation()
  const beginStay = useStay()
  const { data: purchase, isFetching, error, refetch } = useQuery(purchaseQuery(buyer))
  const order = useCreateCheckoutMutation(buyer)
  const ordering = useWrite(order)
  const [prefersWallet, setPrefersWallet] = useState(true)
  // Covers the stretches in which no order is pending but the page must stay locked: fetching the
  // quote for paying online, and opening the gateway.
  const [isUnderWay, setIsUnderWay] = useState(false)

  useEffect(() => {
    dropPaymentReturnDestinationOfOtherBusiness(businessId)
    logCheckoutStep('view_opened', { productId })
  }, [businessId, productId])

  // Copies from storage without a request, so the page turns at once to what placeOrder or
  // openGateway has noted.
  function showRecord(): void {
    setIsUnderWay(false)
    cache.setQueryData(purchaseQuery(buyer).queryKey, readPurchase(buyer))
  }
  function showAndAsk(): void {
    showRecord()
    void refetch()
  }
  // After leaving for the gateway on the web, isUnderWay is still true. A page that comes back as
  // it was would stay locked without this.
  usePageRestored(showAndAsk)

  async function follow(ordered: Purchase): Promise<void> {
    // Without a snapshot all three are undefined, and only the record is shown. For DONE, a
    // gatewayAmount of 500 marks a payment made earlier and clears the state; with 0 the wallet
    // paid it all, and the state gets the checkoutId.
    const { nextAction, checkoutId, gatewayAmount } = ordered.snapshot ?? {}
    // Paid at a gateway before this press could open one.
    const isEarlier = nextAction === 'DONE' && gatewayAmount
    // With its id here, the outcome is told as that of her own press, also after a reload or a step back.
    await navigate({ search }, { replace: true, state: isEarlier ? null : { checkoutId }, flushSync: true })
    // The history entry has been replaced by now, so a step back from the gateway finds the
    // checkoutId in it.
    if (nextAction === 'OPEN_GATEWAY') {
      setIsUnderWay(true)
      const isOpening = await openGateway(ordered, returnPath)
      if (isOpening) logCheckoutStep('gateway_redirect_initiated', { productId, checkoutId })
      else toast.error(describeCheckoutErrorCode('redirect'), NEWS)
      // Elsewhere it takes the page's place.
      if (isOpening && !isPaidAboveApp()) return
    }
    // Reached when there was no gateway to open, when it failed to open, and when the payment page
    // lies above the app. In the last case the page turns to the 'atGateway' record.
    showRecord()
  }

  function confirm(useWallet: boolean, split: CheckoutQuote): void {
    toast.dismiss(NEWS.id)
    logCheckoutStep('submission_started', { productId })
    const hasStayed = beginStay()
    void ordering.send(
      { product, useWallet, seen: { purchase, split } },
      {
        // Gives a message only if the buyer has left the page and the purchase is done; otherwise
        // follow shows the outcome on the page itself.
        success: (ordered) => {
          if (hasStayed() || ordered.snapshot?.nextAction !== 'DONE') return undefined
          // Told by this toast, it doesn't stand before the next order.
          forgetPurchase(ordered)
          return ordered.snapshot.statusMessage
        },
        failure: checkoutErrorMessage,
        onDone: (ordered) => void follow(ordered),
        onFailed: (failure) => {
          // Comes before the check below because a failed order may have left a 'sent' record,
          // which the page must show instead of offering the order again.
          showAndAsk()
          // Where the page has turned to what the record says, that tells more.
          if (getPurchaseStage(readPurchase(buyer)) !== 'order') return
          const isNews = classifyCheckoutError(failure) === 'changed'
          toast[isNews ? 'warning' : 'error'](checkoutErrorMessage(failure), NEWS)
        },
      },
    )
  }

  // Orders with the quote it has just fetched, not with the split on the page, which may count on
  // the wallet. If too little is left for the gateway, it only switches the choice and sends
  // nothing.
  async function payOnlineInFull(): Promise<void> {
    const hasStayed = beginStay()
    setIsUnderWay(true)
    try {
      const split = await cache.fetchQuery(checkoutQuoteQuery(businessId, product, false))
      if (!hasStayed()) return
      setPrefersWallet(false)
      if (!isGatewayAmountTooSmall(split)) confirm(false, split)
    } catch (failure) {
      if (hasStayed()) toast.error(checkoutErrorMessage(failure), NEWS)
    }
    // confirm starts the order without waiting for it, so this runs while the order is on its way;
    // from here isBusy rests on ordering.isPending.
    setIsUnderWay(false)
  }

  // The session counts as over if either the query for the record or the order has failed for that
  // reason.
  return {
    purchase,
    stage: getPurchaseStage(purchase),
    isAsking: isFetching,
    ask: () => void refetch(),
    isSessionOver: [error, order.error].some((failure) => failure && classifyCheckoutError(failure) === 'session'),
    prefersWallet,
    setPrefersWallet,
    isBusy: ordering.isPending || isUnderWay,
    confirm,
    payOnlineInFull: () => void payOnlineInFull(),
  }
}

export type Checkout = ReturnType<typeof useCheckout>
