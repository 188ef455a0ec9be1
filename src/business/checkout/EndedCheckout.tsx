import { Navigate } from 'react-router'
import { z } from '@/shared/zod'
import { PAYMENT_RESULT_PATH } from '../gateway/payment-return-destination'
import { CheckoutStatusScreen } from './CheckoutStatusScreen'
import { snapshotSchema } from './checkout-answers'
import { getCheckoutReturnPath } from './checkout-product'
import { type Buyer, subjectSchema } from './checkout-records'

const endedCheckoutSchema = subjectSchema.extend({ snapshot: snapshotSchema })

/** A purchase that is over, with the service's last word on it. */
export type EndedCheckout = z.infer<typeof endedCheckoutSchema>

/**
 * Gives an outcome an address of its own. It stays with that step of the tab's history: a reload shows it again, and
 * no form on which one press would buy a second time.
 */
export function LeadToOutcome({ userId, businessId, product, snapshot }: EndedCheckout) {
  const { checkoutId, checkoutNumber } = snapshot
  const query = new URLSearchParams({ checkoutId, checkoutNumber: String(checkoutNumber) })
  const ended: EndedCheckout = { userId, businessId, product, snapshot }
  return <Navigate replace to={`${PAYMENT_RESULT_PATH}?${query}`} state={{ ended }} />
}

/** Null for a step of the history that holds none, or somebody else's. */
export function readEndedCheckout(historyState: unknown, { userId, businessId }: Buyer): EndedCheckout | null {
  const ended = z.object({ ended: endedCheckoutSchema }).safeParse(historyState).data?.ended
  return ended?.userId === userId && ended.businessId === businessId ? ended : null
}

export function EndedCheckoutScreen({ ended }: { ended: EndedCheckout }) {
  const exitPath = getCheckoutReturnPath(ended.product.productType)
  return <CheckoutStatusScreen buyer={ended} outcome={ended.snapshot} exitPath={exitPath} />
}
