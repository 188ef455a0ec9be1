import { QueryClient } from '@tanstack/react-query'
import { AxiosError } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { checkoutQueryKeys } from '@/session/query-keys'
import { useWorkspaceStore } from '@/session/workspace.store'
import { readPaymentReturnDestination, savePaymentReturnDestination } from '../gateway/payment-return-destination'
import { createCheckoutOnce } from './checkout.mutations'
import { classifyCheckoutError } from './checkout-errors'
import { INTENT, INTENT_KEY, stubSessionStorage } from './checkout-fixtures'
import { buildCheckoutUrl, parseCheckoutProduct } from './checkout-product'
import { readCheckoutIntent, readCheckoutStopRecord, saveCheckoutIntent } from './checkout-records'
import { installCheckoutBusinessCleanup } from './checkout-storage'

vi.hoisted(() => vi.stubEnv('VITE_WEB_ORIGIN', 'https://app.example'))

const { userId, businessId, product } = INTENT
const purchase = { userId, businessId, product, useWallet: true }
const NOW = 1_000_000

const SNAPSHOT = {
  ...product,
  checkoutId: 'c1',
  checkoutNumber: 1041,
  nextAction: 'OPEN_GATEWAY',
  status: 'OPEN',
  paymentState: 'PENDING',
  walletReservationStatus: null,
  fulfillmentStatus: 'PENDING',
  currency: 'IRR',
  totalAmount: 30,
  walletAmount: 10,
  gatewayAmount: 20,
  paymentRequired: true,
  paymentUrl: 'https://pay.example/v1/payment/redirect/a',
  paymentReference: null,
  expiresAt: '',
  reconciliationInProgress: false,
  userActionRequired: true,
  statusMessage: 'پیام',
}

const snapshot = (changes: object = {}) => ok({ ...SNAPSHOT, ...changes })
const serve = (answer: FakeAnswer) =>
  installFakeService(apiClient.instance, { 'POST /v1/business/b1/checkout': () => answer })
const failureOfCreation = () => createCheckoutOnce(purchase).then(() => 'none', classifyCheckoutError)

let stored: Record<string, string>
const lock = vi.fn((_name: string, task: () => unknown) => task())

beforeEach(() => {
  stored = stubSessionStorage()
  vi.stubGlobal('navigator', { onLine: true, locks: { request: lock } })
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

test('two presses send one request, under the lock of the business', async () => {
  const { requests } = serve(snapshot())
  await Promise.all([createCheckoutOnce(purchase), createCheckoutOnce(purchase)])
  expect(requests.map(({ body }) => body)).toEqual([
    { ...product, useWallet: true, returnUrl: 'https://app.example/payment/checkouts/return' },
  ])
  expect(lock).toHaveBeenLastCalledWith('kavendo:checkout:v1:business:u:1:b1', expect.anything())
  expect(Object.keys(stored)).toEqual([INTENT_KEY])
})

test('the same purchase is posted as it was begun; another begins anew', async () => {
  const { requests } = serve(snapshot())
  saveCheckoutIntent(INTENT)
  await createCheckoutOnce(purchase)
  await createCheckoutOnce({ ...purchase, useWallet: false })
  expect(requests.map(({ body }) => body)).toMatchObject([
    { useWallet: true, returnUrl: INTENT.returnUrl },
    { useWallet: false, returnUrl: 'https://app.example/payment/checkouts/return' },
  ])
})

test.each([
  [{ nextAction: 'OPEN_GATEWAY' }, { paymentUrl: SNAPSHOT.paymentUrl, notice: null, pollAt: null }],
  [
    { nextAction: 'WAIT', retryAfterMs: 4000 },
    { paymentUrl: null, notice: 'پیام', pollAt: NOW + 4000 },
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

test('a purchase that a mere check has begun is not asked about again by itself', async () => {
  saveCheckoutIntent({ ...INTENT, mayBePaid: true })
  serve(snapshot({ nextAction: 'WAIT', retryAfterMs: 4000, checkoutId: 'c2' }))
  expect(await failureOfCreation()).toBe('invalid')
  expect(readCheckoutIntent(purchase)).toMatchObject({ checkoutId: 'c2', pollAt: null })
})

test('a stop is remembered, also without a message, until a purchase is done', async () => {
  saveCheckoutIntent(INTENT)
  serve(snapshot({ nextAction: 'CONTACT_SUPPORT', statusMessage: '' }))
  await createCheckoutOnce(purchase)
  expect(readCheckoutIntent(purchase)).toBeNull()
  expect(readCheckoutStopRecord(purchase)?.statusMessage).toBe('برای پیگیری با پشتیبانی تماس بگیرید')

  serve(snapshot({ nextAction: 'DONE' }))
  await createCheckoutOnce(purchase)
  expect(Object.keys(stored)).toEqual([])
})

test.each<[FakeAnswer, string]>([
  [snapshot({ nextAction: 'DONE', checkoutNumber: 999 }), 'server'],
  [snapshot({ nextAction: 'DONE', currency: 'IRT' }), 'server'],
  [snapshot({ nextAction: 'DONE', totalAmount: 1.5 }), 'server'],
  [{ status: 200, data: { success: false, data: { ...SNAPSHOT, nextAction: 'DONE' } } }, 'server'],
  [{ status: 500 }, 'server'],
  [{ status: 408 }, 'server'],
  [{ status: 403 }, 'forbidden'],
  [{ status: 404 }, 'invalid'],
  [{ status: 409 }, 'conflict'],
  [{ status: 429 }, 'rateLimit'],
  ['lost', 'offline'],
])('a broken or refusing answer (%#) is no success, is not asked again and changes no record', async (answer, code) => {
  saveCheckoutIntent(INTENT)
  const { requests } = serve(answer)
  expect(await failureOfCreation()).toBe(code)
  expect(requests).toHaveLength(1)
  expect(readCheckoutIntent(purchase)).toEqual({ ...INTENT, mayBePaid: true })
})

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
  ['no storage', () => vi.stubGlobal('sessionStorage', undefined), 'storage'],
  ['no locks', () => vi.stubGlobal('navigator', {}), 'browser'],
])('with %s nothing is bought', async (_, arrange, code) => {
  const { requests } = serve(snapshot())
  arrange()
  expect(await failureOfCreation()).toBe(code)
  expect(requests).toEqual([])
})

test('the first business finds the purchase; a change of business forgets it', () => {
  const cache = new QueryClient()
  const quoteKey = checkoutQueryKeys.quote(businessId, 'SMS_PACKAGE', 'p1', true)
  const { selectBusinessId } = useWorkspaceStore.getState()
  saveCheckoutIntent(INTENT)
  savePaymentReturnDestination({ businessId, destination: '/wallet', summaryPath: '/wallet' })
  cache.setQueryData(quoteKey, {})
  const countKept = () =>
    [readCheckoutIntent(purchase), readPaymentReturnDestination(), cache.getQueryData(quoteKey)].filter(Boolean).length

  installCheckoutBusinessCleanup(cache)
  selectBusinessId(businessId)
  useWorkspaceStore.getState().clearBusinessSelection()
  selectBusinessId(businessId)
  expect(countKept()).toBe(3)
  selectBusinessId('b2')
  expect(countKept()).toBe(0)
})
