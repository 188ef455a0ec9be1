import { type QueryClient, queryOptions, useMutation } from '@tanstack/react-query'
import { TRIED_ONCE } from '@/session/query-client'
import { checkoutQueryKeys, queryInvalidationSets, smsQueryKeys } from '@/session/query-keys'
import { type CheckoutOrder, placeOrder, settlePurchase } from './purchase'
import { type Buyer, type Purchase, readPurchase } from './purchase-record'
import { getWaitMs } from './purchase-rules'

export async function invalidateAfterCheckoutFulfilled(cache: QueryClient, businessId: string): Promise<void> {
  const keys = queryInvalidationSets.checkout.afterFulfillment(businessId)
  // Until the new balance is read, the old one would ask her to buy again.
  cache.removeQueries({ queryKey: smsQueryKeys.balance(businessId), type: 'inactive' })
  await Promise.all(keys.map((queryKey) => cache.invalidateQueries({ queryKey })))
}

/** The library takes no interval of 0. */
const OVERDUE_MS = 5000

/** The last purchase as it stands: on opening, when she comes back to the page, and when the service has said so. */
export const purchaseQuery = (buyer: Buyer) =>
  queryOptions<Purchase | null>({
    queryKey: checkoutQueryKeys.purchase(buyer.userId, buyer.businessId),
    queryFn: async ({ client }) => {
      const purchase = await settlePurchase(buyer)
      if (purchase?.snapshot?.nextAction === 'DONE') void invalidateAfterCheckoutFulfilled(client, buyer.businessId)
      return purchase
    },
    initialData: () => readPurchase(buyer),
    staleTime: 0,
    gcTime: 0,
    refetchOnWindowFocus: true,
    refetchInterval: ({ state }) => {
      const wait = state.data ? getWaitMs(state.data) : null
      return wait === null ? false : wait || OVERDUE_MS
    },
    // Asking may buy, so the question is never kept for later.
    ...TRIED_ONCE,
  })

export function useCreateCheckoutMutation(buyer: Buyer) {
  const { userId, businessId } = buyer
  return useMutation({
    mutationKey: ['checkout-create', userId, businessId],
    scope: { id: `checkout-create:${userId}:${businessId}` },
    mutationFn: (order: CheckoutOrder) => placeOrder(buyer, order),
    ...TRIED_ONCE,
    meta: { connectionToast: false },
    onSettled: (purchase, _, __, ___, { client }) => {
      if (purchase?.snapshot?.nextAction === 'OPEN_GATEWAY') return
      void invalidateAfterCheckoutFulfilled(client, businessId)
      void client.invalidateQueries({ queryKey: checkoutQueryKeys.quotes })
    },
  })
}
