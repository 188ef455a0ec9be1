import { CheckoutProductType } from '@/shared/lib/api/openapi/enumerations'
import type { CreateCheckoutBody } from '@/shared/lib/api/openapi/records/billing'
import { z } from '@/shared/zod'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { beginOwnTrip, readOwnTrip } from '../gateway/gateway-trip'
import { buildCheckoutReturnUrl } from '../gateway/payment-return-destination'
import {
  type CheckoutSnapshot,
  FIRST_CHECKOUT_NUMBER,
  getPollTime,
  isAboutAnother,
  snapshotSchema,
} from './checkout-answers'
import { type CheckoutProduct, isSameProduct, MAX_PRODUCT_ID_LENGTH } from './checkout-product'
import { CHECKOUT_PREFIX, END_RECORD, noteHeardEnd, readUnseenEndId } from './checkout-storage'

// A purchase leaves for the gateway and comes back through a page load, perhaps into another tab. So all tabs share
// what is known of it, and write it only under the lock.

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
const amount = z.int().min(0)

const subjectSchema = z.object({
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
  notice: z.string().nullish(),
  pollAt: z.int().min(0).nullish(),
  retryAfterMs: z.int().min(0).nullish(),
  walletAmount: amount,
  gatewayAmount: amount,
  /** Until when it can be paid. */
  expiresAt: z.string(),
  /** The newest lines of the wallet's ledger from before the wallet was to pay all of it. */
  earlierLineIds: z.array(word).nullish(),
  /** The salon's SMS supply from before a gateway could take money. */
  earlierSupply: z.int().nullish(),
  /**
   * What is known of its money.
   * `unpaid`: there is none, and no gateway that could take any.
   * `payable`: there was none when the service last answered; a gateway can take it.
   * `atGateway`: a gateway was opened since.
   * `awaited`: the service looks for it, or the gateway says that it was paid.
   * `unanswered`: the service was asked, and its answer got lost. The purchase may have ended in any way.
   */
  standing: z.enum(['unpaid', 'payable', 'atGateway', 'awaited', 'unanswered']),
})
const stopSchema = subjectSchema.extend({ checkoutId: word, checkoutNumber, statusMessage: word })
const endSchema = subjectSchema.extend({ snapshot: snapshotSchema })
const tripsSchema = z.object({ userId: word, businessId: word, checkoutId: word, trips: z.array(word) })
const unclearEndSchema = subjectSchema.extend({
  useWallet: z.boolean().default(true),
  checkoutNumber: checkoutNumber.nullish(),
})

/** An intent that the service has not answered yet; it is never stored. */
export type CheckoutRequest = z.infer<typeof requestSchema>
/** A purchase that is open at the service. */
export type CheckoutIntent = z.infer<typeof intentSchema>
/** A purchase that the service has stopped: only support can take it further. */
export type CheckoutStopRecord = z.infer<typeof stopSchema>
/** The purchase that was over last, with the service's last word on it. It is told once: the other tabs read it here. */
export type CheckoutEnd = z.infer<typeof endSchema>
/** A purchase that is over, paid or not. While this is noted no tab buys anything: its buyer may not know of it yet. */
export type UnclearEnd = z.infer<typeof unclearEndSchema>

type RecordName = 'visit' | 'trips' | 'stopped' | 'unclear' | 'left' | typeof END_RECORD

const keyOf = ({ userId, businessId }: Buyer, record: RecordName) =>
  `${CHECKOUT_PREFIX}${encodeURIComponent(userId)}:${encodeURIComponent(businessId)}:${record}`

const isSameBuyer = (a: Buyer, b: Buyer) => a.userId === b.userId && a.businessId === b.businessId

function inStorage<Result>(work: () => Result): Result {
  try {
    return work()
  } catch {
    throw new CheckoutFlowError('storage')
  }
}

function readRecord<Stored extends Buyer>(buyer: Buyer, record: RecordName, schema: z.ZodType<Stored>) {
  return inStorage(() => {
    const text = localStorage.getItem(keyOf(buyer, record))
    if (text === null) return null
    const stored = schema.parse(JSON.parse(text))
    if (!isSameBuyer(stored, buyer)) throw new Error('The record is somebody else’s')
    return stored
  })
}

const writeRecord = (record: RecordName, stored: Buyer): void =>
  inStorage(() => localStorage.setItem(keyOf(stored, record), JSON.stringify(stored)))

const removeRecord = (record: RecordName, buyer: Buyer): void =>
  inStorage(() => localStorage.removeItem(keyOf(buyer, record)))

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
export const readCheckoutIntent = (buyer: Buyer): CheckoutIntent | null => readRecord(buyer, 'visit', intentSchema)

