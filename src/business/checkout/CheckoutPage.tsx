/*
 * Picks the checkout screen from the state that `useCheckout` reports. A session that is over goes
 * before everything else, then the way back after a told outcome, then the order, and last the
 * screen for the purchase's stage.
 */
import '@/texts/payment'
import { Navigate, useLocation } from 'react-router'
import { CheckoutReview } from './CheckoutReview'
import { CheckoutErrorScreen } from './CheckoutStatusScreen'
import type { CheckoutProduct } from './checkout-product'
import { DoubtfulPurchase, EndedPurchase, OpenPurchase } from './PurchaseStages'
import type { Buyer } from './purchase-record'
import { useCheckout } from './use-checkout'

interface CheckoutPageProps {
  buyer: Buyer
  product: CheckoutProduct
  returnPath: string
}

/**
 * `asking` and `waiting` share a component, so React keeps it mounted when one turns into the
 * other.
 */
const STAGES = { asking: OpenPurchase, waiting: OpenPurchase, ended: EndedPurchase, doubt: DoubtfulPurchase }

/** The order, unless an earlier purchase has to be settled or seen first. */
export function CheckoutPage({ buyer, product, returnPath }: CheckoutPageProps) {
  const checkout = useCheckout(buyer, product, returnPath)
  const { purchase, stage } = checkout
  const { state } = useLocation()
  if (checkout.isSessionOver) return <CheckoutErrorScreen code="session" />
  // `replace` keeps this entry out of the history, so going back does not land on it again.
  if (stage === 'order' && state?.hasToldOutcome) return <Navigate replace to={returnPath} />
  // Also assures the stages below of a purchase that is not null.
  if (!purchase || stage === 'order') return <CheckoutReview {...{ product, returnPath, checkout }} />
  const Stage = STAGES[stage]
  return <Stage purchase={purchase} returnPath={returnPath} checkout={checkout} />
}
