/*
 * Runs createCheckoutOnce against a faked service and a stubbed storage, and compares what it
 * resolves or rejects with, how many orders it has posted and which records it leaves. Many cases
 * first save a record, as an earlier visit would have left it, then set the service's answers,
 * then order or ask about the noted purchase. The idea behind them is that a posting may begin a
 * second purchase, so an end is told as unclear where the first may have been paid. Date.now
 * stands still at NOW, so polling times can be checked exactly.
 */
import { QueryClient } from '@tanstack/react-query'
import { AxiosError } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { checkoutQueryKeys } from '@/session/query-keys'
import { useSessionStore } from '@/session/session.store'
import { useWorkspaceStore } from '@/session/workspace.store'
import type { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { readPaymentReturnDestination, savePaymentReturnDestination } from '../gateway/payment-return-destination'
import type { CheckoutQuote, CheckoutSnapshot } from './checkout-answers'
import { type CheckoutOrder, createCheckoutOnce } from './checkout-creation'
import { classifyCheckoutError } from './checkout-errors'
import { INTENT, INTENT_KEY, SNAPSHOT, stubStorage } from './checkout-fixtures'
import { buildCheckoutUrl, parseCheckoutProduct } from './checkout-product'
import {
  applyCheckoutResult,
  type CheckoutIntent,
  leaveUnclearEnd,
  noteStanding,
  readCheckoutEnd,
  readCheckoutIntent,
  readCheckoutStopRecord,
  readRecordsOfProduct,
  readUnclearEnd,
  removeUnclearEnd,
  saveCheckoutIntent,
  saveUnclearEnd,
} from './checkout-records'
import { installCheckoutBusinessCleanup } from './checkout-storage'

// vi.hoisted lifts this above the imports, so the address is set before a module can read it while
// loading. The returnUrl expected further down starts with it.
vi.hoisted(() => vi.stubEnv('VITE_WEB_ORIGIN', 'https://app.example'))

const { userId, businessId, product } = INTENT
const purchase = { userId, businessId, product, useWallet: true }
const NOW = 1_000_000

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
const snapshot = (changes: object = {}) => ok({ ...SNAPSHOT, ...changes })
const QUOTATION = 'GET /v1/business/b1/checkout/quote'
const CREATION = 'POST /v1/business/b1/checkout'
const LEDGER = 'GET /v1/business/b1/wallet/ledger'
const SMS_BALANCE = 'GET /v1/business/b1/sms/balance'
const SMS_SUMMARY = 'GET /v1/business/b1/sms/reports/summary'
/**
 * 30 credits left and 970 messages sent make 1000, the earlierSupply in leftUnpaid: unless a case
 * says otherwise, the salon has got no SMS since, and the empty ledger shows no package.
 */
const serve = (answer: FakeAnswer, quoted: object = {}) =>
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok({ ...QUOTE, ...quoted }),
    [CREATION]: () => answer,
    [LEDGER]: () => ok([]),
    [SMS_BALANCE]: () => ok({ availableCredits: 30 }),
    [SMS_SUMMARY]: () => ok({ totalSent: 970 }),
  })
const failureOfCreation = () => createCheckoutOnce(purchase).then(() => 'none', classifyCheckoutError)

let stored: Record<string, string>
/**
 * Runs the task at once and holds nobody off. That two presses make one order is therefore not the
 * work of this lock.
 */
const lock = vi.fn((_name: string, task: () => unknown) => task())

