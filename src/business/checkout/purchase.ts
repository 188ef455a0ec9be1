/*
 * Places orders, finds out how an earlier one stands and sends the buyer to the payment page,
 * keeping a stored purchase record in step. The record is written before an order or a redirect
 * goes out and corrected afterwards, so a page that dies in between leaves something for
 * settlePurchase to pick up. Ordering and settling take the same lock per user and business and
 * read the record inside it. Both reach the service through postCheckout, which serves to begin a
 * purchase as well as to ask after one.
 */
import { QUIET } from '@/session/error-toasts'
import { checkoutApi, smsApi } from '@/session/operations'
import { getHttpStatus, isOutcomeUnknown } from '@/shared/lib/api/api-errors'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { openPaymentUrl } from '../gateway/payment-redirect'
import { buildCheckoutReturnUrl, savePaymentReturnDestination } from '../gateway/payment-return-destination'
import { fetchCheckoutQuote } from './checkout.query'
import { type CheckoutQuote, readCheckoutSnapshot } from './checkout-answers'
import { classifyCheckoutError } from './checkout-errors'
import { logCheckoutStep } from './checkout-log'
import { buildCheckoutUrl, type CheckoutProduct, isSameProduct } from './checkout-product'
import {
  type Buyer,
  forgetPurchase,
  isOver,
  notePurchase,
  type Purchase,
  readPurchase,
  withCheckoutLock,
} from './purchase-record'
import { getFreeCredit, getPurchaseStage, hasNewSms, judgePurchase, mayAsk, needsAnswer } from './purchase-rules'

/**
 * The wallet choice belongs to what is ordered: the same product with the other useWallet counts
 * as a new order in placeOrder and doesn't take over the earlier snapshot.
 */
interface Order {
  product: CheckoutProduct
  useWallet: boolean
}

async function postCheckout(businessId: string, { product, useWallet }: Order) {
  const { productId } = product
  logCheckoutStep('creation_started', { productId })
  try {
    const body = { ...product, useWallet, returnUrl: buildCheckoutReturnUrl() }
    const snapshot = readCheckoutSnapshot(await checkoutApi.createCheckout({ businessId }, body, QUIET))
    logCheckoutStep('creation_completed', { productId, checkoutId: snapshot.checkoutId })
    return snapshot
  } catch (error) {
    logCheckoutStep('creation_failed', { productId })
    throw error
  }
}

/**
 * Null means that the credit isn't known, either for want of data or because the service answers
 * 403. Other failures are thrown: askAbout then stops with the record untouched, while placeOrder
 * turns them into null and goes on.
 */
async function readSmsCredit(businessId: string): Promise<number | null> {
  try {
    const { data } = await smsApi.getSmsBalance({ businessId }, QUIET)
    return data ? getFreeCredit(data) : null
  } catch (error) {
    if (getHttpStatus(error) === 403) return null
    throw error
  }
}

/** A refusal says that the purchase is over, and that no such one can be begun: its product is off sale, say. */
const unlessOver = <Answer>(question: Promise<Answer>): Promise<Answer | null> =>
  question.catch((error) => {
    const code = classifyCheckoutError(error)
    if (code === 'invalid' || code === 'conflict') return null
    throw error
  })

/**
 * Expects its caller to hold the lock, since it rewrites or forgets the record. A failure other
 * than a refusal is thrown before either happens, so the purchase can be asked about again.
 */
async function askAbout(purchase: Purchase): Promise<Purchase | null> {
  const { businessId, product, useWallet } = purchase
  const quotation = unlessOver(fetchCheckoutQuote(businessId, { ...product, useWallet }))
  const [quote, credit] = await Promise.all([quotation, readSmsCredit(businessId)])
  const asks = quote && mayAsk(purchase, quote.paymentRequired, credit)
  // The answer is null both when nothing was posted and when the post was refused; judgePurchase
  // gets the credit as well to decide what that means.
  const answer = asks ? await unlessOver(postCheckout(businessId, purchase)) : null
  const judged = judgePurchase(purchase, answer, credit)
  if (judged) return notePurchase(judged)
  forgetPurchase(purchase)
  return null
}

