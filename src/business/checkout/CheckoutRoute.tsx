import { useEffect } from 'react'
import { useSearchParams } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { CheckoutPage } from './CheckoutPage'
import { CheckoutErrorScreen } from './CheckoutStatusScreen'
import { parseCheckoutProduct, readReturnPath } from './checkout-product'

/** Opens the checkout anew for each buyer and product. */
export function CheckoutRoute() {
  const userId = useAuth().user?.id
  const businessId = useBusinessId()
  const [query, setQuery] = useSearchParams()
  const product = parseCheckoutProduct(query)
  const returnPath = product && readReturnPath(query, product)
  useEffect(() => {
    // The header's way back reads the address, and must lead where the page's own does.
    if (!returnPath || query.get('returnTo') === returnPath) return
    setQuery({ ...Object.fromEntries(query), returnTo: returnPath }, { replace: true })
  }, [query, setQuery, returnPath])

  if (!userId) return <CheckoutErrorScreen code="session" />
  if (!product || !returnPath) return <CheckoutErrorScreen code="invalid" />
  const key = [userId, product.productType, product.productId].join(':')
  return <CheckoutPage key={key} buyer={{ userId, businessId }} product={product} returnPath={returnPath} />
}
