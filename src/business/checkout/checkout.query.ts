import { queryOptions } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { checkoutApi, smsApi } from '@/session/operations'
import { keepPagedData } from '@/session/query-helpers'
import { checkoutQueryKeys } from '@/session/query-keys'
import type { CheckoutOrder } from '@/shared/lib/api/openapi/records/billing'
import { type CheckoutQuote, readCheckoutQuote } from './checkout-answers'
import type { CheckoutProduct } from './checkout-product'

export async function fetchCheckoutQuote(businessId: string, order: CheckoutOrder, signal?: AbortSignal) {
  return readCheckoutQuote(await checkoutApi.quoteCheckout({ businessId, ...order }, quietly(signal)))
}

export const checkoutQuoteQuery = (businessId: string, product: CheckoutProduct, useWallet: boolean) =>
  queryOptions<CheckoutQuote>({
    queryKey: checkoutQueryKeys.quote(businessId, product.productType, product.productId, useWallet),
    queryFn: ({ signal }) => fetchCheckoutQuote(businessId, { ...product, useWallet }, signal),
    // A split holds only while it is on the screen: the next purchase finds another wallet.
    staleTime: 0,
    gcTime: 0,
    // Another tab may have bought meanwhile.
    refetchOnWindowFocus: true,
    // A purchase may follow upon the answer, so the question never waits for the connection.
    networkMode: 'always',
    retry: false,
    placeholderData: keepPagedData(businessId, product.productType, product.productId),
  })

/** Null for a product that is not on sale. */
export const checkoutProductQuery = (businessId: string, product: CheckoutProduct) =>
  queryOptions({
    queryKey: checkoutQueryKeys.product(businessId, product),
    queryFn: async ({ signal }) => {
      const { data } = await smsApi.listSmsPackages({ businessId }, quietly(signal))
      const found = data?.find(({ id, isActive }) => id === product.productId && isActive)
      return found ? { name: found.name, catalogAmount: found.price } : null
    },
    retry: false,
  })
