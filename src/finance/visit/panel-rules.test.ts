/*
 * Checks the rules behind the invoice panel: which payment request shows, how a typed discount is
 * read and later recognised, and what is credit or goes back. Requests and sums are built with the
 * real record and money parsers, so the rules get them in parsed form.
 */
import { expect, test } from 'vitest'
import { toMoney } from '../data/money'
import { parsePaymentRequestList } from '../data/records'
import { findPaidOnTop, getCreditRials, hasDiscount, parseDiscount, pickRequests } from './panel-rules'

/**
 * The id doubles as the data: 'open deposit' becomes a request with status open and kind deposit,
 * so the expected id tells which one was picked.
 */
const requests = (...ids: string[]) =>
  parsePaymentRequestList({ items: ids.map((id) => ({ id, status: id.split(' ')[0], kind: id.split(' ')[1] })) })

// A declared request wins over an earlier open one, whatever its kind. With nothing actionable the
// first listed still shows, here the expired deposit.
test.each([
  [['open deposit', 'awaiting_confirmation settlement'], 'awaiting_confirmation settlement'],
  [['open settlement', 'awaiting_confirmation deposit'], 'awaiting_confirmation deposit'],
  [['expired deposit', 'open deposit'], 'open deposit'],
  [['expired deposit', 'cancelled settlement'], 'expired deposit'],
  [[], undefined],
])('of %j the panel shows %s', (listed, shown) => {
  expect(pickRequests(requests(...listed)).shown?.id).toBe(shown)
})

test('a new request shows before it is listed, and as the list has it from then on', () => {
  const [created] = requests('open settlement')
  expect(pickRequests([], created).openSettlement).toBe(created)
  // The listed copy has the same id, so the created one is not added beside it, and a cancelled
  // request is not actionable.
  expect(created && pickRequests([{ ...created, status: 'cancelled' }], created).openSettlement).toBeUndefined()
})

test('a discount is whole toman or a whole percentage, and 0 of either takes it back', () => {
  expect(['۵۰۰', '0', '', '-5'].map((text) => parseDiscount('amount', text))).toEqual([
    { discountAmountRials: 5000 },
    { discountBps: 0 },
    null,
    null,
  ])
  expect(['۱۰۰', '', '101', '2.5', '2,5', '۲،۵'].map((text) => parseDiscount('percent', text))).toEqual([
    { discountBps: 10_000 },
    { discountBps: 0 },
    null,
    null,
    null,
    null,
  ])
})

test('a discount whose answer got lost is recognised on the invoice', () => {
  const invoice = { subtotal: toMoney(4_500_000), discount: toMoney(450_000) }
  // 1000 basis points of 4,500,000 are 450,000, the discount on the invoice; 900 would be 405,000.
  const sent = [{ discountBps: 1000 }, { discountAmountRials: 450_000 }, { discountBps: 900 }, undefined]
  expect(sent.map((body) => hasDiscount(invoice, body))).toEqual([true, true, false, false])
})

// In the second row neither 2000 nor 1000 fits into 400, and the discount explains the whole
// excess. In the third, 50 can't explain 550, so the last confirmed transfer is taken.
test.each([
  ['a deposit paid on top of the whole price', 1000, 0, 'deposit'],
  ['a discount after the payment', 400, 400, undefined],
  ['a discount that is only part of what was paid on top', 550, 50, 'deposit'],
  ['fewer services after the payment', 400, 0, 'deposit'],
])('%s is given back by the right step', (_, excess, discount, transfer) => {
  // The expired request of 100 is the latest and fits every excess here, so it would be picked if
  // the status were not filtered.
  const items = [
    { id: 'settlement', status: 'confirmed', baseAmountRials: 2000, expiresAt: '2026-05-10T06:30:00.000Z' },
    { id: 'deposit', status: 'confirmed', baseAmountRials: 1000, expiresAt: '2026-05-11T06:30:00.000Z' },
    { id: 'late', status: 'expired', baseAmountRials: 100, expiresAt: '2026-05-12T06:30:00.000Z' },
  ]
  const invoice = { excessDeposit: toMoney(excess), discount: toMoney(discount) }
  // A service may list the newest first.
  for (const listed of [items, items.toReversed()])
    expect(findPaidOnTop(invoice, parsePaymentRequestList({ items: listed }))?.id).toBe(transfer)
})

test('what was paid beyond the price is credit, but not the deposit of a cancelled visit that costs nothing', () => {
  // A price of 0 has to count as a known price: only a missing one ends the sum early, and 3000
  // paid against 0 leaves 3000.
  const [finalService, confirmedDepositBase] = [toMoney(0), toMoney(3000)]
  const creditOf = (status: string) =>
    getCreditRials({ status, finalService, confirmedDepositBase, confirmedSettlementBase: null, excessDeposit: null })
  const cancelled = ['deposit_kept', 'deposit_refunded', 'pending_financial_settlement']
  expect(['paid', ...cancelled].map(creditOf)).toEqual([3000, 0, 0, 0])
})