beforeEach(() => {
  stored = stubStorage()
  vi.stubGlobal('navigator', { onLine: true, locks: { request: lock } })
  // The spy covers Date.now alone; new Date() without an argument would still read the real clock.
  // Hence the dates below are built from NOW.
  vi.spyOn(Date, 'now').mockReturnValue(NOW)
  vi.spyOn(console, 'info').mockImplementation(() => {})
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('the address of a purchase names its product, and nothing else passes for one', () => {
  expect(buildCheckoutUrl(product)).toBe(
    '/payment/checkouts/new?productType=SMS_PACKAGE&productId=p1&returnTo=%2Fsettings%2Fsms',
  )
  const parse = (productType: string, productId: string) =>
    parseCheckoutProduct(new URLSearchParams({ productType, productId }))
  expect(parse('SMS_PACKAGE', ' p1 ')).toEqual(product)
  expect([parse('SMS_PACKAGE', ' '), parse('SMS_PACKAGE', 'x'.repeat(65)), parse('CAR', 'p1')]).toEqual([
    null,
    null,
    null,
  ])
})

test('two presses send one order, under the lock of the business', async () => {
  const { requests, count } = serve(snapshot())
  // Promise.all rejects with the first failure, so both calls have to succeed: the second press
  // shares in the order rather than being turned away.
  await Promise.all([createCheckoutOnce(purchase), createCheckoutOnce(purchase)])
  expect(count(CREATION)).toBe(1)
  expect(requests.at(-1)?.body).toEqual({
    ...product,
    useWallet: true,
    returnUrl: 'https://app.example/payment/checkouts/return',
  })
  expect(lock).toHaveBeenLastCalledWith('kavendo:checkout:v1:business:u:1:b1', expect.anything())
  expect(Object.keys(stored)).toEqual([INTENT_KEY])
})

test('the same purchase is posted as it was begun', async () => {
  const { requests } = serve(snapshot())
  saveCheckoutIntent(INTENT)
  await createCheckoutOnce(purchase)
  expect(requests.at(-1)?.body).toMatchObject({ useWallet: true, returnUrl: INTENT.returnUrl })
})

// Under WAIT, 4000 ms from NOW gives a pollAt of 1_004_000 and 0 gives none, while FAILED ignores
// its 4000. An empty message from the service is replaced by a text of our own, so that the page
// has something to show.
test.each([
  [{ nextAction: 'OPEN_GATEWAY' }, { notice: null, pollAt: null }],
  [
    { nextAction: 'WAIT', retryAfterMs: 4000 },
    { notice: 'پیام', pollAt: NOW + 4000 },
  ],
  [{ nextAction: 'WAIT', retryAfterMs: 0 }, { pollAt: null }],
  [
    { nextAction: 'FAILED', retryAfterMs: 4000, statusMessage: '' },
    { notice: 'خرید انجام نشد', pollAt: null },
  ],
])('after %o the purchase stays open', async (answer, intent) => {
  serve(snapshot(answer))
  await createCheckoutOnce(purchase)
  expect(readCheckoutIntent(purchase)).toMatchObject({ checkoutId: 'c1', checkoutNumber: 1041, ...intent })
})

const HOUR_MS = 3_600_000
const inAnHour = new Date(NOW + HOUR_MS).toISOString()
const ofWallet = { walletAmount: 30, gatewayAmount: 0 }
const walletPaysAll = { ...ofWallet, paymentRequired: false }
const leftUnpaid = { walletAmount: 0, standing: 'payable', earlierSupply: 1000 } as const
const asked = { ...purchase, checkoutId: 'c1' }
const askedOnly = { ...asked, asksOnly: true }
const another = { ...purchase, useWallet: false }
const newFailure = { checkoutId: 'c2', nextAction: 'FAILED' }
const newStop = { checkoutId: 'c2', nextAction: 'CONTACT_SUPPORT' }
const tellEnd = ({ nextAction, checkoutId }: CheckoutSnapshot) => `${nextAction} ${checkoutId}`
const tellReason = (error: CheckoutFlowError) => error.reason

// The columns are the noted changes, the order, changes to the quote, changes to the posted
// answer, the outcome and the number of postings. An answer with c2 means that the posting has
// begun a new purchase, because c1 was over. Zero postings mark cases settled beforehand, as when
// the wallet alone would now pay. Two mean that c1 was asked about first: 'is unpaid, before
// another' hears OPEN_GATEWAY for c1, and then the other order is posted.
test.each<[string, Partial<CheckoutIntent>, CheckoutOrder, object, object, string, number]>([
  ['is asked about', { standing: 'awaited', ...ofWallet }, asked, {}, { nextAction: 'DONE' }, 'DONE c1', 1],
  ['may have bought already', { standing: 'unanswered', ...ofWallet }, asked, {}, {}, 'unclear', 0],
  ['may have bought, opened anew', { standing: 'unanswered', ...ofWallet }, purchase, {}, {}, 'unclear', 0],
  ['was unpaid, and is only asked about', { standing: 'unpaid', ...ofWallet }, askedOnly, {}, {}, 'lapsed', 0],
  ['was replaced', {}, { ...asked, checkoutId: 'c0' }, {}, {}, 'unclear', 0],
  ['was replaced while its amounts showed', {}, { ...asked, checkoutId: 'c0', shown: QUOTE }, {}, {}, 'overtaken', 0],
  ['the wallet would now pay', { standing: 'unpaid' }, asked, walletPaysAll, {}, 'lapsed', 0],
  ['ended without an answer', { standing: 'unanswered', walletAmount: 0 }, asked, walletPaysAll, {}, 'unclear', 0],
  ['gave the wallet its share back', {}, asked, {}, { checkoutId: 'c2' }, 'lapsed', 1],
  ['was looked into and is over', { standing: 'awaited' }, purchase, {}, { checkoutId: 'c2' }, 'unclear', 1],
  ['may be paid, while a new one fails', {}, asked, {}, { ...newFailure, walletAmount: 0 }, 'unclear', 1],
  ['may be paid, while a new one is stopped', {}, asked, {}, { ...newStop, walletAmount: 0 }, 'unclear', 1],
  ['may be paid without the wallet', { walletAmount: 0 }, asked, {}, { checkoutId: 'c2' }, 'unclear', 1],
  ['was left unpaid', leftUnpaid, asked, {}, { checkoutId: 'c2' }, 'lapsed', 1],
  ['is over before its time', { expiresAt: inAnHour }, asked, {}, { checkoutId: 'c2' }, 'unclear', 1],
  ['gave back what was not spent since', {}, asked, {}, { checkoutId: 'c2', walletAmount: 9 }, 'lapsed', 1],
  ['kept the share', {}, asked, {}, { checkoutId: 'c2', walletAmount: 0 }, 'unclear', 1],
  ['kept the share, opened anew', {}, purchase, {}, { checkoutId: 'c2', walletAmount: 0 }, 'unclear', 1],
  ['is paid, before another', {}, another, {}, { nextAction: 'DONE' }, 'DONE c1', 1],
  ['is unpaid, before another', {}, another, {}, {}, 'OPEN_GATEWAY c1', 2],
  ['has lapsed, opened anew', {}, purchase, {}, { checkoutId: 'c2' }, 'OPEN_GATEWAY c2', 2],
])('a noted purchase that %s', async (_, noted, order, quoted, answer, end, posts) => {
  saveCheckoutIntent({ ...INTENT, ...noted })
  const { count } = serve(snapshot(answer), quoted)
  expect(await createCheckoutOnce(order).then(tellEnd, tellReason)).toBe(end)
  expect(count(CREATION)).toBe(posts)
})

// In all three rows the supply stays at 1000, so the SMS give no sign of a payment. What decides
// is who could have paid: a tab back from its own gateway can tell, while a gateway open in
// another tab leaves it open.
test.each([
  ['this tab is back from', {}, 'lapsed'],
  ['another tab has open', {}, 'unclear'],
  ['another tab has open', { nextAction: 'FAILED' }, 'unclear'],
])('a purchase that was unpaid, and whose gateway %s, is over: after %o it counts as %s', async (tab, heard, end) => {
  saveCheckoutIntent({ ...INTENT, walletAmount: 0, earlierSupply: 1000 })
  noteStanding(purchase, 'c1', 'atGateway')
  // sessionStorage belongs to one tab. Without this mark the tab looks like one that has not been
  // to the gateway itself.
  if (tab === 'another tab has open') sessionStorage.removeItem('kavendo:gateway-trip')
  serve(snapshot({ walletAmount: 0, ...heard }))
  await createCheckoutOnce(asked)
  serve(snapshot({ checkoutId: 'c2' }))
  expect(await createCheckoutOnce(asked).then(tellEnd, tellReason)).toBe(end)
})

// Supply is credits left plus messages sent, against the 1000 noted earlier. With 20 + 970 = 990
// nothing has come in, and the purchase has lapsed. With 50 + 970 = 1020 something has, though
// most of it is spent, so it stays unclear. If the supply is unknown then or now, or the purchase
// is over before its time, the sum proves nothing.
test.each<[string, Partial<CheckoutIntent>, FakeAnswer, number | null, string]>([
  ['has spent some', {}, ok({ availableCredits: 20 }), 990, 'lapsed'],
  ['has spent some, before its time', { expiresAt: inAnHour }, ok({ availableCredits: 20 }), 990, 'unclear'],
  ['has got a package and spent most of it', {}, ok({ availableCredits: 50 }), 1020, 'unclear'],
  ['doesn’t tell', {}, ok(null), null, 'unclear'],
  ['hadn’t told before', { earlierSupply: null }, ok({ availableCredits: 20 }), 990, 'unclear'],
])('a purchase that was left unpaid is over, and the salon %s', async (_, noted, balance, supply, end) => {
  saveCheckoutIntent({ ...INTENT, ...leftUnpaid, ...noted })
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok(QUOTE),
    [CREATION]: () => snapshot({ checkoutId: 'c2' }),
    [SMS_BALANCE]: () => balance,
    [SMS_SUMMARY]: () => ok({ totalSent: 970 }),
  })
  expect(await createCheckoutOnce(asked).then(tellEnd, tellReason)).toBe(end)
  // For the purchase that asking has begun.
  expect(readCheckoutIntent(purchase)?.earlierSupply).toBe(supply)
})

