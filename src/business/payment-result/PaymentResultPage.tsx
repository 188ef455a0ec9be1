/*
 * Takes the buyer from the gateway's return address to the place that can tell how the payment
 * went. A return without a checkout id is shown as a wallet top-up, while one with an id is sent
 * on by redirect. The checks run in order, user, kind of return, business, so that a purchase is
 * read or changed only for a known user in the right business.
 */
import '@/texts/payment'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, useSearchParams } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { CheckoutErrorScreen } from '../checkout/CheckoutStatusScreen'
import { buildCheckoutUrl, DEFAULT_CHECKOUT_RETURN_PATH } from '../checkout/checkout-product'
import { type Buyer, notePurchase, readPurchase } from '../checkout/purchase-record'
import { getPurchaseStage } from '../checkout/purchase-rules'
import type { PaymentReturn } from '../gateway/payment-return'
import { isPaymentOfOtherBusiness, resolvePaymentReturnDestination } from '../gateway/payment-return-destination'
import { WalletTopUpReturnView } from './WalletTopUpReturnView'

/** Where the gateway's return ends. */
export function PaymentResultPage() {
  const { t } = useTranslation('payment')
  const userId = useAuth().user?.id
  const businessId = useBusinessId()
  const [query] = useSearchParams()
  const returned = { status: query.get('status'), ref: query.get('ref'), checkoutId: query.get('checkoutId') }
  if (!userId) return <CheckoutErrorScreen code="session" />
  if (!returned.checkoutId) return <WalletTopUpReturnView businessId={businessId} returned={returned} />
  if (isPaymentOfOtherBusiness(businessId)) {
    return <CheckoutErrorScreen code="invalid" message={t('checkout.workspaceMismatch')} />
  }
  return <BackToPurchase buyer={{ userId, businessId }} returned={returned} />
}

/** The page of the purchase asks the service how it went. A return that is none of its own changes nothing. */
function findWayBack(buyer: Buyer, { checkoutId }: PaymentReturn): string {
  // The stored purchase must carry the very checkout id of the address. With 'c1' stored and 'c2'
  // returned, nothing is noted and the buyer goes to the saved return path.
  const purchase = readPurchase(buyer)
  const returnPath = resolvePaymentReturnDestination(buyer.businessId, DEFAULT_CHECKOUT_RETURN_PATH)
  if (!purchase || purchase.snapshot?.checkoutId !== checkoutId) return returnPath
  // Another tab may have asked before it was paid.
  if (getPurchaseStage(purchase) === 'order') notePurchase({ ...purchase, state: 'atGateway' })
  return buildCheckoutUrl(purchase.product, returnPath)
}

function BackToPurchase({ buyer, returned }: { buyer: Buyer; returned: PaymentReturn }) {
  // Found once, in the state's initializer, because findWayBack may write to the record; later
  // renders keep the path.
  const [path] = useState(() => findWayBack(buyer, returned))
  // The return travels as router state, and replace keeps the gateway's address from staying
  // behind in the history.
  return <Navigate replace to={path} state={returned} />
}