const inTurn = <Result>({ userId, businessId }: Buyer, task: () => Promise<Result>) =>
  withCheckoutLock(`business:${userId}:${businessId}`, task)

/** How the last purchase stands. What the record doesn't say, the service is asked. */
export async function settlePurchase(buyer: Buyer): Promise<Purchase | null> {
  const purchase = readPurchase(buyer)
  if (!purchase || !needsAnswer(purchase)) return purchase
  return inTurn(buyer, async () => {
    // Another tab may have asked meanwhile.
    const latest = readPurchase(buyer)
    return latest && needsAnswer(latest) ? askAbout(latest) : latest
  })
}

const isSameSplit = (a: CheckoutQuote, b: CheckoutQuote) =>
  a.totalAmount === b.totalAmount && a.walletAmount === b.walletAmount

export interface CheckoutOrder extends Order {
  /** What the page shows: nothing else is bought. */
  seen: { purchase: Purchase | null; split: CheckoutQuote }
}

/** Buys, or goes on with what was begun and not paid. */
export const placeOrder = (buyer: Buyer, { product, useWallet, seen }: CheckoutOrder): Promise<Purchase> =>
  inTurn(buyer, async () => {
    const { businessId } = buyer
    const earlier = readPurchase(buyer)
    // A purchase that is over counts as none. With no record on either side, both notedAt values
    // are undefined and the order goes on.
    const shown = seen.purchase && !isOver(seen.purchase) ? seen.purchase : null
    if (earlier?.notedAt !== shown?.notedAt) throw new CheckoutFlowError('changed')
    const [split, credit] = await Promise.all([
      fetchCheckoutQuote(businessId, { ...product, useWallet }).catch((error) => {
        // Told as it is, a time-out would say that she may have paid.
        throw isOutcomeUnknown(error) ? new CheckoutFlowError('unsent') : error
      }),
      readSmsCredit(businessId).catch(() => null),
    ])
    // With 100 in total and 30 from the wallet on the page, a wallet filled meanwhile may give 50
    // here. Since 50 is not 30, the order stops before anything is posted.
    if (!isSameSplit(split, seen.split)) throw new CheckoutFlowError('changed')
    // It may have been paid after all, from an older page of the gateway.
    if (earlier && hasNewSms(earlier, credit) && getPurchaseStage(await askAbout(earlier)) !== 'order')
      throw new CheckoutFlowError('changed')

    const isSame = earlier && earlier.useWallet === useWallet && isSameProduct(earlier.product, product)
    // Only a repeat of the same order that still needs a payment keeps the earlier snapshot, so it
    // isn't lost if the post below gets no clear answer.
    const snapshot = isSame && split.paymentRequired ? earlier.snapshot : null
    // Noted before the post: if the page closes or the answer is lost, the record still says that
    // an order went out, and with what credit before it.
    const sent = notePurchase({ ...buyer, product, useWallet, snapshot, state: 'sent', creditBefore: credit })
    try {
      return notePurchase({ ...sent, snapshot: await postCheckout(businessId, sent), state: 'told' })
    } catch (error) {
      // A status with a known outcome means that the order was turned down, so the record goes
      // back to what it was. Without that certainty the 'sent' record stays, because the purchase
      // may exist.
      if (getHttpStatus(error) && !isOutcomeUnknown(error)) {
        if (earlier) notePurchase(earlier)
        else forgetPurchase(sent)
      }
      throw error
    }
  })

/** Leaves for the gateway; promises whether it is opening. */
export async function openGateway(purchase: Purchase, returnPath: string): Promise<boolean> {
  const { businessId, product, snapshot } = purchase
  const { productType } = product
  const summaryPath = buildCheckoutUrl(product, returnPath)
  savePaymentReturnDestination({ businessId, destination: returnPath, summaryPath, productType })
  // Before it opens: the page may be gone by the time it has.
  notePurchase({ ...purchase, state: 'atGateway' })
  const isOpening = await openPaymentUrl(snapshot?.paymentUrl)
  // Puts back the purchase as it was passed in, so no record claims a visit to the gateway that
  // didn't take place. A missing paymentUrl ends here too, as openPaymentUrl refuses an undefined
  // address.
  if (!isOpening) notePurchase(purchase)
  return isOpening
}