const lineOf = (direction: string, hoursAgo: number) => ({
  direction,
  postedAt: new Date(NOW - hoursAgo * HOUR_MS).toISOString(),
})

const quietWallet = ok([lineOf('debit', 1), lineOf('credit', 48)])

// c2 can draw on the wallet because c1 gave its share back or because money was added since, and
// the ledger tells which. A last credit 48 hours ago speaks for the first, one 2 hours ago leaves
// it open. Ten debits may hide an older credit. If the wallet could have paid all of c1, or had no
// share in it, a returned share cannot prove the end.
test.each<[string, Partial<CheckoutIntent>, FakeAnswer, string]>([
  ['was filled last long ago', {}, quietWallet, 'lapsed'],
  ['was filled since', {}, ok([lineOf('debit', 1), lineOf('credit', 2)]), 'unclear'],
  ['has moved too often to tell', {}, ok(Array(10).fill(lineOf('debit', 1))), 'unclear'],
  ['has a ledger that can’t be read', {}, 'lost', 'unclear'],
  ['may have paid it all and kept a rest', ofWallet, quietWallet, 'unclear'],
  ['had no share in it', { walletAmount: 0 }, quietWallet, 'unclear'],
])('an unanswered purchase that is over, and a wallet that %s', async (_, noted, lines, end) => {
  saveCheckoutIntent({ ...INTENT, standing: 'unanswered', expiresAt: new Date(NOW).toISOString(), ...noted })
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok(QUOTE),
    [CREATION]: () => snapshot({ checkoutId: 'c2' }),
    [LEDGER]: () => {
      // A reload now must not lead to the order.
      expect(readUnclearEnd(purchase)).not.toBeNull()
      return lines
    },
  })
  expect(await createCheckoutOnce(asked).then(tellEnd, tellReason)).toBe(end)
  expect(readUnclearEnd(purchase) !== null).toBe(end === 'unclear')
})

