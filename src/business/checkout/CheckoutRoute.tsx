import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useSearchParams } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { checkoutQueryKeys } from '@/session/query-keys'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePageRestored } from '../gateway/use-page-restored'
import { CheckoutPage } from './CheckoutPage'
import { CheckoutErrorScreen } from './CheckoutStatusScreen'
import { parseCheckoutProduct } from './checkout-product'

/** Opens the checkout anew for each buyer and product, and when Back brings it back: it may have been paid meanwhile. */
export function CheckoutRoute() {
  const cache = useQueryClient()
  const userId = useAuth().user?.id
  const businessId = useBusinessId()
  const [query] = useSearchParams()
  const product = parseCheckoutProduct(query)
  const [restores, setRestores] = useState(0)
  usePageRestored(() => {
    cache.removeQueries({ queryKey: checkoutQueryKeys.quotes })
    setRestores(restores + 1)
  })

  if (!userId) return <CheckoutErrorScreen code="session" />
  if (!product) return <CheckoutErrorScreen code="invalid" />
  const key = [userId, product.productType, product.productId, restores].join(':')
  return <CheckoutPage key={key} buyer={{ userId, businessId }} product={product} />
}
