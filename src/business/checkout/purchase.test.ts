/*
 * Checks how placeOrder begins a purchase and how settlePurchase finds out what became of one.
 * Each case sets the quote, the SMS credit and the answer to a posting, and many note a purchase
 * in the stubbed storage first. The outcome is compared as a stage from getPurchaseStage, an error
 * code or the record read back, together with the number of postings. That number matters because
 * posting is also the way to ask, and asking about a purchase that is over begins another.
 */
import { AxiosError } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import type { CheckoutQuote } from './checkout-answers'
import { classifyCheckoutError } from './checkout-errors'
import { PURCHASE, SNAPSHOT, stubStorage } from './checkout-fixtures'
import { placeOrder, settlePurchase } from './purchase'
import { notePurchase, type Purchase, readPurchase } from './purchase-record'
import { getPurchaseStage } from './purchase-rules'

vi.hoisted(() => vi.stubEnv('VITE_WEB_ORIGIN', 'https://app.example'))

const QUOTE: CheckoutQuote = {
  currency: 'IRR',
  catalogAmount: 30,
  discountAmount: 0,
  totalAmount: 30,
  walletAmount: 10,
  gatewayAmount: 20,
  paymentRequired: true,
  gatewayMinimumRials: 1,
  blockingCode: null,
  suggestedAction: 'NONE',
}
const ALL_FROM_WALLET = { walletAmount: 30, gatewayAmount: 0, paymentRequired: false }
const CREATION = 'POST /v1/business/b1/checkout'
const { userId, businessId, product } = PURCHASE
const buyer = { userId, businessId }

const answer = (changes: object = {}) => ok({ ...SNAPSHOT, ...changes })
/**
 * A credit of null is answered with 403, as for someone who may not see the balance. 240 is no
 * more than PURCHASE had before its press, so no SMS have come; 740 is more.
 */
const serve = ({ posted = answer(), quoted = {}, credit = 240 as number | null, waiting = 0 }) =>
  installFakeService(apiClient.instance, {
    'GET /v1/business/b1/checkout/quote': () => ok({ ...QUOTE, ...quoted }),
    'GET /v1/business/b1/sms/balance': () =>
      credit === null ? { status: 403 } : ok({ availableCredits: credit, inQueueSms: waiting }),
    [CREATION]: () => posted,
  })

beforeEach(() => {
  stubStorage()
  vi.stubGlobal('navigator', { onLine: true, locks: { request: (_: string, task: () => unknown) => task() } })
})
afterEach(() => vi.unstubAllGlobals())

const other = answer({ checkoutId: 'c2' })
const refused: FakeAnswer = { status: 422 }
const fromWallet = { snapshot: { ...SNAPSHOT, ...ALL_FROM_WALLET, nextAction: 'WAIT' }, state: 'told' } as const

// The last column shows when mayAsk forbids the posting: no gateway is needed, and the service has
// not said to wait or the SMS have come. For 'over, and off sale' the 422 gives no answer, the
// credit has not risen, so judgePurchase returns null and the stage is 'order'. With a credit of
// 740 the same refusal ends in 'doubt', because the SMS may stem from this purchase.
test.each<[string, Partial<Purchase>, Parameters<typeof serve>[0], stage: string, posts: number]>([
  ['unpaid', {}, {}, 'order', 1],
  ['paid', {}, { posted: answer({ nextAction: 'DONE' }), credit: 740 }, 'ended', 1],
  ['paid, and still looked for', {}, { posted: answer({ nextAction: 'WAIT' }) }, 'waiting', 1],
  ['over without having been paid', {}, { posted: other }, 'order', 1],
  ['over and paid, as a colleague was told', {}, { posted: other, credit: 740 }, 'doubt', 1],
  ['over, and nobody may see whether paid', {}, { posted: other, credit: null }, 'doubt', 1],
  ['over, and off sale', {}, { posted: refused }, 'order', 1],
  ['paid, and off sale', {}, { posted: refused, credit: 740 }, 'doubt', 1],
  ['unpaid, and the wallet was filled since', {}, { quoted: ALL_FROM_WALLET }, 'order', 0],
  ['paid, and the wallet was filled since', {}, { quoted: ALL_FROM_WALLET, credit: 740 }, 'doubt', 0],
  ['begun, without an answer', { state: 'sent', snapshot: null }, {}, 'order', 1],
  ['paid by the wallet, without an answer', { state: 'sent', snapshot: null }, { quoted: ALL_FROM_WALLET }, 'doubt', 0],
  ['the same, and the wallet is empty now', { state: 'sent', snapshot: null }, { credit: 740 }, 'doubt', 1],
  ['waited for', fromWallet, { quoted: ALL_FROM_WALLET, posted: answer({ nextAction: 'WAIT' }) }, 'waiting', 1],
  ['waited for, and the SMS have come', fromWallet, { quoted: ALL_FROM_WALLET, credit: 740 }, 'doubt', 0],
])('a purchase that is %s', async (_, changes, service, stage, posts) => {
  const { count } = serve(service)
  notePurchase({ ...PURCHASE, ...changes })
  expect(getPurchaseStage(await settlePurchase(buyer))).toBe(stage)
  // The record has to agree with the returned purchase, since other tabs and a reload go by the
  // record.
  expect(getPurchaseStage(readPurchase(buyer))).toBe(stage)
  expect(count(CREATION)).toBe(posts)
})