const packageLine = { ...lineOf('debit', 0), id: 'l2', entryType: 'SMS package', sourceType: 'payment' }
const usageLine = { ...packageLine, id: 'l3', entryType: 'sms_usage' }

// l1 was in the ledger before the purchase, so it is nothing new. A new package line means that c1
// may be paid, and another posting could buy a second one; ten new lines may hide such a line.
// Both end as unclear without a posting. A ledger that gives no answer settles nothing, so the
// intent stays as it was.
test.each<[string, FakeAnswer, string, number]>([
  ['nothing new', ok([{ ...packageLine, id: 'l1' }]), 'DONE c1', 1],
  ['another kind of payment', ok([usageLine]), 'DONE c1', 1],
  ['a package', ok([usageLine, packageLine]), 'unclear', 0],
  ['more than it tells at once', ok(Array(10).fill(usageLine)), 'unclear', 0],
  ['no answer', 'lost', 'offline', 0],
])(
  'what the wallet pays is asked about only if that can’t buy again: the ledger has %s',
  async (_, lines, end, posts) => {
    const ofLedger = { expiresAt: inAnHour, earlierLineIds: ['l1'] }
    const awaited: CheckoutIntent = { ...INTENT, ...ofWallet, ...ofLedger, standing: 'awaited' }
    saveCheckoutIntent(awaited)
    const { count } = installFakeService(apiClient.instance, {
      [QUOTATION]: () => ok({ ...QUOTE, ...walletPaysAll }),
      [CREATION]: () => snapshot({ nextAction: 'DONE' }),
      [LEDGER]: () => lines,
    })
    expect(await createCheckoutOnce(asked).then(tellEnd, classifyCheckoutError)).toBe(end)
    expect(count(CREATION)).toBe(posts)
    expect(readCheckoutIntent(purchase)).toEqual(end === 'offline' ? awaited : null)
  },
)

