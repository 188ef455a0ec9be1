import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { smsQueryKeys } from '@/session/query-keys'
import { ResultScreen } from '@/ui/screens/ResultScreen'
import { OrderCard } from './CheckoutSections'
import { TrackingCodeRow, WaysOn } from './CheckoutStatusScreen'
import { checkoutProductQuery } from './checkout.query'
import { describeCheckoutErrorCode } from './checkout-errors'
import { getCheckoutReturnPath } from './checkout-product'
import {
  type Buyer,
  type CheckoutIntent,
  leaveUnclearEnd,
  type UnclearEnd,
  unlessStorageFails,
} from './checkout-records'
import type { CheckoutFlow } from './use-checkout-flow'

/** It need not be the one whose page she has opened. */
type PurchaseInQuestion = Pick<UnclearEnd, 'product' | 'checkoutNumber'>

function WhichPurchase({ businessId, purchase }: { businessId: string; purchase: PurchaseInQuestion }) {
  const offer = useQuery(checkoutProductQuery(businessId, purchase.product))
  return (
    <div className="flex flex-col gap-3">
      <OrderCard name={offer.data?.name} />
      <TrackingCodeRow code={purchase.checkoutNumber} />
    </div>
  )
}

interface DoubtedPurchaseProps {
  businessId: string
  purchase: CheckoutIntent
  flow: CheckoutFlow
}

/** In place of the order: whoever has paid must not read an amount as still to be paid. */
export function DoubtedPurchase({ businessId, purchase, flow }: DoubtedPurchaseProps) {
  const { t } = useTranslation('payment')
  const { product, standing, notice } = purchase
  const { stage, isBusy, askAgain } = flow
  return (
    <ResultScreen
      busy={isBusy}
      variant="pending"
      title={(standing === 'awaited' && notice) || t('checkout.states.Unknown')}
      description={t(`checkout.descriptions.${stage.step === 'waiting' ? 'VerifyingPayment' : 'Unknown'}`)}
      actions={
        <WaysOn
          exitPath={getCheckoutReturnPath(product.productType)}
          askAgain={{ label: t('checkout.checkStatus'), onPress: askAgain, isRunning: isBusy }}
        />
      }
    >
      <WhichPurchase businessId={businessId} purchase={purchase} />
    </ResultScreen>
  )
}

/** Nobody can say how it has ended, but the salon's credit may tell. Until she goes there to look, nothing is bought. */
export function UnclearPurchase({ buyer, end }: { buyer: Buyer; end: PurchaseInQuestion }) {
  const { userId, businessId } = buyer
  const cache = useQueryClient()
  const creditPath = getCheckoutReturnPath(end.product.productType)
  useEffect(() => {
    // A credit read before the purchase would say that nothing was bought.
    cache.removeQueries({ queryKey: smsQueryKeys.balance(businessId) })
    return () => {
      // The header's way back leads there too, and so does the phone's.
      if (window.location.pathname === creditPath) unlessStorageFails(() => leaveUnclearEnd({ userId, businessId }))
    }
  }, [cache, userId, businessId, creditPath])
  return (
    <ResultScreen
      variant="pending"
      title={describeCheckoutErrorCode('unclear')}
      actions={<WaysOn looksFirst offersSupport exitPath={creditPath} />}
    >
      <WhichPurchase businessId={businessId} purchase={end} />
    </ResultScreen>
  )
}