export const saveCheckoutIntent = (intent: CheckoutIntent): void =>
  writeRecord(
    'visit',
    inStorage(() => intentSchema.parse(intent)),
  )

export const removeCheckoutIntent = (buyer: Buyer): void => removeRecord('visit', buyer)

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
  writeRecord('stopped', stop)
}

export const removeCheckoutStopRecord = (buyer: Buyer): void => removeRecord('stopped', buyer)

export const readCheckoutEnd = (buyer: Buyer): CheckoutEnd | null =>
  unlessStorageFails(() => readRecord(buyer, END_RECORD, endSchema))

function saveCheckoutEnd({ userId, businessId, product }: CheckoutRequest, snapshot: CheckoutSnapshot): void {
  const end: CheckoutEnd = { userId, businessId, product, snapshot }
  writeRecord(END_RECORD, end)
}

/** Until its buyer has seen this end, she is offered no other purchase. */
export function readUnseenEnd(buyer: Buyer): CheckoutSnapshot | null {
  const end = readCheckoutEnd(buyer)
  return end && end.snapshot.checkoutId === readUnseenEndId() ? end.snapshot : null
}

export const readUnclearEnd = (buyer: Buyer): UnclearEnd | null =>
  unlessStorageFails(() => readRecord(buyer, 'unclear', unclearEndSchema))

export function saveUnclearEnd({ userId, businessId, product, useWallet, checkoutNumber }: UnclearEnd): void {
  const end: UnclearEnd = { userId, businessId, product, useWallet, checkoutNumber }
  writeRecord('unclear', end)
}

export const removeUnclearEnd = (buyer: Buyer): void => removeRecord('unclear', buyer)

/** It bars nothing more. But the service may hold that purchase still, and refuse every other because of it. */
export function leaveUnclearEnd(buyer: Buyer): void {
  const end = readUnclearEnd(buyer)
  if (end) writeRecord('left', end)
  removeUnclearEnd(buyer)
}

export const readLeftEnd = (buyer: Buyer): UnclearEnd | null =>
  unlessStorageFails(() => readRecord(buyer, 'left', unclearEndSchema))

/**
 * The trips to the gateway that nobody has come back from, the latest last. Each may still end with a payment in another
 * tab, whatever is heard of the others.
 */
function readTrips(buyer: Buyer, checkoutId: string): string[] {
  const noted = unlessStorageFails(() => readRecord(buyer, 'trips', tripsSchema))
  return noted?.checkoutId === checkoutId ? noted.trips : []
}

function saveTrips({ userId, businessId }: Buyer, checkoutId: string, trips: string[]): void {
  const noted: z.infer<typeof tripsSchema> = { userId, businessId, checkoutId, trips }
  unlessStorageFails(() => writeRecord('trips', noted))
}

const beginTrip = (buyer: Buyer, checkoutId: string): void =>
  saveTrips(buyer, checkoutId, [...readTrips(buyer, checkoutId), beginOwnTrip()])

/** This tab is back, and has not paid. */
function endTrip(buyer: Buyer, checkoutId: string): void {
  const trips = readTrips(buyer, checkoutId)
  const others = trips.filter((trip) => trip !== readOwnTrip())
  if (others.length < trips.length) saveTrips(buyer, checkoutId, others)
}

export const hasOpenTrip = (buyer: Buyer, checkoutId: string): boolean => readTrips(buyer, checkoutId).length > 0

/** Another tab has gone to the gateway since: how the trip of this one has ended says nothing of that. */
export function hasLaterTrip(intent: CheckoutIntent): boolean {
  const latest = readTrips(intent, intent.checkoutId).at(-1)
  const own = readOwnTrip()
  return latest !== undefined && own !== null && latest !== own
}

function noteEnd(request: CheckoutRequest, snapshot: CheckoutSnapshot): void {
  saveCheckoutEnd(request, snapshot)
  noteHeardEnd(snapshot.checkoutId)
  if (snapshot.nextAction === 'DONE') removeCheckoutStopRecord(request)
  else saveCheckoutStopRecord(request, snapshot)
  removeRecord('trips', request)
  removeRecord('left', request)
}

