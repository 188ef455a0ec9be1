import { QUIET } from '@/session/error-toasts'
import { checkoutApi } from '@/session/operations'
import { isHttpRequestError, isOutcomeUnknown, SessionOverError } from '@/shared/lib/api/api-errors'
import { getSessionNumber, isSessionOver } from '@/shared/token-store'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import {
  fetchCheckoutQuote,
  hasBoughtNothingSince,
  isWalletUnfilledSince,
  readNewestLineIds,
  readSmsSupply,
} from './checkout.query'
import { type CheckoutQuote, type CheckoutSnapshot, isAboutAnother, readCheckoutSnapshot } from './checkout-answers'
import { classifyCheckoutError } from './checkout-errors'
import { logCheckoutStep } from './checkout-log'
import {
  applyCheckoutResult,
  type CheckoutIntent,
  type CheckoutRequest,
  createCheckoutIntent,
  hasOpenTrip,
  isInDoubt,
  isSameCheckoutIntent,
  noteEarlier,
  type Purchase,
  probeCheckoutStorage,
  readCheckoutEnd,
  readCheckoutIntent,
  readLeftEnd,
  readUnclearEnd,
  removeCheckoutIntent,
  removeUnclearEnd,
  saveCheckoutIntent,
  saveUnclearEnd,
  toCreateCheckoutBody,
  type UnclearEnd,
  withCheckoutLock,
} from './checkout-records'

/** What the buyer wants: with a `checkoutId`, to learn how that purchase stands; without one, to buy. */
export interface CheckoutOrder extends Purchase {
  checkoutId?: string
  /** She was shown no amount, so this must buy nothing. */
  asksOnly?: boolean
  /** The purchase that was over last when the buyer looked at her wallet; null if there was none. */
  lastEndedId?: string | null
  /** The one that was over last when she pressed. A later one has ended in another tab while this order waited. */
  endedAtPress?: string
  /** An earlier press on the page has failed, perhaps only as its answer got lost: she still waits for that purchase. */
  isRepeated?: boolean
  /** The split that she has read, if there was one on the screen. */
  shown?: CheckoutQuote
}

async function postCheckout(request: CheckoutRequest | CheckoutIntent): Promise<CheckoutSnapshot> {
  const { businessId } = request
  const body = toCreateCheckoutBody(request)
  const snapshot = readCheckoutSnapshot(await checkoutApi.createCheckout({ businessId }, body, QUIET))
  applyCheckoutResult(request, snapshot)
  return snapshot
}

/** What an earlier question may have done is noted on its own, so that a refusal of this one is no more than that. */
const wasRefused = (error: unknown) => isHttpRequestError(error) && !isOutcomeUnknown(error)

/** The warning is noted before it is shown: a reload or another tab would offer the order, and she might pay twice. */
function endUnclear(purchase: UnclearEnd): CheckoutFlowError {
  saveUnclearEnd(purchase)
  return new CheckoutFlowError('unclear')
}

/** Posts an open purchase again. The answer may get lost, or the page be closed before it comes: that is noted first. */
async function postNoted(intent: CheckoutIntent): Promise<CheckoutSnapshot> {
  const pollAt = intent.gatewayAmount > 0 ? intent.pollAt : null
  saveCheckoutIntent({ ...intent, standing: 'unanswered', pollAt })
  try {
    return await postCheckout(intent)
  } catch (error) {
    if (wasRefused(error)) saveCheckoutIntent(intent)
    throw error
  }
}

/** A refusal says that the purchase is over, and that no such one can be begun: its product is off sale, say. */
const unlessRefused = <Answer>(question: Promise<Answer>): Promise<Answer | undefined> =>
  question.catch((error) => {
    if (classifyCheckoutError(error) === 'invalid') return undefined
    throw error
  })

/** More than any gateway leaves for paying. */
const DAY_MS = 24 * 60 * 60 * 1000

/** Surely before it was begun. */
const getEarliestTime = ({ expiresAt }: CheckoutIntent) => Date.parse(expiresAt) - DAY_MS

/** Reads once for each order, since the buyer waits for it. */
type SupplyReader = () => ReturnType<typeof readSmsSupply>

function readSupplyOnce(businessId: string): SupplyReader {
  let reading: ReturnType<SupplyReader> | undefined
  return () => {
    reading ??= readSmsSupply(businessId)
    return reading
  }
}

/** What has been paid at a gateway, and told to anybody, has brought the salon its SMS. */
const hasNoNewSms = ({ earlierSupply }: CheckoutIntent, supply: number | null): boolean =>
  typeof earlierSupply === 'number' && supply !== null && supply <= earlierSupply

