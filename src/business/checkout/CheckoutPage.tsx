import { useIsMutating } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useSearchParams } from 'react-router'
import { ResultScreen } from '@/ui/screens/ResultScreen'
import { CheckoutReview } from './CheckoutReview'
import { CheckoutErrorScreen, CheckoutStatusScreen } from './CheckoutStatusScreen'
import { checkoutCreationKey } from './checkout.mutations'
import { type CheckoutProduct, getCheckoutReturnPath } from './checkout-product'
import type { Buyer } from './checkout-records'
import { DoubtedPurchase } from './DoubtedPurchase'
import { LeadToOutcome } from './LeadToOutcome'
import { useCheckoutFlow } from './use-checkout-flow'

/** The header's way back reads the address, and must lead where the page's own does. */
function useReturnToInAddress(returnPath: string): void {
  const [query, setQuery] = useSearchParams()
  useEffect(() => {
    if (query.get('returnTo') === returnPath) return
    setQuery({ ...Object.fromEntries(query), returnTo: returnPath }, { replace: true })
  }, [query, setQuery, returnPath])
}

interface CheckoutPageProps {
  buyer: Buyer
  product: CheckoutProduct
}

/** A purchase from an earlier visit may still be on its way. A press meanwhile would queue a second one behind it. */
export function CheckoutPage({ buyer, product }: CheckoutPageProps) {
  const { t } = useTranslation('payment')
  useReturnToInAddress(getCheckoutReturnPath(product.productType))
  const isCreating = useIsMutating({ mutationKey: checkoutCreationKey(buyer) }) > 0
  const [awaitsEarlier, setAwaitsEarlier] = useState(isCreating)
  if (awaitsEarlier && !isCreating) setAwaitsEarlier(false)
  if (awaitsEarlier) return <ResultScreen busy variant="pending" title={t('checkout.states.CreatingCheckout')} />
  return <CheckoutSteps buyer={buyer} product={product} />
}

function CheckoutSteps({ buyer, product }: CheckoutPageProps) {
  const returnPath = getCheckoutReturnPath(product.productType)
  const flow = useCheckoutFlow(buyer, product)
  const { stage } = flow
  switch (stage.step) {
    case 'failed':
      return <CheckoutErrorScreen code={stage.code} exitPath={stage.code === 'session' ? undefined : returnPath} />
    case 'stopped':
      return <CheckoutStatusScreen buyer={buyer} outcome={stage.record} exitPath={returnPath} />
    case 'ended':
      return <LeadToOutcome snapshot={stage.snapshot} />
  }
  if (flow.doubted) return <DoubtedPurchase businessId={buyer.businessId} purchase={flow.doubted} flow={flow} />
  return <CheckoutReview businessId={buyer.businessId} product={product} flow={flow} />
}