/** Brings the records up to date with an answer of the service. */
export function applyCheckoutResult(request: CheckoutRequest | CheckoutIntent, snapshot: CheckoutSnapshot): void {
  const { nextAction, checkoutId, checkoutNumber, retryAfterMs, walletAmount, gatewayAmount, expiresAt } = snapshot
  // The purchase that was asked about is over, and asking has begun this one. Nobody is sent to pay it, or waits for it.
  const isUnaskedFor = 'checkoutId' in request && isAboutAnother(snapshot, request.checkoutId)
  if (nextAction === 'DONE' || nextAction === 'CONTACT_SUPPORT') {
    if (!isUnaskedFor) noteEnd(request, snapshot)
    removeCheckoutIntent(request)
    return
  }
  const opensGateway = nextAction === 'OPEN_GATEWAY'
  if (nextAction !== 'WAIT') endTrip(request, checkoutId)
  const standings = {
    OPEN_GATEWAY: 'payable',
    WAIT: 'awaited',
    FAILED: hasOpenTrip(request, checkoutId) ? 'payable' : 'unpaid',
  } as const
  saveCheckoutIntent({
    ...request,
    checkoutId,
    checkoutNumber,
    notice: opensGateway || isUnaskedFor ? null : snapshot.statusMessage,
    pollAt: isUnaskedFor ? null : getPollTime(snapshot),
    retryAfterMs,
    walletAmount,
    gatewayAmount,
    expiresAt,
    standing: isUnaskedFor ? 'unpaid' : standings[nextAction],
  })
}

/** The service may have its money. Only an answer of the service ends this doubt. */
export const mayBePaid = ({ standing }: CheckoutIntent): boolean => standing === 'awaited' || standing === 'unanswered'

/** For what happens between two answers of the service: a gateway opens, or sends her back and says how it went. */
export function noteStanding(buyer: Buyer, checkoutId: string, standing: 'payable' | 'atGateway' | 'awaited'): void {
  if (standing === 'atGateway') beginTrip(buyer, checkoutId)
  if (standing === 'payable') endTrip(buyer, checkoutId)
  const intent = unlessStorageFails(() => readCheckoutIntent(buyer))
  if (intent?.checkoutId !== checkoutId || mayBePaid(intent)) return
  unlessStorageFails(() => saveCheckoutIntent({ ...intent, standing }))
}

/** What was so before the purchase. Whoever has to find out later how it has ended compares. */
export function noteEarlier(buyer: Buyer, earlier: Pick<CheckoutIntent, 'earlierLineIds' | 'earlierSupply'>): void {
  const intent = readCheckoutIntent(buyer)
  if (intent) saveCheckoutIntent({ ...intent, ...earlier })
}

/** Until the service has said that it is unpaid, its buyer is shown no amount. */
export const isInDoubt = (intent: CheckoutIntent): boolean => intent.standing === 'atGateway' || mayBePaid(intent)

/** Left unpaid until its time was over: the page shows a new order. The press on it still asks about this one first. */
const isAbandoned = (intent: CheckoutIntent) => !mayBePaid(intent) && Date.parse(intent.expiresAt) <= Date.now()

/** Of a clock that ran ahead and was put right since, the time noted may be hours away. */
function limitWait(intent: CheckoutIntent): CheckoutIntent {
  const { pollAt, retryAfterMs } = intent
  return { ...intent, pollAt: pollAt && Math.min(pollAt, Date.now() + (retryAfterMs ?? 0)) }
}

/** The open purchase that the page of a product shows: its own, or any that is in doubt. */
export function readOpenPurchase(buyer: Buyer, product: CheckoutProduct): CheckoutIntent | null {
  const intent = unlessStorageFails(() => readCheckoutIntent(buyer))
  return intent && (isInDoubt(intent) || isSameProduct(intent.product, product)) ? intent : null
}

/** What the page of a product opens with. */
export function readRecordsOfProduct(buyer: Buyer, product: CheckoutProduct) {
  const intent = readOpenPurchase(buyer, product)
  const stop = readCheckoutStopRecord(buyer)
  return {
    intent: intent && !isAbandoned(intent) ? limitWait(intent) : null,
    stop: stop && isSameProduct(stop.product, product) ? stop : null,
    unclearEnd: readUnclearEnd(buyer),
  }
}

export function dropStopOfOtherProduct(buyer: Buyer, product: CheckoutProduct): void {
  const stop = readCheckoutStopRecord(buyer)
  if (stop && !isSameProduct(stop.product, product)) unlessStorageFails(() => removeCheckoutStopRecord(buyer))
}

/** More than any record takes. */
const ROOM = 4096

/** A purchase that could not be remembered is better not begun. */
export function probeCheckoutStorage(): void {
  inStorage(() => {
    localStorage.setItem(`${CHECKOUT_PREFIX}probe`, '1'.repeat(ROOM))
    localStorage.removeItem(`${CHECKOUT_PREFIX}probe`)
  })
}

/** One at a time, across all tabs. */
export async function withCheckoutLock<Result>(name: string, task: () => Promise<Result>): Promise<Result> {
  if (!navigator.locks) throw new CheckoutFlowError('browser')
  return navigator.locks.request(`${CHECKOUT_PREFIX}${name}`, task)
}
