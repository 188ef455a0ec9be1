/*
 * Sells SMS packages, paid from the wallet, through the gateway or by both. A quote only shows the
 * split of the price; posting a checkout continues the matching open purchase or begins another,
 * and then moves it one step on. Without a gateway share a purchase starts as `paid`, otherwise it
 * stays `unpaid` until `markPaid` is called. `fulfil` takes the wallet's share and adds the
 * credits, and `close` ends the purchase. A verdict set beforehand takes the place of one such
 * step and is then forgotten.
 */
import { z } from 'zod'
import type { CheckoutNextAction } from '@/shared/lib/api/openapi/enumerations'
import { toIso } from '../clock'
import { type BusinessCall, type Endpoint, inBusiness, readFields } from '../http/endpoint'
import { notFound, Refusal } from '../http/refusal'
import { defineState, defineTable, newId, type Salon, type StoredBusiness } from '../salon'
import { smsPackages } from '../sms/packages'
import { attempts, beginAttempt, isPayable, PAYMENT_TIME_MS, returnUrlSchema, toPaymentUrl } from './attempts'
import { moveMoney } from './wallet'

/**
 * `walletAmount` and `gatewayAmount` add up to `totalAmount`.
 */
interface Split {
  totalAmount: number
  walletAmount: number
  gatewayAmount: number
}

interface StoredCheckout extends Split {
  id: string
  number: number
  businessId: string
  productId: string
  /**
   * Kept so that `isFor` can tell whether a later order is the same purchase.
   */
  useWallet: boolean
  /** `paid` is being checked; `fulfilled` has not been told yet. All but `closed` are open. */
  state: 'unpaid' | 'paid' | 'fulfilled' | 'closed'
  /**
   * Ends an unpaid purchase, and also the time in which a fulfilled one still blocks a different
   * order.
   */
  expiresAt: number
  /** Stays when it is closed. */
  isPaid: boolean
}

export const checkouts = defineTable<StoredCheckout>()

/**
 * `DONE` and `OPEN_GATEWAY` aren't accepted here, as they follow from the purchase's own state in
 * `advance`.
 */
export const verdictSchema = z.object({
  nextAction: z.enum(['WAIT', 'FAILED', 'CONTACT_SUPPORT']),
  statusMessage: z.string().default(''),
  retryAfterMs: z.int().min(0).optional(),
})

export const checkoutSwitches = defineState<{
  gatewayMinimum: number
  /** What the next purchase, or the next check of one, is answered. */
  verdict?: z.infer<typeof verdictSchema>
}>(() => ({ gatewayMinimum: 100_000 }))

const FIRST_NUMBER = 1041

const orderSchema = z.object({ productType: z.literal('SMS_PACKAGE'), productId: z.string(), useWallet: z.boolean() })
type Order = z.infer<typeof orderSchema>

/** A business has at most one. An unpaid one lapses when its time is over. */
export function findOpenCheckout(salon: Salon, businessId: string): StoredCheckout | undefined {
  // Only the last purchase counts. A lapsed one isn't rewritten: its state stays `unpaid`, and it
  // merely stops being found from the very moment of `expiresAt`.
  const last = checkouts(salon).where('businessId', businessId).at(-1)
  const hasLapsed = last?.state === 'unpaid' && last.expiresAt <= salon.clock.now()
  return hasLapsed || last?.state === 'closed' ? undefined : last
}

/** The wallet without the share that an open purchase has reserved. */
export function getUsableWallet(salon: Salon, { id, wallet }: StoredBusiness): StoredBusiness['wallet'] {
  const open = findOpenCheckout(salon, id)
  // Once fulfilled, the share has already left the wallet, and subtracting it again would count it
  // twice.
  const reserved = open && open.state !== 'fulfilled' ? open.walletAmount : 0
  // Gifts are reserved first. With 500 charged, 200 gifted and 300 reserved, `ofGifts` is 200,
  // which leaves 400 charged and 0 gifted.
  const ofGifts = Math.min(reserved, wallet.gifted)
  return { charged: wallet.charged - reserved + ofGifts, gifted: wallet.gifted - ofGifts }
}

const isFor = (checkout: StoredCheckout, { productId, useWallet }: Order) =>
  checkout.productId === productId && checkout.useWallet === useWallet

/** A new purchase would free what an unpaid one has reserved, so the whole wallet counts. */
function splitPrice({ salon, business: { wallet } }: BusinessCall, { productId, useWallet }: Order): Split {
  const offer = smsPackages(salon).get(productId)
  if (!offer?.isActive) throw notFound('این بسته در دسترس نیست.')
  // A price of 500 with 200 charged and 100 gifted splits into 300 from the wallet and 200 for the
  // gateway. A wallet that covers the price leaves 0 for the gateway.
  const walletAmount = useWallet ? Math.min(wallet.charged + wallet.gifted, offer.price) : 0
  return { totalAmount: offer.price, walletAmount, gatewayAmount: offer.price - walletAmount }
}