test('messages that wait take their share of what is bought: the credit has risen all the same', async () => {
  // The free credit is 0 - 5 = -5. That is above the -10 noted before, so SMS have come although
  // none are free to send.
  serve({ posted: other, credit: 0, waiting: 5 })
  notePurchase({ ...PURCHASE, creditBefore: -10 })
  expect(getPurchaseStage(await settlePurchase(buyer))).toBe('doubt')
})

const order = (purchase: Purchase | null, split = QUOTE) =>
  placeOrder(buyer, { product, useWallet: true, seen: { purchase, split } })

test('an order is noted before it leaves, and a refusal puts back what was noted earlier', async () => {
  const earlier = notePurchase({ ...PURCHASE, state: 'told' })
  serve({ posted: 'lost' })
  await expect(order(earlier)).rejects.toThrow()
  expect(readPurchase(buyer)).toMatchObject({ state: 'sent' })
  // The lost order has left its own record in state 'sent', so the earlier one is noted afresh. It
  // gets a new notedAt, and the next order has to name this record as the one seen.
  const noted = notePurchase(earlier)
  serve({ posted: { status: 409 } })
  await expect(order(noted)).rejects.toThrow()
  expect(readPurchase(buyer)).toMatchObject({ state: 'told', snapshot: SNAPSHOT })
})

// Where the service may have taken the order, the record stays 'sent'. A refusal with 403, 404 or
// 429 puts back what was there before, which here is nothing, hence undefined.
test.each<[FakeAnswer, string, Purchase['state'] | undefined]>([
  [answer({ nextAction: 'DONE', checkoutNumber: 999 }), 'server', 'sent'],
  [answer({ nextAction: 'DONE', currency: 'IRT' }), 'server', 'sent'],
  [{ status: 200, data: { success: false, data: { ...SNAPSHOT, nextAction: 'DONE' } } }, 'server', 'sent'],
  [{ status: 500 }, 'server', 'sent'],
  [{ status: 408 }, 'server', 'sent'],
  ['lost', 'offline', 'sent'],
  [{ status: 403 }, 'forbidden', undefined],
  [{ status: 404 }, 'invalid', undefined],
  [{ status: 429 }, 'rateLimit', undefined],
])('a broken or refusing answer (%#) is no success, and is not asked for again', async (posted, code, state) => {
  const { count } = serve({ posted })
  expect(await order(null).catch(classifyCheckoutError)).toBe(code)
  expect(count(CREATION)).toBe(1)
  expect(readPurchase(buyer)?.state).toBe(state)
})

test('a time-out is not told as being offline', () => {
  expect(classifyCheckoutError(new AxiosError('late', 'ECONNABORTED'))).toBe('timeout')
})

test.each([
  ['storage', () => vi.stubGlobal('localStorage', undefined)],
  ['browser', () => vi.stubGlobal('navigator', {})],
])('without %s nothing is bought', async (code, arrange) => {
  const { count } = serve({})
  arrange()
  expect(await order(null).catch(classifyCheckoutError)).toBe(code)
  expect(count(CREATION)).toBe(0)
})

test('nothing is bought but what the page shows', async () => {
  const { count } = serve({ posted: answer({ nextAction: 'DONE' }), quoted: ALL_FROM_WALLET })
  await expect(order(null)).rejects.toThrow('changed')
  notePurchase(PURCHASE)
  // The split now matches, but the page has seen no purchase while one is noted, as when another
  // tab has begun it. That too counts as changed.
  await expect(order(null, { ...QUOTE, ...ALL_FROM_WALLET })).rejects.toThrow('changed')
  expect(count(CREATION)).toBe(0)
})

test('what has brought its SMS since is not paid a second time', async () => {
  serve({ posted: answer({ nextAction: 'DONE' }), credit: 740 })
  await expect(order(notePurchase({ ...PURCHASE, state: 'told' }))).rejects.toThrow('changed')
  // The order is turned down, yet the answer DONE is noted for the purchase that was there, so the
  // page can show its end.
  expect(getPurchaseStage(readPurchase(buyer))).toBe('ended')
})

test('what is settled is soon forgotten, and what is open after a day', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const minutes = (states: Partial<Purchase>[]) =>
    states.map((changes) => {
      // Each state is timed from its own notedAt, because the clock has already been moved by the
      // one before. Of 16 minutes, 23 hours and 25 hours, 'told' outlives none, as its limit is 15
      // minutes; the two open ones outlive the first two, as theirs is a day.
      const { notedAt } = notePurchase({ ...PURCHASE, ...changes })
      return [16, 23 * 60, 25 * 60].filter((after) => {
        vi.setSystemTime(notedAt + after * 60_000)
        return readPurchase(buyer)
      }).length
    })
  expect(minutes([{ state: 'told' }, { state: 'atGateway' }, fromWallet])).toEqual([0, 2, 2])
  vi.useRealTimers()
})
