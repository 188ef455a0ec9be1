import { type QueryClient, useMutation } from '@tanstack/react-query'
import { NOW_OR_NEVER } from '@/session/query-client'
import { checkoutQueryKeys, queryInvalidationSets } from '@/session/query-keys'
import { invalidateWalletQueries } from '@/session/shared-queries'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { openPaymentUrl } from '../gateway/payment-redirect'
import { savePaymentReturnDestination } from '../gateway/payment-return-destination'
import type { CheckoutSnapshot } from './checkout-answers'
import { type CheckoutOrder, createCheckoutOnce } from './checkout-creation'
import { buildCheckoutUrl, type CheckoutProduct, getCheckoutReturnPath } from './checkout-product'
import { type Buyer, noteStanding } from './checkout-records'

export async function invalidateAfterCheckoutFulfilled(cache: QueryClient, businessId: string): Promise<void> {
  const keys = queryInvalidationSets.checkout.afterFulfillment(businessId)
  await Promise.all(keys.map((queryKey) => cache.invalidateQueries({ queryKey })))
}

/** Without an answer that can be understood, the money may have moved all the same. */
export function readAfterFailedCheckout(cache: QueryClient, businessId: string, error: unknown): void {
  const staleKeys = [...queryInvalidationSets.checkout.afterFulfillment(businessId), checkoutQueryKeys.quotes]
  if (error instanceof CheckoutFlowError) applyWrite(cache, { staleKeys })
  else readAfterFailure(cache, error, staleKeys)
}

export const checkoutCreationKey = ({ userId, businessId }: Buyer) => ['checkout-create', userId, businessId]

export function useCreateCheckoutMutation({ userId, businessId }: Buyer) {
  return useMutation({
    mutationKey: checkoutCreationKey({ userId, businessId }),
    scope: { id: `checkout-create:${userId}:${businessId}` },
    mutationFn: (order: Omit<CheckoutOrder, keyof Buyer>) => createCheckoutOnce({ userId, businessId, ...order }),
    // Nothing is bought later by itself, and nothing a second time.
    ...NOW_OR_NEVER,
    meta: { connectionToast: false },
    onSuccess: ({ nextAction }, _, __, { client }) => {
      // Not awaited: until the outcome shows, a reload would lead to the order again.
      if (nextAction === 'DONE') void invalidateAfterCheckoutFulfilled(client, businessId)
      // The wallet's share has been reserved, or freed.
      else if (nextAction !== 'OPEN_GATEWAY') void invalidateWalletQueries(client, businessId)
    },
    onError: (error, _, __, { client }) => readAfterFailedCheckout(client, businessId, error),
  })
}

/** Notes the way back and opens the gateway; promises whether it is opening. */
export async function openCheckoutGateway(buyer: Buyer, product: CheckoutProduct, snapshot: CheckoutSnapshot) {
  const { businessId } = buyer
  const { productType } = product
  const { checkoutId, paymentUrl } = snapshot
  const destination = getCheckoutReturnPath(productType)
  savePaymentReturnDestination({ businessId, destination, summaryPath: buildCheckoutUrl(product), productType })
  // Before it opens: in the phone shell the app may be gone by the time it has.
  noteStanding(buyer, checkoutId, 'atGateway')
  const isOpening = await openPaymentUrl(paymentUrl)
  if (!isOpening) noteStanding(buyer, checkoutId, 'payable')
  return isOpening
}
