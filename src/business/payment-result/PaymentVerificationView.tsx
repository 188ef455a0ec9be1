/*
 * Asks the service how a purchase stands after the gateway's return and leads the buyer on by its
 * answer. The step held in state drives it all: the two asking steps start verify through an
 * effect, its result becomes the next step, and the switch at the end draws that step. From a
 * failure the buyer can ask again, which starts the effect anew but no longer opens the gateway.
 * An answer that comes after the view is gone is not put into state.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate } from 'react-router'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { ResultScreen } from '@/ui/screens/ResultScreen'
import { toast } from '@/ui/toasts/toast'
import { CheckoutErrorScreen, TrackingCodeRow } from '../checkout/CheckoutStatusScreen'
import {
  invalidateAfterCheckoutFulfilled,
  openCheckoutGateway,
  readAfterFailedCheckout,
} from '../checkout/checkout.mutations'
import type { CheckoutSnapshot } from '../checkout/checkout-answers'
import { createCheckoutOnce } from '../checkout/checkout-creation'
import { type CheckoutErrorCode, classifyCheckoutError, NEWS } from '../checkout/checkout-errors'
import { buildCheckoutUrl, getCheckoutReturnPath } from '../checkout/checkout-product'
import { type CheckoutIntent, noteStanding, readUnclearEnd } from '../checkout/checkout-records'
import { UnclearPurchase } from '../checkout/DoubtedPurchase'
import { LeadToOutcome } from '../checkout/LeadToOutcome'
import { resolvePaymentReturnDestination } from '../gateway/payment-return-destination'
import { usePageRestored } from '../gateway/use-page-restored'

/**
 * 'ended' and 'failed' carry what their screens need. 'stillOpen' draws nothing itself but
 * redirects to the page of the product.
 */
type Verification =
  | { step: 'asking' | 'askingAgain' | 'leaving' | 'stillOpen' | 'unclear' }
  | { step: 'ended'; snapshot: CheckoutSnapshot }
  | { step: 'failed'; code: CheckoutErrorCode }

/**
 * Turns each way the request can go into a step, so the caller needs no catch for a failed
 * request. mayLeave is a function because its answer can change while the request is under way.
 */
async function verify(cache: QueryClient, intent: CheckoutIntent, mayLeave: () => boolean): Promise<Verification> {
  const { businessId, product, checkoutId } = intent
  // Noted before the request, so the record says 'awaited' even if no answer ever comes.
  noteStanding(intent, checkoutId, 'awaited')
  try {
    const snapshot = await createCheckoutOnce(intent)
    const { nextAction } = snapshot
    // Not awaited: the outcome shows without waiting for the other data to be read afresh.
    if (nextAction === 'DONE') void invalidateAfterCheckoutFulfilled(cache, businessId)
    if (nextAction === 'DONE' || nextAction === 'CONTACT_SUPPORT') return { step: 'ended', snapshot }
    // Once its time is over, the page of the product shows a new order, and no word of this one.
    const isOver = Date.parse(snapshot.expiresAt) <= Date.now()
    // A toast, because this view is about to redirect and could not show the message itself.
    if (nextAction === 'FAILED' && isOver) toast.error(snapshot.statusMessage, NEWS)
    // The gateway opens from here only if the service asks for it, outside the phone shell, while
    // the view is still shown and on the first asking. Otherwise the buyer goes to the page of the
    // product.
    if (nextAction !== 'OPEN_GATEWAY' || isPhoneShell() || !mayLeave()) return { step: 'stillOpen' }
    const isLeaving = await openCheckoutGateway(intent, product, snapshot)
    return isLeaving ? { step: 'leaving' } : { step: 'failed', code: 'redirect' }
  } catch (error) {
    readAfterFailedCheckout(cache, businessId, error)
    const code = classifyCheckoutError(error)
    return code === 'unclear' ? { step: 'unclear' } : { step: 'failed', code }
  }
}

interface PaymentVerificationViewProps {
  intent: CheckoutIntent
  trackingCode: number | null
}

/** The gateway says that it was paid; only the service's word counts. */
export function PaymentVerificationView({ intent, trackingCode }: PaymentVerificationViewProps) {
  const { t } = useTranslation('payment')
  const cache = useQueryClient()
  const [verification, setVerification] = useState<Verification>({ step: 'asking' })
  const { step } = verification
  useEffect(() => {
    // The other steps are results; without this check, setting one would start a new request at
    // once.
    if (step !== 'asking' && step !== 'askingAgain') return
    let isShown = true
    // Whoever has pressed to learn how her purchase stands is not sent to pay.
    const mayLeave = () => isShown && step === 'asking'
    void verify(cache, intent, mayLeave).then((outcome) => isShown && setVerification(outcome))
    // Runs on leaving the view and on a change of step. It stops a late answer from setting state
    // and, through mayLeave, from opening the gateway.
    return () => {
      isShown = false
    }
  }, [cache, intent, step])
  // A page brought back by the browser keeps its state, so 'leaving' would show the busy screen
  // without end. It goes on to the page of the product instead.
  usePageRestored(() => {
    if (step === 'leaving') setVerification({ step: 'stillOpen' })
  })

  const { businessId, product } = intent
  const exitPath = resolvePaymentReturnDestination(businessId, getCheckoutReturnPath(product.productType))
  switch (verification.step) {
    case 'stillOpen':
      return <Navigate to={buildCheckoutUrl(product)} replace />
    case 'ended':
      return <LeadToOutcome snapshot={verification.snapshot} />
    case 'unclear':
      return <UnclearPurchase buyer={intent} end={readUnclearEnd(intent) ?? intent} />
    case 'failed':
      return (
        <CheckoutErrorScreen
          code={verification.code}
          trackingCode={trackingCode}
          exitPath={exitPath}
          onAskAgain={() => setVerification({ step: 'askingAgain' })}
        />
      )
    // Asking, asking again and leaving look the same: busy, until a result comes or the browser
    // has left.
    default:
      return (
        <ResultScreen
          busy
          variant="pending"
          title={t('checkout.states.VerifyingPayment')}
          details={<TrackingCodeRow code={trackingCode} />}
        />
      )
  }
}
