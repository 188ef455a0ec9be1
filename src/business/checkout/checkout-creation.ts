import { checkoutApi } from '@/session/operations'
import { mayHaveBeenCarriedOut } from '@/session/writes/unanswered-writes'
import { isHttpRequestError, SessionOverError } from '@/shared/api-errors'
import { getSessionNumber, isSessionOver } from '@/shared/token-store'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { fetchCheckoutQuote } from './checkout.query'
import { type CheckoutSnapshot, isAboutAnother, readCheckoutSnapshot } from './checkout-answers'
import { classifyCheckoutError } from './checkout-errors'
import { logCheckoutStep } from './checkout-log'
import {
  applyCheckoutResult,
  type CheckoutIntent,
  type CheckoutRequest,
  createCheckoutIntent,
  isSameCheckoutIntent,
  type Purchase,
  probeCheckoutStorage,
  readCheckoutEnd,
  readCheckoutIntent,
  removeCheckoutIntent,
  saveCheckoutIntent,
  toCreateCheckoutBody,
  withCheckoutLock,
} from './checkout-records'

/** What the buyer wants: with a `checkoutId`, to learn how that purchase stands; without one, to buy. */
export interface CheckoutOrder extends Purchase {
  checkoutId?: string
  /** She was shown no amount, so this must buy nothing. */
  asksOnly?: boolean
  /** The purchase that was over last when the buyer looked at her wallet; null if there was none. */
  lastEndedId?: string | null
  /** So the quote said that she confirmed. */
  walletPaysAll?: boolean
}

async function postCheckout(request: CheckoutRequest | CheckoutIntent): Promise<CheckoutSnapshot> {
  const { businessId } = request
  const body = toCreateCheckoutBody(request)
  const snapshot = readCheckoutSnapshot(
    await checkoutApi.createCheckout({ businessId }, body, { skipErrorToast: true }),
  )
  applyCheckoutResult(request, snapshot)
  return snapshot
}

/** The service was looking for its money when it was last heard of, or was not heard. */
const mayBePaid = ({ standing }: CheckoutIntent) => standing === 'awaited' || standing === 'unanswered'

/** An unpaid purchase gives the wallet's share back. Without that sign nobody here knows how it has ended. */
function describeEnd(intent: CheckoutIntent, newSplit?: { walletAmount: number }) {
  const { walletAmount } = intent
  const isGivenBack = walletAmount > 0 && newSplit !== undefined && newSplit.walletAmount >= walletAmount
  return new CheckoutFlowError(isGivenBack && !mayBePaid(intent) ? 'lapsed' : 'ended')
}

/** The answer to a question that is carried out may get lost, and the page with it: so that is noted first. */
async function postNoted(intent: CheckoutIntent): Promise<CheckoutSnapshot> {
  const pollAt = intent.gatewayAmount > 0 ? intent.pollAt : null
  // Without a line nothing leaves, and nothing gets lost.
  if (navigator.onLine) saveCheckoutIntent({ ...intent, standing: 'unanswered', pollAt })
  try {
    return await postCheckout(intent)
  } catch (error) {
    if (isHttpRequestError(error) && !mayHaveBeenCarriedOut(error)) saveCheckoutIntent(intent)
    throw error
  }
}

/** A refusal says that the purchase is over, and that no such one can be begun: its product is off sale, say. */
const unlessRefused = <Answer>(question: Promise<Answer>): Promise<Answer | undefined> =>
  question.catch((error) => {
    if (classifyCheckoutError(error) === 'invalid') return undefined
    throw error
  })

/**
 * How a purchase stands, or how it has ended. The service can only be asked by posting the purchase again, and if it is
 * over, that buys anew: so nothing is posted where the wallet alone would pay for it.
 */
async function askAbout(intent: CheckoutIntent): Promise<CheckoutSnapshot | CheckoutFlowError> {
  const { businessId, product, useWallet, gatewayAmount, standing } = intent
  const isForGateway = gatewayAmount > 0
  const quote = isForGateway
    ? await unlessRefused(fetchCheckoutQuote(businessId, { ...product, useWallet }))
    : undefined
  const mayBuy = isForGateway ? quote?.paymentRequired === false : standing === 'unanswered'
  const snapshot = mayBuy ? undefined : await unlessRefused(postNoted(intent))
  if (snapshot && !isAboutAnother(snapshot, intent.checkoutId)) return snapshot
  if (!snapshot) removeCheckoutIntent(intent)
  return describeEnd(intent, snapshot ?? quote)
}

