import { useEffect } from 'react'
import { useSearchParams } from 'react-router'
import { CheckoutReview } from './CheckoutReview'
import { CheckoutErrorScreen, CheckoutStatusScreen } from './CheckoutStatusScreen'
import { type CheckoutProduct, getCheckoutReturnPath } from './checkout-product'
import type { Buyer } from './checkout-records'
import { useCheckoutFlow } from './use-checkout-flow'

/** The header's way back reads the address, and must lead where the page's own does. */
function useReturnToInAddress(returnPath: string): void {
  const [query, setQuery] = useSearchParams()
  useEffect(() => {
    if (query.get('returnTo') === returnPath) return
    setQuery({ ...Object.fromEntries(query), returnTo: returnPath }, { replace: true })
  }, [query, setQuery, returnPath])
}

export function CheckoutPage({ buyer, product }: { buyer: Buyer; product: CheckoutProduct }) {
  const returnPath = getCheckoutReturnPath(product.productType)
  useReturnToInAddress(returnPath)
  const flow = useCheckoutFlow(buyer, product)
  const { stage } = flow
  switch (stage.step) {
    case 'failed':
      return <CheckoutErrorScreen code={stage.code} exitPath={stage.code === 'session' ? undefined : returnPath} />
    case 'stopped':
      return <CheckoutStatusScreen buyer={buyer} outcome={stage.record} exitPath={returnPath} />
    case 'ended':
      return <CheckoutStatusScreen buyer={buyer} outcome={stage.snapshot} exitPath={returnPath} />
    default:
      return <CheckoutReview businessId={buyer.businessId} product={product} flow={flow} />
  }
}