/**
 * Nothing to pay online is never too small, and exactly the minimum is accepted.
 */
const isTooSmall = (salon: Salon, { gatewayAmount }: Split) =>
  gatewayAmount > 0 && gatewayAmount < checkoutSwitches(salon).gatewayMinimum

function showSplit({ totalAmount, walletAmount, gatewayAmount }: Split) {
  return { currency: 'IRR', totalAmount, walletAmount, gatewayAmount, paymentRequired: gatewayAmount > 0 }
}

function quote(call: BusinessCall, order: Order) {
  const { salon, business } = call
  const open = findOpenCheckout(salon, business.id)
  // The same order keeps the split it was opened with, even if the wallet has changed since.
  const split = open && isFor(open, order) ? open : splitPrice(call, order)
  const { gatewayMinimum } = checkoutSwitches(salon)
  const isBlocked = isTooSmall(salon, split)
  // At a minimum of 100,000, a package of 150,000 with 100,000 from the wallet leaves 50,000,
  // which is blocked, but paying it all online would pass. A package of 80,000 stays below the
  // minimum either way, so only a fuller wallet helps.
  const wayOut = split.totalAmount >= gatewayMinimum ? 'PAY_WITHOUT_WALLET' : 'TOP_UP_WALLET'
  return {
    ...showSplit(split),
    catalogAmount: split.totalAmount,
    discountAmount: 0,
    gatewayMinimumRials: gatewayMinimum,
    blockingCode: isBlocked ? 'GATEWAY_AMOUNT_TOO_SMALL' : null,
    suggestedAction: isBlocked ? wayOut : 'NONE',
  }
}

function close(salon: Salon, checkout: StoredCheckout): StoredCheckout {
  // An expiry of 0 makes `isPayable` false for these attempts, so an old payment address can't pay
  // for a closed purchase.
  for (const attempt of attempts(salon).where('checkoutId', checkout.id))
    attempts(salon).put({ ...attempt, expiresAt: 0 })
  return checkouts(salon).put({ ...checkout, state: 'closed' })
}

function fulfil(salon: Salon, checkout: StoredCheckout): StoredCheckout {
  const { businessId, productId, walletAmount } = checkout
  moveMoney(salon, businessId, { entryType: 'sms_package', sourceType: 'payment', amount: -walletAmount })
  // Read after the wallet has moved, so that the record written back isn't one from before the
  // movement.
  const business = salon.businesses.get(businessId)
  const credits = smsPackages(salon).get(productId)?.smsCount ?? 0
  if (business) salon.businesses.put({ ...business, smsCredits: business.smsCredits + credits })
  // Told after the credits are stored, because the listener spends them on waiting messages.
  // Writing `business` again after this would undo what it spent.
  salon.tell('smsCreditAdded', { businessId })
  return checkouts(salon).put({ ...checkout, state: 'fulfilled' })
}

/** The gateway has taken the money. A verdict that waits holds the credits back until it has been told. */
export function markPaid(salon: Salon, checkout: StoredCheckout): void {
  const paid = checkouts(salon).put({ ...checkout, state: 'paid', isPaid: true })
  if (!checkoutSwitches(salon).verdict) fulfil(salon, paid)
}

function begin(call: BusinessCall, order: Order, replaced: StoredCheckout | undefined): StoredCheckout {
  const { salon, business } = call
  const now = salon.clock.now()
  // A purchase in `paid` can't be replaced at all, a fulfilled one only after its time is over. An
  // unpaid one gives way at once.
  if (replaced?.state === 'paid' || (replaced?.state === 'fulfilled' && replaced.expiresAt > now)) {
    throw new Refusal(409, 'CHECKOUT_IN_PROGRESS', 'پرداخت خرید قبلی در حال بررسی است. ابتدا نتیجه آن را ببینید.')
  }
  const split = splitPrice(call, order)
  if (isTooSmall(salon, split)) {
    throw new Refusal(422, 'GATEWAY_AMOUNT_TOO_SMALL', 'مبلغ پرداخت آنلاین از حداقل درگاه کمتر است.')
  }
  // Comes after the checks, so a refused order leaves the earlier purchase open.
  if (replaced) close(salon, replaced)
  return checkouts(salon).put({
    ...order,
    ...split,
    id: newId(),
    number: FIRST_NUMBER + checkouts(salon).all().length,
    businessId: business.id,
    state: split.gatewayAmount > 0 ? 'unpaid' : 'paid',
    expiresAt: now + PAYMENT_TIME_MS,
    isPaid: split.gatewayAmount === 0,
  })
}

export function countSales(salon: Salon, businessId: string) {
  // Goes by `isPaid` and not by state, since a closed purchase may or may not have been paid for.
  const sold = checkouts(salon)
    .where('businessId', businessId)
    .filter(({ isPaid }) => isPaid)
  const sum = (share: 'walletAmount' | 'gatewayAmount') => sold.reduce((total, sale) => total + sale[share], 0)
  return { purchases: sold.length, fromWallet: sum('walletAmount'), online: sum('gatewayAmount') }
}

