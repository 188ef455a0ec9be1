import { CheckoutProductType } from '@/shared/lib/api/openapi/enumerations'
import type { CreateCheckoutBody } from '@/shared/lib/api/openapi/records/billing'
import { z } from '@/shared/zod'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { buildCheckoutReturnUrl } from '../gateway/payment-return-destination'
import { type CheckoutSnapshot, FIRST_CHECKOUT_NUMBER, getPollTime, leadsToPayingAnother } from './checkout-answers'
import { type CheckoutProduct, isSameProduct, MAX_PRODUCT_ID_LENGTH } from './checkout-product'
import { CHECKOUT_PREFIX, removeRetiredCheckoutKeys } from './checkout-storage'

// A purchase leaves for the gateway and comes back through a page load; meanwhile it lives in the tab's storage.

/** Who buys for which business. Each pair has records of its own. */
export interface Buyer {
  userId: string
  businessId: string
}

export interface Purchase extends Buyer {
  product: CheckoutProduct
  useWallet: boolean
}

const word = z.string().min(1)
const checkoutNumber = z.int().min(FIRST_CHECKOUT_NUMBER)

export const subjectSchema = z.object({
  userId: word,
  businessId: word,
  product: z.object({
    productType: z.enum(CheckoutProductType),
    productId: z.string().trim().min(1).max(MAX_PRODUCT_ID_LENGTH),
  }),
})
const requestSchema = subjectSchema.extend({ version: z.literal(1), useWallet: z.boolean(), returnUrl: z.url() })
const intentSchema = requestSchema.extend({
  checkoutId: word,
  checkoutNumber: checkoutNumber.nullish(),
  paymentUrl: z.string().nullish(),
  notice: z.string().nullish(),
  pollAt: z.int().min(0).nullish(),
  /** The gateway's share. */
  gatewayAmount: z.int().min(0).optional(),
  /** Until when it can be paid. Absent once a check has got no answer: it may have ended in any way. */
  expiresAt: z.string().optional(),
  /** Its gateway was opened, or its outcome is awaited: posting it again only asks, even at a press. */
  mayBePaid: z.boolean().optional(),
})
const stopSchema = subjectSchema.extend({ checkoutId: word, checkoutNumber, statusMessage: word })

/** An intent that the service has not answered yet; it is never stored. */
export type CheckoutRequest = z.infer<typeof requestSchema>
/** A purchase that is open at the service. */
export type CheckoutIntent = z.infer<typeof intentSchema>
/** A purchase that the service has stopped: only support can take it further. */
export type CheckoutStopRecord = z.infer<typeof stopSchema>

const keyOf = ({ userId, businessId }: Buyer, record: 'visit' | 'stopped') =>
  `${CHECKOUT_PREFIX}${encodeURIComponent(userId)}:${encodeURIComponent(businessId)}:${record}`

const isSameBuyer = (a: Buyer, b: Buyer) => a.userId === b.userId && a.businessId === b.businessId

function inStorage<Result>(work: () => Result): Result {
  try {
    return work()
  } catch {
    throw new CheckoutFlowError('storage')
  }
}

function readRecord<Stored extends Buyer>(buyer: Buyer, record: 'visit' | 'stopped', schema: z.ZodType<Stored>) {
  return inStorage(() => {
    const text = sessionStorage.getItem(keyOf(buyer, record))
    if (text === null) return null
    const stored = schema.parse(JSON.parse(text))
    if (!isSameBuyer(stored, buyer)) throw new Error('The record is somebody else’s')
    return stored
  })
}

export const createCheckoutIntent = (purchase: Purchase): CheckoutRequest =>
  requestSchema.parse({ ...purchase, version: 1, returnUrl: buildCheckoutReturnUrl() })

export const toCreateCheckoutBody = ({ product, useWallet, returnUrl }: CheckoutRequest): CreateCheckoutBody => ({
  ...product,
  useWallet,
  returnUrl,
})

export const isSameCheckoutIntent = (a: Purchase, b: Purchase): boolean =>
  isSameBuyer(a, b) && a.useWallet === b.useWallet && isSameProduct(a.product, b.product)

/** Throws for a record that can't be trusted: taken for none, its purchase could be paid a second time. */
export function readCheckoutIntent(buyer: Buyer): CheckoutIntent | null {
  removeRetiredCheckoutKeys()
  return readRecord(buyer, 'visit', intentSchema)
}

export function saveCheckoutIntent(intent: CheckoutIntent): void {
  inStorage(() => {
    const text = JSON.stringify(intentSchema.parse(intent))
    removeRetiredCheckoutKeys()
    sessionStorage.setItem(keyOf(intent, 'visit'), text)
  })
}

