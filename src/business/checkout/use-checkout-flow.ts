import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useStay } from '@/session/writes/use-write'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { toast } from '@/ui/toasts/toast'
import { dropPaymentReturnDestinationOfOtherBusiness } from '../gateway/payment-return-destination'
import { openCheckoutGateway, useCreateCheckoutMutation } from './checkout.mutations'
import { checkoutQuoteQuery } from './checkout.query'
import { type CheckoutSnapshot, getPollTime, isGatewayAmountTooSmall, leadsToPayingAnother } from './checkout-answers'
import {
  type CheckoutErrorCode,
  checkoutErrorMessage,
  classifyCheckoutError,
  describeCheckoutErrorCode,
} from './checkout-errors'
import { logCheckoutStep } from './checkout-log'
import type { CheckoutProduct } from './checkout-product'
import {
  type Buyer,
  type CheckoutIntent,
  type CheckoutStopRecord,
  dropRecordsOfOtherProducts,
  readRecordsOfProduct,
} from './checkout-records'

/** A purchase that the service holds already: its split is fixed, and confirming posts it again. */
export type OpenPurchase = Pick<CheckoutIntent, 'checkoutId' | 'checkoutNumber' | 'useWallet' | 'notice' | 'mayBePaid'>

export type CheckoutStage =
  | { step: 'choosing' | 'sending' | 'leaving' }
  | { step: 'waiting'; until: number }
  | { step: 'ended'; snapshot: CheckoutSnapshot }
  | { step: 'stopped'; record: CheckoutStopRecord }
  | { step: 'failed'; code: CheckoutErrorCode }

const CHOOSING: CheckoutStage = { step: 'choosing' }

const waitUntil = (until: number | null | undefined): CheckoutStage =>
  typeof until === 'number' ? { step: 'waiting', until } : CHOOSING

/** Sends a purchase and follows what the service says next: to the gateway, to waiting, or to its end. */
export function useCheckoutFlow(buyer: Buyer, product: CheckoutProduct) {
  const { businessId } = buyer
  const { productId } = product
  const cache = useQueryClient()
  const beginStay = useStay()
  const create = useCreateCheckoutMutation(buyer)

  const [{ intent, stop }] = useState(() => readRecordsOfProduct(buyer, product))
  const [stage, setStage] = useState<CheckoutStage>(
    stop ? { step: 'stopped', record: stop } : waitUntil(intent?.pollAt),
  )
  const [openPurchase, setOpenPurchase] = useState<OpenPurchase | null>(intent)
  const [prefersWallet, setPrefersWallet] = useState(true)
  // A second press may come before the first has been drawn.
  const isInFlight = useRef(false)

  async function follow(snapshot: CheckoutSnapshot, useWallet: boolean): Promise<CheckoutStage> {
    const { nextAction, checkoutId, checkoutNumber, statusMessage } = snapshot
    if (nextAction === 'DONE' || nextAction === 'CONTACT_SUPPORT') return { step: 'ended', snapshot }
    if (nextAction !== 'OPEN_GATEWAY') {
      setOpenPurchase({
        checkoutId,
        checkoutNumber,
        useWallet,
        notice: statusMessage,
        mayBePaid: nextAction === 'WAIT',
      })
      return waitUntil(getPollTime(snapshot))
    }
    if (await openCheckoutGateway(businessId, product, snapshot)) {
      logCheckoutStep('gateway_redirect_initiated', { productId, checkoutId })
      if (!isPhoneShell()) return { step: 'leaving' }
    } else toast.error(describeCheckoutErrorCode('redirect'))
    setOpenPurchase({ checkoutId, checkoutNumber, useWallet })
    return CHOOSING
  }

  function tellOfFailure(error: unknown): CheckoutStage {
    const code = classifyCheckoutError(error)
    if (code === 'session') return { step: 'failed', code }
    toast.error(checkoutErrorMessage(error))
    return CHOOSING
  }

  async function post(useWallet: boolean): Promise<CheckoutStage> {
    const hasStayed = beginStay()
    let snapshot: CheckoutSnapshot
    try {
      snapshot = await create.mutateAsync({ product, useWallet })
    } catch (error) {
      return tellOfFailure(error)
    }
    if (!hasStayed()) {
      // Whoever isn't told that the wallet has paid buys again.
      if (snapshot.nextAction === 'DONE') toast.success(snapshot.statusMessage)
      return CHOOSING
    }
    const isAnother = openPurchase?.mayBePaid && leadsToPayingAnother(snapshot, openPurchase.checkoutId)
    return isAnother ? { step: 'failed', code: 'invalid' } : follow(snapshot, useWallet)
  }

  function submit(useWallet: boolean): Promise<CheckoutStage> {
    logCheckoutStep('submission_started', { productId })
    return post(useWallet)
  }

  async function postWithoutWallet(): Promise<CheckoutStage> {
    const hasStayed = beginStay()
    try {
      const quote = await cache.fetchQuery(checkoutQuoteQuery(businessId, product, false))
      setPrefersWallet(false)
      return hasStayed() && !isGatewayAmountTooSmall(quote) ? submit(false) : CHOOSING
    } catch (error) {
      return hasStayed() ? tellOfFailure(error) : CHOOSING
    }
  }

  async function runAlone(work: () => Promise<CheckoutStage>): Promise<void> {
    if (isInFlight.current) return
    isInFlight.current = true
    setStage({ step: 'sending' })
    const next = await work()
    setStage(next)
    isInFlight.current = next.step === 'leaving'
  }

  const onOpened = useEffectEvent(() => {
    dropPaymentReturnDestinationOfOtherBusiness(businessId)
    logCheckoutStep('view_opened', { productId })
    dropRecordsOfOtherProducts(buyer, product)
  })
  useEffect(() => onOpened(), [])

  const askAgain = useEffectEvent(() => {
    if (openPurchase) void runAlone(() => post(openPurchase.useWallet))
  })
  useEffect(() => {
    if (stage.step !== 'waiting') return
    const timer = setTimeout(() => askAgain(), stage.until - Date.now())
    return () => clearTimeout(timer)
  }, [stage])

  return {
    stage,
    openPurchase,
    prefersWallet,
    setPrefersWallet,
    confirm: (useWallet: boolean) => void runAlone(() => submit(useWallet)),
    payOnlineInFull: () => void runAlone(postWithoutWallet),
  }
}

export type CheckoutFlow = ReturnType<typeof useCheckoutFlow>