/**
 * Whether a purchase that is over was never paid. A gateway takes only what the wallet can't pay. So what was paid there
 * has emptied the wallet; what has lapsed gives its share back.
 */
async function hasLapsed(intent: CheckoutIntent, shareNow: number, supply: number | null): Promise<boolean> {
  const { businessId, standing, walletAmount, gatewayAmount, expiresAt, checkoutId } = intent
  // Over before its time, it was probably paid, and a colleague has been told.
  const isBeforeTime = Date.parse(expiresAt) > Date.now()
  const isLeftUnpaid = standing === 'payable' && !isBeforeTime && !hasOpenTrip(intent, checkoutId)
  // She may have gone back to the gateway and paid there after all, unheard.
  if (standing === 'unpaid' || (isLeftUnpaid && hasNoNewSms(intent, supply))) return walletAmount === 0 || shareNow > 0
  const hasShareBack = walletAmount > 0 && shareNow > 0
  if (isBeforeTime || standing === 'awaited' || gatewayAmount === 0 || !hasShareBack) return false
  // The page may be gone before the ledger has told whether somebody has paid, unheard, and filled the wallet again.
  saveUnclearEnd(intent)
  const isUnfilled = await isWalletUnfilledSince(businessId, getEarliestTime(intent)).catch(() => false)
  if (isUnfilled) removeUnclearEnd(intent)
  return isUnfilled
}

/**
 * Whether posting a purchase again might buy: it may be over, told to a colleague, and the wallet would pay at once.
 * Fails if the ledger can't be read.
 */
async function mightBuyAnew(intent: CheckoutIntent, quote: CheckoutQuote | undefined): Promise<boolean> {
  const { businessId, gatewayAmount, standing, earlierLineIds } = intent
  if (gatewayAmount > 0) return quote?.paymentRequired === false
  return (
    standing === 'unanswered' || !(await hasBoughtNothingSince(businessId, getEarliestTime(intent), earlierLineIds))
  )
}

/**
 * How a purchase stands, or how it has ended. The service can only be asked by posting the purchase again, and if it is
 * over, that begins another: so nothing is posted where the wallet might pay for that one at once.
 */
async function askAbout(
  intent: CheckoutIntent,
  readSupply: SupplyReader,
): Promise<CheckoutSnapshot | 'lapsed' | 'unclear'> {
  const { businessId, product, useWallet, standing } = intent
  // Fails without a line, so that no question that never left counts as unanswered.
  const [quote, supply] = await Promise.all([
    unlessRefused(fetchCheckoutQuote(businessId, { ...product, useWallet })),
    // Where the service looks for the money, nothing else can tell that there is none.
    standing === 'awaited' ? null : readSupply(),
  ])
  const snapshot = (await mightBuyAnew(intent, quote)) ? undefined : await unlessRefused(postNoted(intent))
  if (snapshot && !isAboutAnother(snapshot, intent.checkoutId)) return snapshot
  if (snapshot) noteEarlier(intent, { earlierSupply: supply })
  else removeCheckoutIntent(intent)
  const shareNow = (snapshot ?? quote)?.walletAmount ?? 0
  return (await hasLapsed(intent, shareNow, supply)) ? 'lapsed' : 'unclear'
}

/**
 * Before anything else is bought, it must be known whether this one was paid. And ordered once more, it may have lapsed:
 * then the service would charge a new split, which the buyer has not seen.
 */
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

/**
 * The wallet pays at once, and nothing here can ask later whether it has. So the end counts as unclear until there is an
 * answer: after a reload, one press on the order would pay again.
 */
async function payFromWallet(order: CheckoutOrder, earlierLineIds: string[]): Promise<CheckoutSnapshot> {
  saveUnclearEnd(order)
  try {
    const snapshot = await postCheckout(createCheckoutIntent(order))
    if (snapshot.nextAction === 'WAIT') noteEarlier(order, { earlierLineIds })
    removeUnclearEnd(order)
    return snapshot
  } catch (error) {
    if (wasRefused(error)) removeUnclearEnd(order)
    throw wasRefused(error) || error instanceof SessionOverError ? error : endUnclear(order)
  }
}

const isSameSplit = (a: CheckoutQuote, b: CheckoutQuote) =>
  a.totalAmount === b.totalAmount && a.walletAmount === b.walletAmount