export const removeCheckoutIntent = (buyer: Buyer): void =>
  inStorage(() => sessionStorage.removeItem(keyOf(buyer, 'visit')))

/** For work on the records that a screen can do without. */
export function unlessStorageFails<Result>(work: () => Result): Result | null {
  try {
    return work()
  } catch {
    return null
  }
}

export const readCheckoutStopRecord = (buyer: Buyer): CheckoutStopRecord | null =>
  unlessStorageFails(() => readRecord(buyer, 'stopped', stopSchema))

function saveCheckoutStopRecord(request: CheckoutRequest, snapshot: CheckoutSnapshot): void {
  const { userId, businessId, product } = request
  const { checkoutId, checkoutNumber, statusMessage } = snapshot
  const stop: CheckoutStopRecord = { userId, businessId, product, checkoutId, checkoutNumber, statusMessage }
  inStorage(() => sessionStorage.setItem(keyOf(request, 'stopped'), JSON.stringify(stop)))
}

export const removeCheckoutStopRecord = (buyer: Buyer): void =>
  inStorage(() => sessionStorage.removeItem(keyOf(buyer, 'stopped')))

/** Whether an answer is about a purchase that nobody has asked for: the one that may be paid has ended meanwhile. */
export const isUnaskedFor = (request: CheckoutRequest | CheckoutIntent, snapshot: CheckoutSnapshot): boolean =>
  'checkoutId' in request && request.mayBePaid === true && leadsToPayingAnother(snapshot, request.checkoutId)

/** Brings the records up to date with an answer of the service. */
export function applyCheckoutResult(request: CheckoutRequest | CheckoutIntent, snapshot: CheckoutSnapshot): void {
  const { nextAction, checkoutId, checkoutNumber, gatewayAmount } = snapshot
  if (nextAction === 'DONE' || nextAction === 'CONTACT_SUPPORT') {
    if (nextAction === 'DONE') removeCheckoutStopRecord(request)
    else saveCheckoutStopRecord(request, snapshot)
    removeCheckoutIntent(request)
    return
  }
  const opensGateway = nextAction === 'OPEN_GATEWAY'
  const isAskedFor = !isUnaskedFor(request, snapshot)
  saveCheckoutIntent({
    ...request,
    checkoutId,
    checkoutNumber,
    paymentUrl: opensGateway ? snapshot.paymentUrl : null,
    notice: opensGateway ? null : snapshot.statusMessage,
    pollAt: isAskedFor ? getPollTime(snapshot) : null,
    gatewayAmount,
    expiresAt: snapshot.expiresAt,
    mayBePaid: isAskedFor && nextAction !== 'FAILED',
  })
}

/** Noted before the service is asked about a purchase, as the answer may get lost. */
export function noteCheckoutMayBePaid(buyer: Buyer): void {
  const intent = readCheckoutIntent(buyer)
  if (intent) saveCheckoutIntent({ ...intent, mayBePaid: true, expiresAt: undefined })
}

/** What is stored about one product. */
export function readRecordsOfProduct(buyer: Buyer, product: CheckoutProduct) {
  const keepOwn = <Stored extends { product: CheckoutProduct }>(stored: Stored | null) =>
    stored && isSameProduct(stored.product, product) ? stored : null
  return {
    intent: keepOwn(unlessStorageFails(() => readCheckoutIntent(buyer))),
    stop: keepOwn(readCheckoutStopRecord(buyer)),
  }
}

export function dropRecordsOfOtherProducts(buyer: Buyer, product: CheckoutProduct): void {
  const isOther = (stored: { product: CheckoutProduct } | null) => stored && !isSameProduct(stored.product, product)
  unlessStorageFails(() => {
    if (isOther(readCheckoutStopRecord(buyer))) removeCheckoutStopRecord(buyer)
    const intent = readCheckoutIntent(buyer)
    // Looking at another package doesn't undo a payment.
    if (isOther(intent) && !intent?.mayBePaid) removeCheckoutIntent(buyer)
  })
}

/** A purchase that could not be remembered is better not begun. */
export function probeCheckoutStorage(): void {
  inStorage(() => {
    sessionStorage.setItem(`${CHECKOUT_PREFIX}probe`, '1')
    sessionStorage.removeItem(`${CHECKOUT_PREFIX}probe`)
  })
}

/** One at a time, across all tabs. */
export async function withCheckoutLock<Result>(name: string, task: () => Promise<Result>): Promise<Result> {
  if (!navigator.locks) throw new CheckoutFlowError('browser')
  return navigator.locks.request(`${CHECKOUT_PREFIX}${name}`, task)
}
