/*
 * Drives the demo app through its HTTP interface, from purchase to gateway and back to the
 * purchase. Asking again for the same product is how a test learns what became of a payment, so
 * buy appears both before and after pay. The tests share one app and one token, and the reset and
 * login before each test keep them independent.
 */
import { beforeEach, expect, test } from 'vitest'
import { owner } from '../accounts'
import { createDemoApp } from '../app'

const app = createDemoApp()
const SALON = '/v1/business/toranj'
let token = ''

/**
 * A body implies POST and its absence GET; archiving passes DELETE because it has a body too. The
 * token is read at each call, so a new login takes effect at once.
 */
async function send(path: string, body?: object, method = body ? 'POST' : 'GET') {
  const headers = { authorization: `Bearer ${token}` }
  return (await app.request(path, { method, headers, body: body && JSON.stringify(body) })).json()
}

const buy = (productId: string) =>
  send(`${SALON}/checkout`, {
    productType: 'SMS_PACKAGE',
    productId,
    useWallet: true,
    returnUrl: 'https://app.example/',
  })
const readBalance = async () => (await send(`${SALON}/wallet`)).data.balance

/** Gives the query with which the gateway sends the browser back. */
async function pay(paymentUrl: string) {
  // Same path as leaveForPayment builds, with the choice of the pay button added. The redirect is
  // read, not followed.
  const answer = await app.request(`/__demo/gateway${new URL(paymentUrl).pathname}?outcome=pay`, { method: 'POST' })
  return Object.fromEntries(new URL(answer.headers.get('location') ?? '').searchParams)
}

beforeEach(async () => {
  await send('/__demo/reset', { now: '2026-05-10T06:30:00Z' })
  token = (await send('/v1/auth/password/login', { identifier: owner.phone, password: owner.password })).data
    .accessToken
})

test('a payment is taken once and told once, and holds other purchases back until then', async () => {
  const { checkoutId, paymentUrl } = (await buy('sms-1000')).data
  // While the payment is open, the same product gives the same checkout and address instead of a
  // second one.
  expect((await buy('sms-1000')).data).toMatchObject({ checkoutId, paymentUrl })
  expect(await pay(paymentUrl)).toMatchObject({ status: 'success', checkoutId })
  expect(await pay(paymentUrl)).toMatchObject({ status: 'failed', ref: 'already_completed' })
  // Paid is not enough: other products are refused until the buyer has been told the result, which
  // the next line does.
  expect((await buy('sms-500')).error.code).toBe('CHECKOUT_IN_PROGRESS')
  expect((await buy('sms-1000')).data).toMatchObject({ checkoutId, nextAction: 'DONE' })
  // Once DONE has been told, the same product opens a new checkout.
  expect((await buy('sms-1000')).data.checkoutId).not.toBe(checkoutId)
  expect((await send(`${SALON}/sms/balance`)).data.availableCredits).toBe(1240)
})

test('an unpaid purchase reserves the wallet and holds the business, until another replaces it', async () => {
  const { paymentUrl } = (await buy('sms-1000')).data
  expect(await readBalance()).toBe(0)
  const archiving = await send(SALON, { cancelFutureAppointments: true, reason: 'تعطیلی' }, 'DELETE')
  expect(archiving.error.code).toContain('CHECKOUT')
  expect((await buy('sms-nowruz')).error.code).toBe('NOT_FOUND')

  // The new purchase frees the 3,000,000 reserved by the first and takes 2,000,000 of it, so no
  // gateway is needed and 1,000,000 is left.
  expect((await buy('sms-500')).data).toMatchObject({ nextAction: 'DONE', walletAmount: 2_000_000 })
  expect(await pay(paymentUrl)).toMatchObject({ status: 'failed' })
  expect(await readBalance()).toBe(1_000_000)
})

test('a payment that turns out void is no sale, and its purchase can be paid again', async () => {
  const countSales = async () => (await send('/__demo/payments/sales', {})).purchases
  const { checkoutId, paymentUrl } = (await buy('sms-1000')).data
  // Has to be set before the purchase is asked for again, since that is when the paid checkout
  // turns out FAILED.
  await send('/__demo/payments/next-check', { nextAction: 'FAILED' })
  await pay(paymentUrl)
  expect((await buy('sms-1000')).data).toMatchObject({ checkoutId, nextAction: 'FAILED' })
  expect(await countSales()).toBe(0)
  await pay((await buy('sms-1000')).data.paymentUrl)
  expect(await countSales()).toBe(1)
})