/** Its split, once shown, has to hold; and nothing else is bought before it is known what became of its money. */
const hasToBeAskedAbout = ({ standing, gatewayAmount }: CheckoutIntent, isSame: boolean) =>
  standing !== 'unpaid' || (isSame && gatewayAmount > 0)

const isUnpaid = ({ nextAction }: CheckoutSnapshot) => nextAction === 'OPEN_GATEWAY' || nextAction === 'FAILED'

/** A record that can't be read is told of once. Kept, it would bar every purchase for good. */
function readNoted(order: CheckoutOrder): CheckoutIntent | null {
  try {
    return readCheckoutIntent(order)
  } catch (error) {
    removeCheckoutIntent(order)
    throw error
  }
}

async function beginPurchase(order: CheckoutOrder): Promise<CheckoutSnapshot> {
  const hasLine = navigator.onLine
  try {
    return await postCheckout(createCheckoutIntent(order))
  } catch (error) {
    const isUnheard = hasLine && (mayHaveBeenCarriedOut(error) || error instanceof CheckoutFlowError)
    // The wallet may have paid, nothing here can ask, and another press would pay again.
    throw order.walletPaysAll && isUnheard ? new CheckoutFlowError('ended') : error
  }
}

async function carryOut(order: CheckoutOrder): Promise<CheckoutSnapshot> {
  const { checkoutId, lastEndedId } = order
  const end = readCheckoutEnd(order)
  // Another tab has been told, and the service doesn't tell twice.
  if (end && end.snapshot.checkoutId === checkoutId) return end.snapshot
  const isNews = end !== null && lastEndedId !== undefined && end.snapshot.checkoutId !== lastEndedId
  if (!checkoutId && isNews) throw new CheckoutFlowError('overtaken')
  const noted = readNoted(order)
  if (checkoutId && checkoutId !== noted?.checkoutId) throw new CheckoutFlowError('ended')
  const isSame = noted !== null && isSameCheckoutIntent(noted, order)
  if (noted && hasToBeAskedAbout(noted, isSame)) {
    const answer = await askAbout(noted)
    const isOver = answer instanceof CheckoutFlowError
    if (isOver && (checkoutId || mayBePaid(noted))) throw answer
    if (!isOver && (isSame || !isUnpaid(answer))) return answer
  }
  // Another tab has heard that it is unpaid.
  if (order.asksOnly) throw new CheckoutFlowError('lapsed')
  return beginPurchase(order)
}

function createCheckoutLocked(order: CheckoutOrder): Promise<CheckoutSnapshot> {
  const { userId, businessId } = order
  const { productId } = order.product
  const session = getSessionNumber()
  return withCheckoutLock(`business:${userId}:${businessId}`, async () => {
    // While another tab held the lock, somebody else may have signed in.
    if (isSessionOver(session)) throw new SessionOverError()
    probeCheckoutStorage()
    logCheckoutStep('creation_started', { productId })
    try {
      const snapshot = await carryOut(order)
      logCheckoutStep('creation_completed', { productId, checkoutId: snapshot.checkoutId })
      return snapshot
    } catch (error) {
      logCheckoutStep('creation_failed', { productId })
      throw error
    }
  })
}

const running = new Map<string, Promise<CheckoutSnapshot>>()

/** Begins a purchase, or learns how it stands. Whoever asks for the same meanwhile shares the one answer. */
export function createCheckoutOnce(order: CheckoutOrder): Promise<CheckoutSnapshot> {
  const { userId, businessId, product, useWallet, checkoutId } = order
  const key = [userId, businessId, product.productType, product.productId, useWallet, checkoutId].join(':')
  const creation = running.get(key) ?? createCheckoutLocked(order).finally(() => running.delete(key))
  running.set(key, creation)
  return creation
}
