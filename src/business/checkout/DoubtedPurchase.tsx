import { useQuery } from '@tanstack/react-query'
import { useTranslation } from 'react-i18next'
import { ResultScreen } from '@/ui/screens/ResultScreen'
import { OrderCard } from './CheckoutSections'
import { TrackingCodeRow, WaysOn } from './CheckoutStatusScreen'
import { checkoutProductQuery } from './checkout.query'
import { getCheckoutReturnPath } from './checkout-product'
import type { CheckoutFlow, OpenPurchase } from './use-checkout-flow'

interface DoubtedPurchaseProps {
  businessId: string
  purchase: OpenPurchase
  flow: CheckoutFlow
}

/** In place of the order: whoever has paid must not read an amount as still to be paid. */
export function DoubtedPurchase({ businessId, purchase, flow }: DoubtedPurchaseProps) {
  const { t } = useTranslation('payment')
  const { product, standing, notice, checkoutNumber } = purchase
  const offer = useQuery(checkoutProductQuery(businessId, product))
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
      <div className="flex flex-col gap-3">
        <OrderCard name={offer.data?.name} />
        <TrackingCodeRow code={checkoutNumber} />
      </div>
    </ResultScreen>
  )
}