test('a noted purchase that is refused bars no other', async () => {
  saveCheckoutIntent(INTENT)
  serve({ status: 422 })
  expect(await createCheckoutOnce(asked).then(tellEnd, tellReason)).toBe('lapsed')
  expect(readCheckoutIntent(purchase)).toBeNull()
})

// Where the wallet alone pays, no gateway stands between posting and charge, so a lost, failed or
// unreadable answer may hide a payment. A 422 is a clear refusal. With 20 left for the gateway a
// lost answer is plain offline, since she has not paid there yet.
test.each<[FakeAnswer, object, string]>([
  ['lost', walletPaysAll, 'unclear'],
  [{ status: 500 }, walletPaysAll, 'unclear'],
  [{ status: 200, data: {} }, walletPaysAll, 'unclear'],
  [{ status: 422 }, walletPaysAll, 'invalid'],
  ['lost', {}, 'offline'],
])('a first answer that is missing (%o) is unclear where the wallet alone pays: %o', async (answer, quoted, code) => {
  serve(answer, quoted)
  expect(await createCheckoutOnce(purchase).then(tellEnd, classifyCheckoutError)).toBe(code)
  expect(readUnclearEnd(purchase) !== null).toBe(code === 'unclear')
})

test('once an unclear end is left behind, a refusal of the next purchase is told as one', async () => {
  const answers: FakeAnswer[] = ['lost', { status: 409 }, { status: 403 }]
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok({ ...QUOTE, ...walletPaysAll }),
    [CREATION]: () => answers.shift() ?? { status: 500 },
  })
  expect(await failureOfCreation()).toBe('unclear')
  removeUnclearEnd(purchase)
  // The awaits in the array run one after the other, so the 409 goes to the first and the 403 to
  // the second.
  expect([await failureOfCreation(), await failureOfCreation()]).toEqual(['conflict', 'forbidden'])
  expect(readUnclearEnd(purchase)).toBeNull()
})

test('what the wallet pays is charged only if its buyer has read the amounts', async () => {
  const { count } = serve(snapshot({ nextAction: 'DONE' }), walletPaysAll)
  const buyHavingRead = (shown: CheckoutQuote) => createCheckoutOnce({ ...purchase, shown }).then(tellEnd, tellReason)
  // The page showed 10 and 20, the service now quotes 30 and 0. The count is read after the
  // awaited order, so 0 proves that nothing was posted.
  expect([await buyHavingRead(QUOTE), count(CREATION)]).toEqual(['newSplit', 0])
  expect(await buyHavingRead({ ...QUOTE, ...walletPaysAll })).toBe('DONE c1')
})

test('with a slow ledger a purchase that is awaited does not pass for an earlier one', async () => {
  const lines: object[] = []
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok({ ...QUOTE, ...walletPaysAll }),
    [LEDGER]: async () => {
      // Reads the lines after 20 ms, not when asked. If the order were posted without waiting for
      // the ledger, l2 would count as an earlier line, and a later question could overlook the
      // package and post again.
      await new Promise((resolve) => setTimeout(resolve, 20))
      return ok([...lines])
    },
    [CREATION]: () => {
      lines.push(packageLine)
      return snapshot({ nextAction: 'WAIT' })
    },
  })
  await createCheckoutOnce(purchase)
  expect(readCheckoutIntent(purchase)?.earlierLineIds).toEqual([])
})

