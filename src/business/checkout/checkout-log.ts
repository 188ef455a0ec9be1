/*
 * Writes checkout steps to the app's log at info level, each with the product's id and, once
 * known, the checkout's.
 */
import { appLogger } from '@/shared/reporting'

type CheckoutStep =
  | 'view_opened'
  | 'submission_started'
  | 'creation_started'
  | 'creation_completed'
  | 'creation_failed'
  | 'gateway_redirect_initiated'

export function logCheckoutStep(action: CheckoutStep, about: { productId: string; checkoutId?: string }): void {
  appLogger.info('checkout', { module: 'HybridCheckout', action, data: { flowVersion: 1, ...about } })
}