/** A colleague may have filled the wallet since the page has shown who pays what. Without a line, asking ends it here. */
async function buy(order: CheckoutOrder, readSupply: SupplyReader): Promise<CheckoutSnapshot> {
  const { businessId, product, useWallet, shown } = order
  const earlierSupply = readSupply()
  const earlierLineIds = useWallet ? readNewestLineIds(businessId).catch(() => []) : []
  const quote = await fetchCheckoutQuote(businessId, { ...product, useWallet }).catch((error) => {
    // Told as it is, a time-out would say that she may have paid.
    throw isOutcomeUnknown(error) ? new CheckoutFlowError('unsent') : error
  })
  if (shown && !isSameSplit(shown, quote)) throw new CheckoutFlowError('newSplit')
  if (quote.paymentRequired) {
    const snapshot = await postCheckout(createCheckoutIntent(order))
    noteEarlier(order, { earlierSupply: await earlierSupply })
    return snapshot
  }
  // Read to the end before anything is bought: the line of this purchase must not pass for an earlier one.
  return payFromWallet(order, await earlierLineIds)
}

/** Gives the end that another tab has been told, since the service tells it once; throws where it forbids to buy. */
function heedOtherTabs(order: CheckoutOrder): CheckoutSnapshot | undefined {
  const { checkoutId, lastEndedId, endedAtPress, isRepeated, product } = order
  const last = readCheckoutEnd(order)?.snapshot
  if (last && last.checkoutId === checkoutId) return last
  if (readUnclearEnd(order)) throw new CheckoutFlowError('unclear')
  const isNews = last !== undefined && lastEndedId !== undefined && last.checkoutId !== lastEndedId
  if (checkoutId || !isNews) return undefined
  // Whoever has pressed in vain, or presses in a second tab because the first is slow, wants it once.
  const isWantedOnce = isRepeated || last.checkoutId !== endedAtPress
  if (isWantedOnce && last.productId === product.productId) return last
  throw new CheckoutFlowError('overtaken')
}

async function carryOut(order: CheckoutOrder): Promise<CheckoutSnapshot> {
  const told = heedOtherTabs(order)
  if (told) return told
  const { checkoutId, asksOnly, shown } = order
  const noted = readNoted(order)
  // Another tab has heard its end, or begun another in its place. Who reads what is due has not paid it.
  if (checkoutId && checkoutId !== noted?.checkoutId) throw new CheckoutFlowError(shown ? 'overtaken' : 'unclear')
  const isSame = noted !== null && isSameCheckoutIntent(noted, order)
  const readSupply = readSupplyOnce(order.businessId)
  if (noted && hasToBeAskedAbout(noted, isSame)) {
    const answer = await askAbout(noted, readSupply)
    if (answer === 'unclear') throw endUnclear(noted)
    if (answer === 'lapsed' && checkoutId) throw new CheckoutFlowError('lapsed')
    if (answer !== 'lapsed' && (isSame || !isUnpaid(answer))) return answer
  }
  // Another tab has asked already, and heard that it is unpaid.
  if (asksOnly) throw new CheckoutFlowError('lapsed')
  return buy(order, readSupply)
}

/**
 * An open purchase stands in the way. It may be one that the buyer has left without an answer, and that nothing else
 * would tell her of.
 */
async function carryOutOrHearOfEarlier(order: CheckoutOrder): Promise<CheckoutSnapshot> {
  try {
    return await carryOut(order)
  } catch (error) {
    const left = readLeftEnd(order)
    if (classifyCheckoutError(error) !== 'conflict' || !left) throw error
    const noted = readCheckoutIntent(order)
    const snapshot = await postCheckout(createCheckoutIntent(left)).catch(() => undefined)
    // The answer takes its place, but says nothing of it.
    if (noted && isInDoubt(noted)) saveCheckoutIntent(noted)
    // It has ended since the refusal, perhaps paid, and asking has begun another.
    const isKnown = [left.checkoutNumber, noted?.checkoutNumber].includes(snapshot?.checkoutNumber)
    const hasJustEnded = left.checkoutNumber && snapshot && !isKnown
    if (!snapshot || isUnpaid(snapshot)) throw hasJustEnded ? endUnclear(left) : error
    return snapshot
  }
}

function createCheckoutLocked(press: CheckoutOrder): Promise<CheckoutSnapshot> {
  const order = { ...press, endedAtPress: readCheckoutEnd(press)?.snapshot.checkoutId }
  const { userId, businessId } = order
  const { productId } = order.product
  const session = getSessionNumber()
  return withCheckoutLock(`business:${userId}:${businessId}`, async () => {
    // While another tab held the lock, somebody else may have signed in.
    if (isSessionOver(session)) throw new SessionOverError()
    probeCheckoutStorage()
    logCheckoutStep('creation_started', { productId })
    try {
      const snapshot = await carryOutOrHearOfEarlier(order)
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
