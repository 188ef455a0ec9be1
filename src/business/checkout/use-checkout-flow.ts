/*
 * Runs a checkout page as a set of stages, starting from the records that an earlier visit left.
 * Each request goes through post; its answer passes through follow and its failure through
 * tellOfFailure, and both return the next stage. A waiting stage sets a timer that posts the open
 * purchase again, which closes the loop. The open purchase is shared state: it decides which
 * product and checkoutId are sent, and whether the request only asks.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useStay, useWrite } from '@/session/writes/use-write'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { toast } from '@/ui/toasts/toast'
import { dropPaymentReturnDestinationOfOtherBusiness } from '../gateway/payment-return-destination'
import { openCheckoutGateway, useCreateCheckoutMutation } from './checkout.mutations'
import { checkoutQuoteQuery } from './checkout.query'
import { type CheckoutQuote, type CheckoutSnapshot, getPollTime, isGatewayAmountTooSmall } from './checkout-answers'
import { checkoutErrorMessage, classifyCheckoutError, describeCheckoutErrorCode, NEWS } from './checkout-errors'
import { logCheckoutStep } from './checkout-log'
import type { CheckoutProduct } from './checkout-product'
import {
  type Buyer,
  type CheckoutIntent,
  type CheckoutStopRecord,
  dropStopOfOtherProduct,
  isInDoubt,
  readCheckoutEnd,
  readCheckoutIntent,
  readOpenPurchase,
  readRecordsOfProduct,
  readUnclearEnd,
  type UnclearEnd,
  unlessStorageFails,
} from './checkout-records'

/**
 * Everything but 'choosing' makes the page busy. 'until' is a time in milliseconds on the clock of
 * Date.now(), not a duration.
 */
type CheckoutStage =
  | { step: 'choosing' | 'busy' | 'sessionOver' }
  | { step: 'waiting'; until: number }
  | { step: 'ended'; snapshot: CheckoutSnapshot }
  | { step: 'stopped'; record: CheckoutStopRecord }
  | { step: 'unclear'; end: Pick<UnclearEnd, 'product' | 'checkoutNumber'> }

const CHOOSING: CheckoutStage = { step: 'choosing' }

/**
 * Tests for a number rather than for truth, so that 0 still means waiting; null and undefined lead
 * back to choosing.
 */
const waitUntil = (until: number | null | undefined): CheckoutStage =>
  typeof until === 'number' ? { step: 'waiting', until } : CHOOSING

/**
 * The order is a ranking: an unclear end hides a stop, and a stop hides a poll time that is still
 * noted.
 */
function openWith({ intent, stop, unclearEnd }: ReturnType<typeof readRecordsOfProduct>): CheckoutStage {
  if (unclearEnd) return { step: 'unclear', end: unclearEnd }
  return stop ? { step: 'stopped', record: stop } : waitUntil(intent?.pollAt)
}

