import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useStay, useWrite } from '@/session/writes/use-write'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { toast } from '@/ui/toasts/toast'
import { dropPaymentReturnDestinationOfOtherBusiness } from '../gateway/payment-return-destination'
import { openCheckoutGateway, useCreateCheckoutMutation } from './checkout.mutations'
import { checkoutQuoteQuery } from './checkout.query'
import { type CheckoutSnapshot, getPollTime, isGatewayAmountTooSmall } from './checkout-answers'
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
  dropStopOfOtherProduct,
  isInDoubt,
  noteUnpaid,
  readCheckoutEnd,
  readCheckoutIntent,
  readOpenPurchase,
  readRecordsOfProduct,
  unlessStorageFails,
} from './checkout-records'

/** A purchase that the service holds already: its split is fixed, and confirming posts it again. */
export type OpenPurchase = Pick<
  CheckoutIntent,
  'product' | 'checkoutId' | 'checkoutNumber' | 'useWallet' | 'notice' | 'standing'
>

export type CheckoutStage =
  | { step: 'choosing' | 'pricing' | 'leaving' }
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
  const { t } = useTranslation('payment')
  const cache = useQueryClient()
  const beginStay = useStay()
  const creation = useWrite(useCreateCheckoutMutation(buyer))
  const [{ intent, stop }] = useState(() => readRecordsOfProduct(buyer, product))
  const [stage, setStage] = useState<CheckoutStage>(
    stop ? { step: 'stopped', record: stop } : waitUntil(intent?.pollAt),
  )
  const [openPurchase, setOpenPurchase] = useState<OpenPurchase | null>(intent)
  const doubted = openPurchase && isInDoubt(openPurchase) ? openPurchase : null
  const [prefersWallet, setPrefersWallet] = useState(true)
  const readLastEndedId = () => readCheckoutEnd(buyer)?.snapshot.checkoutId ?? null
  const [lastEndedId, setLastEndedId] = useState(readLastEndedId)

  async function follow(snapshot: CheckoutSnapshot): Promise<CheckoutStage> {
    const { nextAction, checkoutId } = snapshot
    const isOfOther = snapshot.productId !== productId
    if (isOfOther && nextAction !== 'WAIT') toast.info(t('checkout.earlierFirst'))
    if (nextAction === 'DONE' || nextAction === 'CONTACT_SUPPORT') return { step: 'ended', snapshot }
    if (nextAction === 'OPEN_GATEWAY' && doubted) {
      // She has only asked. Now she sees what is due, and decides.
      noteUnpaid(buyer, checkoutId)
      if (!isOfOther) toast.info(t('checkout.states.CheckoutReady'))
    } else if (nextAction === 'OPEN_GATEWAY') {
      if (await openCheckoutGateway(businessId, product, snapshot)) {
        logCheckoutStep('gateway_redirect_initiated', { productId, checkoutId })
        if (!isPhoneShell()) return { step: 'leaving' }
      } else toast.error(describeCheckoutErrorCode('redirect'))
    }
    setOpenPurchase(readOpenPurchase(buyer, product))
    return waitUntil(getPollTime(snapshot))
  }

  function tellOfFailure(error: unknown): CheckoutStage {
    const code = classifyCheckoutError(error)
    if (code === 'session' || code === 'ended') return { step: 'failed', code }
    const hasNewSplit = code === 'lapsed' || code === 'overtaken'
    toast[hasNewSplit ? 'warning' : 'error'](checkoutErrorMessage(error))
    if (hasNewSplit) setLastEndedId(readLastEndedId())
    // Who refuses to sell because of an open purchase knows more of it than is noted here.
    const refusing = code === 'conflict' ? unlessStorageFails(() => readCheckoutIntent(buyer)) : null
    setOpenPurchase(refusing ? { ...refusing, standing: 'unanswered' } : readOpenPurchase(buyer, product))
    return CHOOSING
  }

  function post(useWallet: boolean): void {
    const hasStayed = beginStay()
    const quote = cache.getQueryData(checkoutQuoteQuery(businessId, product, useWallet).queryKey)
    const walletPaysAll = quote?.paymentRequired === false
    void creation.send(
      {
        product: openPurchase?.product ?? product,
        useWallet,
        checkoutId: openPurchase?.checkoutId,
        asksOnly: doubted !== null,
        lastEndedId,
        walletPaysAll,
      },
      {
        // Whoever isn't told that the wallet has paid buys again.
        success: ({ nextAction, statusMessage }) => (nextAction === 'DONE' && !hasStayed() ? statusMessage : undefined),
        failure: checkoutErrorMessage,
        onDone: async (snapshot) => setStage(await follow(snapshot)),
        onFailed: (error) => setStage(tellOfFailure(error)),
      },
    )
  }

  function submit(useWallet: boolean): void {
    logCheckoutStep('submission_started', { productId })
    post(useWallet)
  }

  async function payOnlineInFull(): Promise<void> {
    const hasStayed = beginStay()
    setStage({ step: 'pricing' })
    try {
      const quote = await cache.fetchQuery(checkoutQuoteQuery(businessId, product, false))
      if (!hasStayed()) return
      setPrefersWallet(false)
      setStage(CHOOSING)
      if (!isGatewayAmountTooSmall(quote)) submit(false)
    } catch (error) {
      if (hasStayed()) setStage(tellOfFailure(error))
    }
  }

  const onOpened = useEffectEvent(() => {
    dropPaymentReturnDestinationOfOtherBusiness(businessId)
    logCheckoutStep('view_opened', { productId })
    dropStopOfOtherProduct(buyer, product)
  })
  useEffect(() => onOpened(), [])

  function askAgain(): void {
    if (openPurchase) post(openPurchase.useWallet)
  }
  const onWaited = useEffectEvent(askAgain)
  useEffect(() => {
    if (stage.step !== 'waiting') return
    const timer = setTimeout(() => onWaited(), stage.until - Date.now())
    return () => clearTimeout(timer)
  }, [stage])

  return {
    stage,
    openPurchase,
    /** The open purchase, as long as nobody can say whether it is paid. */
    doubted,
    askAgain,
    prefersWallet,
    setPrefersWallet,
    isBusy: creation.isPending || stage.step !== 'choosing',
    confirm: submit,
    payOnlineInFull: () => void payOnlineInFull(),
  }
}

export type CheckoutFlow = ReturnType<typeof useCheckoutFlow>