// Without a split nobody knows whether the wallet alone would pay, so both a new order and a
// question stop before the posting. Nothing has been sent, hence no unclear end.
test.each<FakeAnswer>(['lost', { status: 504 }])(
  'when the split can’t be read (%o) nothing is bought, and nothing counts as unclear',
  async (answer) => {
    const { count } = installFakeService(apiClient.instance, {
      [QUOTATION]: () => answer,
      [CREATION]: () => snapshot(),
    })
    expect(await failureOfCreation()).toBe('offline')
    const awaited = { ...INTENT, ...ofWallet, standing: 'awaited' } as const
    saveCheckoutIntent(awaited)
    await expect(createCheckoutOnce(asked)).rejects.toThrow()
    expect([readCheckoutIntent(purchase), readUnclearEnd(purchase), count(CREATION)]).toEqual([awaited, null, 0])
  },
)

// The mark belongs to the buyer, not to one product or split: it bars the same product without the
// wallet, and the records read for p2 show the end of p1.
test('after an unclear end no tab buys anything until that is left behind', async () => {
  saveCheckoutIntent({ ...INTENT, ...ofWallet, standing: 'unanswered', checkoutNumber: 1041 })
  const { count } = serve(snapshot())
  const buyAnother = () => createCheckoutOnce(another).then(tellEnd, tellReason)
  expect(await createCheckoutOnce(asked).then(tellEnd, tellReason)).toBe('unclear')
  expect(await buyAnother()).toBe('unclear')
  expect(readRecordsOfProduct(purchase, { ...product, productId: 'p2' }).unclearEnd).toMatchObject({
    product,
    checkoutNumber: 1041,
  })
  expect(count(CREATION)).toBe(0)
  removeUnclearEnd(purchase)
  expect(await buyAnother()).toBe('OPEN_GATEWAY c1')
  expect(readUnclearEnd(purchase)).toBeNull()
})

const other = { ...purchase, product: { ...product, productId: 'p2' } }
/** It stands in the way of all others. */
const serveOnlyThePurchase = (quoted: object = {}) =>
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok({ ...QUOTE, ...quoted }),
    [CREATION]: ({ body }) =>
      JSON.stringify(body).includes('"p1"') ? snapshot({ nextAction: 'DONE' }) : { status: 409 },
  })

// leaveUnclearEnd lifts the bar but keeps enough to ask about the purchase later. The 409 for p2
// then leads to a posting of p1, whose answer is told in place of the conflict.
test('a refusal because of an open purchase leads to the one that was left without an answer', async () => {
  const { requests } = serveOnlyThePurchase(walletPaysAll)
  expect(await createCheckoutOnce(other).then(tellEnd, classifyCheckoutError)).toBe('conflict')
  saveUnclearEnd(purchase)
  leaveUnclearEnd(purchase)
  expect(await createCheckoutOnce(other).then(tellEnd, classifyCheckoutError)).toBe('DONE c1')
  expect(requests.at(-1)?.body).toMatchObject({ productId: 'p1', useWallet: true })
  // Once it is told, it is asked about no more.
  expect(await createCheckoutOnce(other).then(tellEnd, classifyCheckoutError)).toBe('conflict')
})

// The mark holds number 1041 and the answer brings 1042: the posting has begun a new purchase, so
// how the old one ended was not heard.
test('one that ends just then, unheard, may have been paid', async () => {
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok(QUOTE),
    [CREATION]: ({ body }) =>
      JSON.stringify(body).includes('"p1"') ? snapshot({ checkoutId: 'c2', checkoutNumber: 1042 }) : { status: 409 },
  })
  saveUnclearEnd({ ...purchase, checkoutNumber: 1041 })
  leaveUnclearEnd(purchase)
  expect(await createCheckoutOnce(other).then(tellEnd, classifyCheckoutError)).toBe('unclear')
})

