import '@/texts/payment'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, useSearchParams } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { ResultScreen } from '@/ui/screens/ResultScreen'
import { toast } from '@/ui/toasts/toast'
import { CheckoutErrorScreen, CheckoutStatusScreen, TrackingCodeRow, WaysOn } from '../checkout/CheckoutStatusScreen'
import { NEWS } from '../checkout/checkout-errors'
import { getCheckoutReturnPath } from '../checkout/checkout-product'
import { type Buyer, noteStanding, readUnseenEnd } from '../checkout/checkout-records'
import { noteEndSeen, noteHeardEnd } from '../checkout/checkout-storage'
import { UnclearPurchase } from '../checkout/DoubtedPurchase'
import { PaymentVerificationView } from './PaymentVerificationView'
import { type PaymentReturn, parseCheckoutNumber, readArrival, toPaymentReturnReason } from './payment-return'
import { WalletTopUpReturnView } from './WalletTopUpReturnView'

/** Where the gateway's return ends. */
export function PaymentResultPage() {
  const userId = useAuth().user?.id
  const businessId = useBusinessId()
  const [query] = useSearchParams()
  if (!userId) return <CheckoutErrorScreen code="session" />
  return <PaymentArrival key={`${userId}?${query}`} buyer={{ userId, businessId }} query={query} />
}

function PaymentArrival({ buyer, query }: { buyer: Buyer; query: URLSearchParams }) {
  const { t } = useTranslation('payment')
  const returned = { status: query.get('status'), ref: query.get('ref'), checkoutId: query.get('checkoutId') }
  const trackingCode = parseCheckoutNumber(query.get('checkoutNumber'))
  // Decided once: a success removes the stored purchase, and a second look would lead away from it.
  const [arrival] = useState(() => readArrival(buyer, returned))
  useEffect(() => {
    if (arrival.view !== 'outcome') return
    // This page may be about to go as well.
    if (readUnseenEnd(arrival.end)) noteHeardEnd(arrival.end.snapshot.checkoutId)
    // Whoever goes on from here has seen it. A page that is about to be loaded anew never comes to this.
    return noteEndSeen
  }, [arrival])
  switch (arrival.view) {
    case 'topUp':
      return <WalletTopUpReturnView businessId={buyer.businessId} returned={returned} />
    case 'otherBusiness':
      return <CheckoutErrorScreen code="invalid" message={t('checkout.workspaceMismatch')} />
    case 'unreadable':
      return <CheckoutErrorScreen code="storage" trackingCode={trackingCode} />
    case 'outcome': {
      const { product, snapshot } = arrival.end
      const exitPath = getCheckoutReturnPath(product.productType)
      return <CheckoutStatusScreen buyer={buyer} product={product} outcome={snapshot} exitPath={exitPath} />
    }
    case 'unclear':
      return <UnclearPurchase buyer={buyer} end={arrival.end} />
    case 'verification':
      return <PaymentVerificationView intent={arrival.intent} trackingCode={trackingCode} />
    case 'expired':
      return (
        <PaymentSessionExpiredView
          buyer={buyer}
          returned={returned}
          trackingCode={trackingCode}
          backPath={arrival.path}
        />
      )
    case 'failed':
      return <BackToPurchase buyer={buyer} returned={returned} path={arrival.path} />
    case 'elsewhere':
      return <Navigate to={arrival.path} replace />
  }
}

/** Whoever has just read that her payment has failed, and may try again, needs no check first. */
function useNotedUnpaid({ userId, businessId }: Buyer, { checkoutId, ref }: PaymentReturn): void {
  const reason = toPaymentReturnReason(ref)
  // The others leave open whether she has paid.
  const isUnpaid = reason === 'payment_failed' || reason === 'session_expired'
  useEffect(() => {
    if (checkoutId && isUnpaid) noteStanding({ userId, businessId }, checkoutId, 'payable')
  }, [userId, businessId, checkoutId, isUnpaid])
}

interface BackToPurchaseProps {
  buyer: Buyer
  returned: PaymentReturn
  path: string
}

/** The purchase goes on where it was confirmed, which looks as if nothing had happened. */
function BackToPurchase({ buyer, returned, path }: BackToPurchaseProps) {
  const { t } = useTranslation('payment')
  const reason = toPaymentReturnReason(returned.ref)
  useNotedUnpaid(buyer, returned)
  useEffect(() => {
    // The usual reason is longer than a toast.
    const message = t(reason === 'payment_failed' ? 'return.failedTitle' : `return.failure.${reason}`)
    toast.error(message, NEWS)
  }, [reason, t])
  return <Navigate to={path} replace />
}

interface PaymentSessionExpiredViewProps {
  buyer: Buyer
  returned: PaymentReturn
  trackingCode: number | null
  backPath: string
}

function PaymentSessionExpiredView({ buyer, returned, trackingCode, backPath }: PaymentSessionExpiredViewProps) {
  const { t } = useTranslation('payment')
  useNotedUnpaid(buyer, returned)
  return (
    <ResultScreen
      variant="pending"
      title={t('return.failure.session_expired')}
      details={<TrackingCodeRow code={trackingCode} />}
      actions={<WaysOn exitPath={backPath} />}
    />
  )
}
