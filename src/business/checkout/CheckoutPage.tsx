import '@/texts/payment'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useSearchParams } from 'react-router'
import { useChangesUnderWay } from '@/session/writes/under-way'
import { ResultScreen } from '@/ui/screens/ResultScreen'
import { toast } from '@/ui/toasts/toast'
import { CheckoutReview } from './CheckoutReview'
import { CheckoutErrorScreen, CheckoutStatusScreen } from './CheckoutStatusScreen'
import { checkoutCreationKey } from './checkout.mutations'
import type { CheckoutOrder } from './checkout-creation'
import { NEWS } from './checkout-errors'
import { type CheckoutProduct, getCheckoutReturnPath } from './checkout-product'
import { type Buyer, readUnseenEnd } from './checkout-records'
import { DoubtedPurchase, UnclearPurchase } from './DoubtedPurchase'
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

/** Whoever has bought without seeing it comes to that first. */
export function CheckoutPage({ buyer, product }: CheckoutPageProps) {
  const { t } = useTranslation('payment')
  const [unseenEnd] = useState(() => readUnseenEnd(buyer))
  const isOfOther = unseenEnd !== null && unseenEnd.productId !== product.productId
  useEffect(() => {
    if (isOfOther) toast.info(t('checkout.earlierFirst'), NEWS)
  }, [isOfOther, t])
  return unseenEnd ? <LeadToOutcome snapshot={unseenEnd} /> : <Checkout buyer={buyer} product={product} />
}

/** A purchase from an earlier visit may still be on its way. A press meanwhile would queue a second one behind it. */
function Checkout({ buyer, product }: CheckoutPageProps) {
  const { t } = useTranslation('payment')
  useReturnToInAddress(getCheckoutReturnPath(product.productType))
  const underWay = useChangesUnderWay<CheckoutOrder>(checkoutCreationKey(buyer))
  const [earlier, setEarlier] = useState(underWay[0])
  if (earlier && underWay.length === 0) setEarlier(undefined)
  if (earlier) {
    const title = t(`checkout.states.${earlier.asksOnly ? 'VerifyingPayment' : 'CreatingCheckout'}`)
    return <ResultScreen busy variant="pending" title={title} />
  }
  return <CheckoutSteps buyer={buyer} product={product} />
}

function CheckoutSteps({ buyer, product }: CheckoutPageProps) {
  const returnPath = getCheckoutReturnPath(product.productType)
  const flow = useCheckoutFlow(buyer, product)
  const { stage } = flow
  switch (stage.step) {
    case 'sessionOver':
      return <CheckoutErrorScreen code="session" />
    case 'unclear':
      return <UnclearPurchase buyer={buyer} end={stage.end} />
    case 'stopped':
      return <CheckoutStatusScreen buyer={buyer} product={product} outcome={stage.record} exitPath={returnPath} />
    case 'ended':
      return <LeadToOutcome snapshot={stage.snapshot} />
  }
  if (flow.doubted) return <DoubtedPurchase businessId={buyer.businessId} purchase={flow.doubted} flow={flow} />
  return <CheckoutReview businessId={buyer.businessId} product={product} flow={flow} />
}