test.each([
  ['payable', undefined],
  ['unanswered', 'unanswered'],
] as const)(
  'so does the refusal of a question about another one, which stays noted if in doubt: %s',
  async (standing, noted) => {
    serveOnlyThePurchase()
    saveCheckoutIntent({ ...INTENT, product: other.product, checkoutId: 'c2', standing })
    saveUnclearEnd(purchase)
    leaveUnclearEnd(purchase)
    expect(await createCheckoutOnce({ ...other, checkoutId: 'c2' }).then(tellEnd, classifyCheckoutError)).toBe(
      'DONE c1',
    )
    // A payable purchase whose question is refused is dropped; an unanswered one may have been
    // paid, so it has to stay noted.
    expect(readCheckoutIntent(purchase)?.standing).toBe(noted)
  },
)

// The mark is looked at from inside the posting. If the page were closed at that moment, the next
// visit would still find it; the answer DONE takes it away.
test('what the wallet pays counts as unclear until its answer is here', async () => {
  let isNoted = false
  installFakeService(apiClient.instance, {
    [QUOTATION]: () => ok({ ...QUOTE, ...walletPaysAll }),
    [CREATION]: () => {
      isNoted = readUnclearEnd(purchase) !== null
      return snapshot({ nextAction: 'DONE' })
    },
  })
  await createCheckoutOnce(purchase)
  expect([isNoted, readUnclearEnd(purchase)]).toEqual([true, null])
})

// The noted pollAt lies 10_000_000 ms ahead, as after a clock was set back. Reading caps it at
// 4000 ms from now, so the page does not wait for hours.
test('a clock that is put right while a purchase is awaited does not prolong that', () => {
  saveCheckoutIntent({ ...INTENT, standing: 'awaited', pollAt: NOW + 10_000_000, retryAfterMs: 4000 })
  expect(readRecordsOfProduct(purchase, product).intent?.pollAt).toBe(NOW + 4000)
})

// The question about c1 has begun c2, which nobody ordered. The same WAIT after a real order would
// set pollAt to 1_004_000; here it stays null, so the page does not go on posting for it.
test('a purchase that a mere check has begun is not asked about again by itself', async () => {
  saveCheckoutIntent(INTENT)
  serve(snapshot({ nextAction: 'WAIT', retryAfterMs: 4000, checkoutId: 'c2' }))
  expect(await createCheckoutOnce(asked).then(tellEnd, tellReason)).toBe('lapsed')
  expect(readCheckoutIntent(purchase)).toMatchObject({ checkoutId: 'c2', pollAt: null })
})

test('the service tells an end once, and every tab that asks about it hears it', async () => {
  saveCheckoutIntent({ ...INTENT, ...ofWallet, standing: 'awaited' })
  const { count } = serve(snapshot({ nextAction: 'DONE' }))
  await createCheckoutOnce(asked)
  // The first call has stored the end, and this one finds it there. Posting again after the end
  // could begin another purchase.
  expect(await createCheckoutOnce(asked).then(tellEnd)).toBe('DONE c1')
  expect(count(CREATION)).toBe(1)
})

test('a stop is remembered, also without a message, until a purchase is done', async () => {
  saveCheckoutIntent(INTENT)
  serve(snapshot({ nextAction: 'CONTACT_SUPPORT', statusMessage: '' }))
  await createCheckoutOnce(purchase)
  expect(readCheckoutIntent(purchase)).toBeNull()
  expect(readCheckoutStopRecord(purchase)?.statusMessage).toBe('برای پیگیری با پشتیبانی تماس بگیرید')

  serve(snapshot({ nextAction: 'DONE' }))
  await createCheckoutOnce(purchase)
  expect(Object.keys(stored)).toEqual(['kavendo:checkout:v1:u%3A1:b1:ended'])
})