/** Sends a purchase and follows what the service says next: to the gateway, to waiting, or to its end. */
export function useCheckoutFlow(buyer: Buyer, product: CheckoutProduct) {
  const { businessId } = buyer
  const { productId } = product
  const { t } = useTranslation('payment')
  const cache = useQueryClient()
  const beginStay = useStay()
  const creation = useWrite(useCreateCheckoutMutation(buyer))
  // Read on the first render only. Later changes go through setStage and setOpenPurchase, so a new
  // buyer or product in the arguments doesn't load its records here.
  const [records] = useState(() => readRecordsOfProduct(buyer, product))
  const [stage, setStage] = useState(() => openWith(records))
  // The service holds it already: its split is fixed, and confirming posts it again.
  const [openPurchase, setOpenPurchase] = useState<CheckoutIntent | null>(records.intent)
  const doubted = openPurchase && isInDoubt(openPurchase) ? openPurchase : null
  const [prefersWallet, setPrefersWallet] = useState(true)
  const readLastEndedId = () => readCheckoutEnd(buyer)?.snapshot.checkoutId ?? null
  const [lastEndedId, setLastEndedId] = useState(readLastEndedId)
  // Not reset after a success: once a request has failed, later ones from this page are sent as
  // repeated.
  const [hasFailed, setHasFailed] = useState(false)

  // Returns the next stage instead of setting it, so the page keeps its present one while the
  // gateway is being opened. The two final actions return early and leave openPurchase as it was.
  async function follow(snapshot: CheckoutSnapshot): Promise<CheckoutStage> {
    const { nextAction, checkoutId } = snapshot
    const isOfOther = snapshot.productId !== productId
    if (isOfOther && nextAction !== 'WAIT') toast.info(t('checkout.earlierFirst'), NEWS)
    if (nextAction === 'DONE' || nextAction === 'CONTACT_SUPPORT') return { step: 'ended', snapshot }
    if (nextAction === 'OPEN_GATEWAY' && doubted) {
      // She has only asked. Now she sees what is due, and decides.
      if (!isOfOther) toast.info(t('checkout.states.CheckoutReady'), NEWS)
    } else if (nextAction === 'OPEN_GATEWAY') {
      // On the web an opening gateway replaces the page, so it stays busy. In the phone shell the
      // page lives on and falls through to the records below, as it does after a failed opening.
      if (await openCheckoutGateway(buyer, product, snapshot)) {
        logCheckoutStep('gateway_redirect_initiated', { productId, checkoutId })
        if (!isPhoneShell()) return { step: 'busy' }
      } else toast.error(describeCheckoutErrorCode('redirect'), NEWS)
    }
    setOpenPurchase(readOpenPurchase(buyer, product))
    return waitUntil(getPollTime(snapshot))
  }

  function tellOfFailure(error: unknown): CheckoutStage {
    const code = classifyCheckoutError(error)
    if (code === 'session') return { step: 'sessionOver' }
    // Takes the best description at hand: the noted end, then the open purchase, then the bare
    // product, which has no checkoutNumber to show.
    if (code === 'unclear') return { step: 'unclear', end: readUnclearEnd(buyer) ?? openPurchase ?? { product } }
    const hasNewSplit = code === 'lapsed' || code === 'overtaken' || code === 'newSplit'
    toast[hasNewSplit ? 'warning' : 'error'](checkoutErrorMessage(error), NEWS)
    // The page has now told of this end, so the next request carries its id in place of the one
    // read at the start.
    if (hasNewSplit) setLastEndedId(readLastEndedId())
    setHasFailed(true)
    // Who refuses to sell because of an open purchase knows more of it than is noted here.
    const refusing = code === 'conflict' ? unlessStorageFails(() => readCheckoutIntent(buyer)) : null
    // On a conflict the stored intent is taken whatever its product, and its standing is
    // overridden. If there is none, or the storage fails, the open purchase of this product is
    // read as after other failures.
    setOpenPurchase(refusing ? { ...refusing, standing: 'unanswered' } : readOpenPurchase(buyer, product))
    return CHOOSING
  }

  // An open purchase takes precedence over the product of the page, so that the service gets the
  // one it already holds. Without a shown split, as from askAgain, the request says nothing about
  // what the page displayed.
  function post(useWallet: boolean, shown?: CheckoutQuote): void {
    toast.dismiss(NEWS.id)
    const hasStayed = beginStay()
    void creation.send(
      {
        product: openPurchase?.product ?? product,
        useWallet,
        checkoutId: openPurchase?.checkoutId,
        asksOnly: doubted !== null,
        lastEndedId,
        isRepeated: hasFailed,
        shown,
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

  function submit(useWallet: boolean, shown: CheckoutQuote | undefined): void {
    logCheckoutStep('submission_started', { productId })
    post(useWallet, shown)
  }

  // Gets a new quote without the wallet before ordering, because the split on the page may include
  // it. If the remaining amount is too small for the gateway, nothing is sent and the page stays
  // on paying online.
  async function payOnlineInFull(): Promise<void> {
    const hasStayed = beginStay()
    setStage({ step: 'busy' })
    try {
      const quote = await cache.fetchQuery(checkoutQuoteQuery(businessId, product, false))
      if (!hasStayed()) return
      setPrefersWallet(false)
      // Leaves 'busy' before submitting: when the amount is too small no request follows, and
      // nothing else would release the page.
      setStage(CHOOSING)
      if (!isGatewayAmountTooSmall(quote)) submit(false, quote)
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

  // Repeats the wallet choice of the open purchase, not the one now set on the page, since its
  // split is already fixed.
  function askAgain(): void {
    if (openPurchase) post(openPurchase.useWallet)
  }
  const onWaited = useEffectEvent(askAgain)
  // Each answer that means waiting makes a new stage object, so the timer starts afresh even for
  // an equal time. A time already past gives a negative delay and fires at once. Going through
  // onWaited, the timer sees the open purchase of the latest render.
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
