import { FIRST_CHECKOUT_NUMBER } from '../checkout/checkout-answers'
import { buildCheckoutUrl, DEFAULT_CHECKOUT_RETURN_PATH } from '../checkout/checkout-product'
import {
  type Buyer,
  type CheckoutEnd,
  type CheckoutIntent,
  hasLaterTrip,
  isInDoubt,
  mayBePaid,
  readCheckoutEnd,
  readCheckoutIntent,
  readUnclearEnd,
  type UnclearEnd,
} from '../checkout/checkout-records'
import { isPaymentOfOtherBusiness, resolvePaymentReturnDestination } from '../gateway/payment-return-destination'

/** What the gateway says in the address. Anybody can write that, so it proves nothing. */
export interface PaymentReturn {
  status: string | null
  ref: string | null
  checkoutId: string | null
}

const REASONS = [
  'invalid_bridge',
  'already_completed',
  'session_expired',
  'payment_busy',
  'rate_limited',
  'gateway_status_missing',
  'payment_failed',
  'invalid_authority',
] as const

export type PaymentReturnReason = (typeof REASONS)[number]

export const toPaymentReturnReason = (ref: string | null): PaymentReturnReason =>
  REASONS.find((reason) => reason === ref) ?? 'payment_failed'

export function parseCheckoutNumber(text: string | null): number | null {
  const number = Number(text)
  return Number.isFinite(number) && number >= FIRST_CHECKOUT_NUMBER ? number : null
}

/** One step back from the result, the gateway calls any payment failed: the service knows better. */
const isSettledAlready = ({ status, ref }: PaymentReturn) => status === 'failed' && ref === 'already_completed'

const hasRunOutOfTime = ({ status, ref }: PaymentReturn) => status === 'failed' && ref === 'session_expired'

export function decidePaymentReturn(returned: PaymentReturn, storedCheckoutId: string | undefined) {
  const { status, checkoutId } = returned
  if (!checkoutId) return 'topup'
  if (hasRunOutOfTime(returned) || checkoutId !== storedCheckoutId) return 'ignore'
  if (isSettledAlready(returned)) return 'success'
  return status === 'failed' || status === 'success' ? status : 'ignore'
}

type Arrival =
  | { view: 'topUp' | 'otherBusiness' | 'unreadable' }
  | { view: 'outcome'; end: CheckoutEnd }
  | { view: 'unclear'; end: UnclearEnd }
  | { view: 'verification'; intent: CheckoutIntent }
  | { view: 'failed' | 'expired' | 'elsewhere'; path: string }

/** The phone's back leads to the gateway of an earlier attempt, which tells once more how that one went. */
function isToldOnceMore(): boolean {
  const [load] = performance.getEntriesByType('navigation')
  return load !== undefined && 'type' in load && load.type === 'back_forward'
}

/** What the result page makes of a return, given what this browser remembers. It changes no record. */
export function readArrival(buyer: Buyer, returned: PaymentReturn, isOldNews = isToldOnceMore()): Arrival {
  if (!returned.checkoutId) return { view: 'topUp' }
  if (isPaymentOfOtherBusiness(buyer.businessId)) return { view: 'otherBusiness' }
  const end = readCheckoutEnd(buyer)
  if (end?.snapshot.checkoutId === returned.checkoutId) return { view: 'outcome', end }
  const unclearEnd = readUnclearEnd(buyer)
  if (unclearEnd) return { view: 'unclear', end: unclearEnd }
  let intent: CheckoutIntent | null
  try {
    intent = readCheckoutIntent(buyer)
  } catch {
    return { view: 'unreadable' }
  }
  const decision = decidePaymentReturn(returned, intent?.checkoutId)
  if (intent && decision === 'success') return { view: 'verification', intent }
  const own = intent?.checkoutId === returned.checkoutId ? intent : null
  const path = own
    ? buildCheckoutUrl(own.product)
    : resolvePaymentReturnDestination(buyer.businessId, DEFAULT_CHECKOUT_RETURN_PATH)
  // Whoever may have paid, before or since, is not told to try again.
  const isOutdone =
    own && (hasLaterTrip(own) || (isOldNews ? isInDoubt(own) : hasRunOutOfTime(returned) && mayBePaid(own)))
  if (isOutdone) return { view: 'elsewhere', path }
  if (hasRunOutOfTime(returned)) return { view: 'expired', path }
  return { view: decision === 'failed' ? 'failed' : 'elsewhere', path }
}
