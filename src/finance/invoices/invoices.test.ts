/*
 * Checks the rules behind invoices on plain data built here, with nothing rendered or sent: the
 * views and search of the list, the walk-in form, and the amount, claims and account of a receipt.
 * Numbers are rials, while typed texts are toman at ten rials each, unless `isRials` is set.
 * Several cases feed the output of one rule to the next, as `chooseService` does for
 * `checkWalkIn`.
 */
import { expect, test } from 'vitest'
import type { LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { parsePaymentRequestList } from '../data/records'
import { canFinalize, filterInvoices } from './invoice-rules'
import { checkAmount, chooseAccount, findClaims, proposeAmount } from './receipt'
import { checkWalkIn, chooseService, newLineDraft, type WalkInLineDraft } from './walk-in'

/**
 * `changes` is spread last, so a case names just what differs from an unpaid draft of a guest with
 * 10 rials open.
 */
const invoice = (id: string, changes: Partial<LedgerInvoice> = {}): LedgerInvoice => ({
  id,
  customerId: null,
  customerName: null,
  documentStatus: 'draft',
  status: 'unpaid',
  openRials: 10,
  finalServiceRials: 10,
  discountRials: 0,
  ...changes,
})
/**
 * Each id tells what sets the invoice apart, so an expected list reads as the reason why an
 * invoice is in or out.
 */
const INVOICES = [
  invoice('guest'),
  invoice('paid guest', { openRials: 0 }),
  invoice('customer', { customerId: 'c', customerName: 'رها' }),
  invoice('voided', { documentStatus: 'voided' }),
  invoice('visit', { appointmentId: 'a', customerId: 'c' }),
  invoice('undecided', { appointmentId: 'b', status: 'pending_financial_settlement' }),
]
const idsOf = (invoices: LedgerInvoice[]) => invoices.map(({ id }) => id)

test('the views of the list, and who may be finalised', () => {
  // A draft that belongs to an appointment stays out of this view, as "visit" and "undecided"
  // show.
  expect(idsOf(filterInvoices(INVOICES, 'draft', ''))).toEqual(['guest', 'paid guest', 'customer'])
  expect(idsOf(filterInvoices(INVOICES, 'due', ''))).toEqual(['guest', 'customer', 'visit'])
  expect(filterInvoices(INVOICES, 'other', '')).toEqual(INVOICES)
  // The names hold a zero-width joiner mark and an Arabic kaf. The searches below leave the mark
  // out, type a space for it, or use the Persian kaf, and must still find one name each.
  const named = ['زهرا نیک‌نام', 'اكرم'].map((customerName) => invoice(customerName, { customerName }))
  expect(['نیکنام', 'نیک نام', 'اکرم'].map((words) => filterInvoices(named, null, words).length)).toEqual([1, 1, 1])
  // "guest" fails for having money open without a customer: "paid guest" owes nothing, and
  // "customer" is known by id.
  expect(idsOf(INVOICES.filter(canFinalize))).toEqual(['paid guest', 'customer'])
})

const haircut = { id: 'haircut', name: 'کوتاهی', price: 250_000 }

// The list price of 250,000 rials is typed as 25000 toman. Two haircuts less 5,000 toman give
// 500,000 - 50,000 = 450,000. A discount of 25000 brings the total to exactly 0, which is valid,
// and one toman more is refused.
test.each<[Partial<WalkInLineDraft>, string, number | null]>([
  [{}, '', 250_000],
  [{ quantity: '۲' }, '۵٬۰۰۰', 450_000],
  [{}, '25000', 0],
  [{}, '25001', null],
  [{}, '-1', null],
  [{ quantity: '0' }, '', null],
  [{ quantity: '1,5' }, '', null],
  [{ price: '20000', reason: ' ' }, '', null],
  [{ price: '0', reason: 'هدیه' }, '', 0],
  [{ serviceId: 'gone' }, '', null],
  [{ quantity: '999999999999999' }, '', null],
])('a haircut with %o and the discount "%s" comes to %s', (changes, discount, rials) => {
  // The changes come after `chooseService`, which would otherwise overwrite a changed price,
  // reason or service.
  const line = { ...chooseService(newLineDraft(), haircut), ...changes }
  const { finalRials, body } = checkWalkIn({ lines: [line], discount }, [haircut])
  // The amount and the body must be null together. A final amount of 0 still comes with a body,
  // hence the comparison with null.
  expect([finalRials, body !== null]).toEqual([rials, rials !== null])
})

// 12,345 rials would be 1,234.5 toman.
test('a list price that is no whole toman is not proposed', () => {
  expect(chooseService(newLineDraft(), { ...haircut, price: 12_345 }).price).toBe('')
})

test('a receipt is typed in rials only where toman can’t say the balance, and never exceeds it', () => {
  // 1255 rials are 125.5 toman, so the text stays in rials and says so.
  expect([proposeAmount(250_000), proposeAmount(1255)]).toEqual([
    { text: '25000', isRials: false },
    { text: '1255', isRials: true },
  ])
  // 250,000 less the declared 100,000 leaves 150,000 rials, or 15000 toman. Where more is declared
  // than is open, the rest stops at 0 and the field stays empty.
  const besideTransfer = [100_000, 300_000].map((declared) => proposeAmount(250_000, declared).text)
  expect(besideTransfer).toEqual(['15000', ''])
  // Of `rials` and `fault` one is null, so the first truthy value is the whole outcome.
  const check = (text: string, isRials = false) => Object.values(checkAmount({ text, isRials }, 250_000)).find(Boolean)
  expect([check('10000'), check('30000'), check('-500'), check('1255', true), check('0', true)]).toEqual([
    100_000,
    'aboveBalance',
    'invalidAmount',
    1255,
    'invalidRials',
  ])
})

// An id is also the request's data: status, time of declaring and kind, split at the spaces. In
// the settlement case the kinds differ, and the equal base of 1000 rials marks it as the same
// money. In the last case the confirmed request is the earlier one, so it doesn't settle the
// lapsed one.
test.each([
  [['expired', 'cancelled', 'rejected'], [], undefined],
  [['expired late', 'cancelled'], [], 'expired late'],
  [['review_lapsed late'], [], 'review_lapsed late'],
  [['review_lapsed late', 'awaiting_confirmation late'], ['awaiting_confirmation late'], undefined],
  [['review_lapsed late', 'confirmed late'], [], undefined],
  [['review_lapsed late', 'confirmed late settlement'], [], undefined],
  [['confirmed late', 'review_lapsed late'], [], 'review_lapsed late'],
])('of %j the receipt leaves out %j and warns of %j', (ids, waiting, lapsed) => {
  // The position becomes the day of expiry, which puts the requests in order of time.
  const items = ids.map((id, day) => {
    const [status, declaredAt, kind = 'deposit'] = id.split(' ')
    return { id, kind, status, declaredAt, baseAmountRials: 1000, expiresAt: `2026-05-1${day}T06:30:00.000Z` }
  })
  // A service may list the newest first.
  for (const listed of [items, items.toReversed()]) {
    const claims = findClaims(parsePaymentRequestList({ items: listed }))
    expect([claims.waiting.map(({ id }) => id), claims.lapsed?.id]).toEqual([waiting, lapsed])
  }
})

test('an account must be picked only among several active ones of the method', () => {
  const account = (id: string, kind: string, isActive = true) => ({ id, kind, isActive, displayName: id })
  const all = [
    account('a', 'cash'),
    account('b', 'cash'),
    account('c', 'card_terminal'),
    account('d', 'card_terminal', false),
  ]
  // Two active cash accounts and no pick: the choice is missing.
  expect(chooseAccount(all, 'cash', '')).toMatchObject({ chosen: undefined, isMissing: true })
  expect(chooseAccount(all, 'cash', 'b').chosen?.id).toBe('b')
  // With "d" inactive, "c" is the one account left and is taken, although the pick names a cash
  // account.
  expect(chooseAccount(all, 'card_terminal', 'b').chosen?.id).toBe('c')
  expect(chooseAccount([], 'cash', '')).toMatchObject({ chosen: undefined, isMissing: false })
})
