import { Navigate } from 'react-router'
import { PAYMENT_RESULT_PATH } from '../gateway/payment-return-destination'
import type { CheckoutSnapshot } from './checkout-answers'

/** Gives an outcome an address of its own: a reload shows it again, and no form on which one press would buy a second time. */
export function LeadToOutcome({ snapshot }: { snapshot: CheckoutSnapshot }) {
  const { checkoutId, checkoutNumber } = snapshot
  const query = new URLSearchParams({ checkoutId, checkoutNumber: String(checkoutNumber) })
  return <Navigate replace to={`${PAYMENT_RESULT_PATH}?${query}`} />
}