// DONE alone is no success: with the number 999, the currency IRT, a total of 1.5 or an envelope
// that says success: false, the answer counts as a server error. Such answers, like 408, 500 and a
// lost one, leave open what has happened, hence unanswered. The refusals 403, 409 and 429 leave
// the standing at atGateway.
test.each<[FakeAnswer, string, CheckoutIntent['standing']]>([
  [snapshot({ nextAction: 'DONE', checkoutNumber: 999 }), 'server', 'unanswered'],
  [snapshot({ nextAction: 'DONE', currency: 'IRT' }), 'server', 'unanswered'],
  [snapshot({ nextAction: 'DONE', totalAmount: 1.5 }), 'server', 'unanswered'],
  [{ status: 200, data: { success: false, data: { ...SNAPSHOT, nextAction: 'DONE' } } }, 'server', 'unanswered'],
  [{ status: 403 }, 'forbidden', 'atGateway'],
  [{ status: 409 }, 'conflict', 'atGateway'],
  [{ status: 429 }, 'rateLimit', 'atGateway'],
  [{ status: 500 }, 'server', 'unanswered'],
  [{ status: 408 }, 'server', 'unanswered'],
  ['lost', 'offline', 'unanswered'],
])('a broken or refusing answer (%#) is no success and is not asked again', async (answer, code, standing) => {
  saveCheckoutIntent(INTENT)
  const { count } = serve(answer)
  expect(await failureOfCreation()).toBe(code)
  expect(count(CREATION)).toBe(1)
  expect(readCheckoutIntent(purchase)).toEqual({ ...INTENT, standing })
})

// Like a lost connection, a time-out comes without a response; the code ECONNABORTED, which axios
// gives it, tells the two apart.
test('a time-out is not told as being offline', () => {
  expect(classifyCheckoutError(new AxiosError('late', 'ECONNABORTED'))).toBe('timeout')
})

test.each([
  ['a record that is no JSON', () => Object.assign(stored, { [INTENT_KEY]: '{' }), 'storage'],
  [
    'the record of another user',
    () => Object.assign(stored, { [INTENT_KEY]: JSON.stringify({ ...INTENT, userId: 'u2' }) }),
    'storage',
  ],
  [
    'a storage without room for a record',
    () =>
      Object.assign(Object.getPrototypeOf(stored), {
        // Set on the prototype, so it is not counted among the stored keys. Short values still
        // pass, so a small trial write would not show that a full record has no room.
        setItem: (_: string, value: string) => {
          if (value.length > 500) throw new Error('full')
        },
      }),
    'storage',
  ],
  ['no storage', () => vi.stubGlobal('localStorage', undefined), 'storage'],
  ['no locks', () => vi.stubGlobal('navigator', {}), 'browser'],
])('with %s nothing is bought, and the next press may', async (_, arrange, code) => {
  const { requests } = serve(snapshot())
  arrange()
  expect(await failureOfCreation()).toBe(code)
  expect(requests).toEqual([])
  // Broken and foreign records are gone too; one left in place would stop the next press in the
  // same way.
  expect(stored).toEqual({})
})

test('a change of business keeps what is open there; a sign-out forgets what is over and known', () => {
  const cache = new QueryClient()
  const quoteKey = checkoutQueryKeys.quote(businessId, 'SMS_PACKAGE', 'p1', true)
  const { selectBusinessId } = useWorkspaceStore.getState()
  const countKept = () => [readPaymentReturnDestination(), cache.getQueryData(quoteKey)].filter(Boolean).length
  savePaymentReturnDestination({ businessId, destination: '/wallet', summaryPath: '/wallet' })
  cache.setQueryData(quoteKey, {})
  applyCheckoutResult(INTENT, { ...SNAPSHOT, nextAction: 'DONE' })
  saveCheckoutIntent(INTENT)
  saveUnclearEnd(INTENT)

  installCheckoutBusinessCleanup(cache)
  selectBusinessId(businessId)
  useWorkspaceStore.getState().clearBusinessSelection()
  selectBusinessId(businessId)
  expect(countKept()).toBe(2)
  selectBusinessId('b2')
  expect(countKept()).toBe(0)

  useSessionStore.setState({ isAuthenticated: true })
  expect(readCheckoutEnd(purchase)).not.toBeNull()
  useSessionStore.setState({ isAuthenticated: false })
  // An open intent and an unclear end outlive the sign-out, since they guard against paying twice;
  // an end that is known has no such use.
  expect([readCheckoutEnd(purchase), readCheckoutIntent(purchase)]).toEqual([null, INTENT])
  expect(readUnclearEnd(purchase)).not.toBeNull()
})