interface NextStep {
  nextAction: CheckoutNextAction
  statusMessage: string
  paymentUrl?: string
  retryAfterMs?: number
}

function show(checkout: StoredCheckout, next: NextStep) {
  const { state, walletAmount } = checkout
  // A purchase that is done has already been closed by `advance`, so the state alone would show
  // its wallet share as released.
  const isFulfilled = next.nextAction === 'DONE' || state === 'fulfilled'
  const reservation = isFulfilled ? 'CAPTURED' : state === 'closed' ? 'RELEASED' : 'RESERVED'
  return {
    ...showSplit(checkout),
    checkoutId: checkout.id,
    checkoutNumber: checkout.number,
    productType: 'SMS_PACKAGE',
    productId: checkout.productId,
    status: state === 'closed' ? 'CLOSED' : 'OPEN',
    paymentState: state === 'unpaid' ? 'PENDING' : 'PAID',
    walletReservationStatus: walletAmount > 0 ? reservation : null,
    fulfillmentStatus: isFulfilled ? 'FULFILLED' : 'PENDING',
    paymentUrl: null,
    paymentReference: null,
    expiresAt: toIso(checkout.expiresAt),
    reconciliationInProgress: next.nextAction === 'WAIT',
    userActionRequired: next.nextAction === 'OPEN_GATEWAY',
    ...next,
  }
}

/** A paid purchase is told once as done; an unpaid one gets an address that can still be used. */
function advance(salon: Salon, checkout: StoredCheckout, returnUrl: string) {
  if (checkout.state !== 'unpaid') {
    // A purchase still in `paid` gets its credits here; a fulfilled one already has them and is
    // only closed.
    const done = close(salon, checkout.state === 'paid' ? fulfil(salon, checkout) : checkout)
    return show(done, { nextAction: 'DONE', statusMessage: 'بسته پیامک به اعتبار شما اضافه شد' })
  }
  const { id: checkoutId, businessId, gatewayAmount: amount } = checkout
  // A payable attempt is reused together with its own return address; `returnUrl` counts only when
  // a new one begins.
  const earlier = attempts(salon).where('checkoutId', checkoutId)
  const attempt =
    earlier.find((one) => isPayable(salon, one)) ?? beginAttempt(salon, { businessId, checkoutId, amount, returnUrl })
  // The purchase lasts as long as its attempt. If the first attempt is used up after 10 minutes, a
  // second one then runs to minute 25, and the purchase with it.
  const waiting = checkouts(salon).put({ ...checkout, expiresAt: attempt.expiresAt })
  return show(waiting, { nextAction: 'OPEN_GATEWAY', statusMessage: '', paymentUrl: toPaymentUrl(attempt) })
}

function tellVerdict(salon: Salon, checkout: StoredCheckout, verdict: NextStep) {
  // Cleared first, so that it answers one call and the next goes through `advance`.
  checkoutSwitches(salon).verdict = undefined
  if (verdict.nextAction === 'CONTACT_SUPPORT') return show(close(salon, checkout), verdict)
  // `WAIT` changes nothing, and neither does `FAILED` unless the purchase was in `paid`.
  if (verdict.nextAction !== 'FAILED' || checkout.state !== 'paid') return show(checkout, verdict)
  const unpaid = checkouts(salon).put({ ...checkout, state: 'unpaid', isPaid: false })
  // With a gateway share the customer can try again. A purchase from the wallet alone has nothing
  // to pay there, so it is closed, which frees its reservation.
  return show(unpaid.gatewayAmount > 0 ? unpaid : close(salon, unpaid), verdict)
}

/**
 * Query values are text, so the quote reads `useWallet` with `stringbool`, while the posted body
 * must hold a real boolean.
 */
export const checkoutEndpoints: readonly Endpoint[] = [
  inBusiness('GET /checkout/quote', 'accounting.view', (call) =>
    quote(call, readFields(Object.fromEntries(call.query), orderSchema.extend({ useWallet: z.stringbool() }))),
  ),

  inBusiness('POST /checkout', 'accounting.view', (call) => {
    const { salon, business, read } = call
    // `returnUrl` is split off because `begin` spreads the order into the stored purchase, and the
    // address belongs to the attempt.
    const { returnUrl, ...order } = read(orderSchema.extend({ returnUrl: returnUrlSchema }))
    const open = findOpenCheckout(salon, business.id)
    // Posting the same order again continues the open purchase, which is also how a caller asks
    // for its outcome.
    const checkout = open && isFor(open, order) ? open : begin(call, order, open)
    const { verdict } = checkoutSwitches(salon)
    return verdict ? tellVerdict(salon, checkout, verdict) : advance(salon, checkout, returnUrl)
  }),
]
