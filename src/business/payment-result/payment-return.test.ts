/*
 * Checks which view a gateway return leads to, given the address and what the browser has stored
 * of the purchase. Each test fills the stubbed storage first, then reads the arrival, so the order
 * of the notes is part of the case. Several of them pair a return of checkout 'c1' with a foreign
 * one, or an early return with a repeated one.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { INTENT, INTENT_KEY, SNAPSHOT, stubStorage } from '../checkout/checkout-fixtures'
import { buildCheckoutUrl } from '../checkout/checkout-product'
import { applyCheckoutResult, noteStanding, saveCheckoutIntent, saveUnclearEnd } from '../checkout/checkout-records'
import { savePaymentReturnDestination } from '../gateway/payment-return-destination'
import { parseCheckoutNumber, readArrival } from './payment-return'

afterEach(() => vi.unstubAllGlobals())

const checkout = buildCheckoutUrl(INTENT.product)
const success = { status: 'success', ref: null, checkoutId: 'c1' }

// Columns are status, ref, checkout id and the expected arrival. A settled payment of 'c1' is
// verified like a success although its status is failed, and an expired session keeps its own view
// even for a foreign id, with just the path differing.
test.each([
  ['success', null, null, { view: 'topUp' }],
  ['success', null, 'c1', { view: 'verification', intent: INTENT }],
  ['success', null, 'foreign', { view: 'elsewhere', path: '/back' }],
  ['failed', 'payment_failed', 'c1', { view: 'failed', path: checkout }],
  ['failed', 'already_completed', 'c1', { view: 'verification', intent: INTENT }],
  ['failed', 'payment_failed', 'foreign', { view: 'elsewhere', path: '/back' }],
  ['failed', 'session_expired', 'c1', { view: 'expired', path: checkout }],
  ['failed', 'session_expired', 'foreign', { view: 'expired', path: '/back' }],
  ['maybe', null, 'c1', { view: 'elsewhere', path: checkout }],
])('a return with %s, %s and %s changes no record', (status, ref, checkoutId, arrival) => {
  const stored = stubStorage()
  saveCheckoutIntent(INTENT)
  // The two paths differ, so the result shows which was taken: '/back' for a foreign checkout, the
  // checkout's own page for 'c1'.
  savePaymentReturnDestination({ businessId: 'b1', destination: '/back', summaryPath: checkout })
  // A copy, since the stored object itself would change along with any write and the comparison
  // below could not fail.
  const before = { ...stored }
  expect(readArrival(INTENT, { status, ref, checkoutId })).toEqual(arrival)
  expect({ ...stored }).toEqual(before)
})

// The three stages build on one another in the same storage: nothing stored, then an intent that
// parses but holds nothing, then a destination saved for business 'b2'. The last comes first in
// rank, for the unreadable intent is still there.
test('a success that this browser knows nothing of, cannot read, or began in another business is not checked', () => {
  const stored = stubStorage()
  expect(readArrival(INTENT, success)).toEqual({ view: 'elsewhere', path: '/settings/sms' })
  stored[INTENT_KEY] = '{}'
  expect(readArrival(INTENT, success)).toEqual({ view: 'unreadable' })
  savePaymentReturnDestination({ businessId: 'b2', destination: '/back', summaryPath: checkout })
  expect(readArrival(INTENT, success)).toEqual({ view: 'otherBusiness' })
})

test('a return is shown the outcome that another tab has been told', () => {
  stubStorage()
  const snapshot = { ...SNAPSHOT, nextAction: 'DONE' } as const
  applyCheckoutResult(INTENT, snapshot)
  // The end is shown for the checkout it belongs to; the same stored end says nothing about a
  // foreign id.
  expect(readArrival(INTENT, success)).toMatchObject({ view: 'outcome', end: { snapshot } })
  expect(readArrival(INTENT, { ...success, checkoutId: 'foreign' })).toMatchObject({ view: 'elsewhere' })
})

test('a return to a purchase whose end nobody knows says so again', () => {
  stubStorage()
  saveUnclearEnd(INTENT)
  expect(readArrival(INTENT, success)).toMatchObject({ view: 'unclear', end: { product: INTENT.product } })
})

test('who may have paid before the time was over is not told to try again', () => {
  stubStorage()
  // The table above gives 'expired' for this same address. Here the standing 'unanswered' makes
  // the difference and leads to the checkout page.
  saveCheckoutIntent({ ...INTENT, standing: 'unanswered' })
  const expired = { status: 'failed', ref: 'session_expired', checkoutId: 'c1' }
  expect(readArrival(INTENT, expired)).toEqual({ view: 'elsewhere', path: checkout })
})

test.each(['payment_failed', 'session_expired'])(
  'a %s that Back brings up again says nothing of a later attempt',
  (ref) => {
    stubStorage()
    const returned = { status: 'failed', ref, checkoutId: 'c1' }
    saveCheckoutIntent(INTENT)
    // The third argument marks a return that Back has brought up. The intent as first saved is
    // then sent to the checkout page, while the standing 'payable' still lets the failure be
    // shown.
    expect(readArrival(INTENT, returned, true)).toEqual({ view: 'elsewhere', path: checkout })
    saveCheckoutIntent({ ...INTENT, standing: 'payable' })
    expect(readArrival(INTENT, returned, true)).not.toMatchObject({ view: 'elsewhere' })
  },
)

test('a failure that a copied tab brings back says nothing of a later attempt in the first one', () => {
  stubStorage()
  const failed = { status: 'failed', ref: 'payment_failed', checkoutId: 'c1' }
  saveCheckoutIntent(INTENT)
  noteStanding(INTENT, 'c1', 'atGateway')
  // Taken while the first attempt is at the gateway. The standing afterwards goes to 'payable' and
  // back to 'atGateway', so it reads the same in both attempts and can't tell them apart by
  // itself.
  const copied = { ...sessionStorage }
  expect(readArrival(INTENT, failed)).toMatchObject({ view: 'failed' })
  noteStanding(INTENT, 'c1', 'payable')
  noteStanding(INTENT, 'c1', 'atGateway')
  // Puts this tab's storage back to the first attempt, as a copied tab would have it; the old
  // failure must now lead to the checkout page.
  Object.assign(sessionStorage, copied)
  expect(readArrival(INTENT, failed)).toEqual({ view: 'elsewhere', path: checkout })
})

test('a tracking code has at least four digits', () => {
  // '999' falls one digit short and '1000' is the smallest that passes; null, blanks and letters
  // give null.
  expect([null, ' ', '999', 'abc', '1000'].map(parseCheckoutNumber)).toEqual([null, null, null, null, 1000])
})
