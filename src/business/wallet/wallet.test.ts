/*
 * Checks the wallet's plain functions: labels for movements and invoices, top-up amounts, error
 * texts and gift codes. The expected words are the Persian texts themselves, so a changed
 * translation can fail a test here.
 */
import { expect, test } from 'vitest'
import { describeInvoice } from './invoices/invoice-labels'
import { getLedgerLabel, isCredit } from './ledger-labels'
import { describeTopUpFailure, giftCodeSchema, proposeTopUpAmount, topUpSchema } from './wallet-forms'

// " SMS-Usage " is normalised to sms_usage, an alias of sms. "payment" and "promo" have no text
// and end in the fallback. "constructor" is there because a plain object inherits that name, and a
// lookup beyond own properties would find it.
test.each([
  [' SMS-Usage ', 'manual', 'ارسال پیامک'],
  ['wallet topup intent', '', 'افزایش اعتبار'],
  ['new_kind', 'manual', 'ثبت دستی'],
  ['payment', 'promo', 'سایر'],
  ['constructor', 'constructor', 'سایر'],
])('a movement of the kind "%s" from "%s" is called %s', (entryType, sourceType, label) => {
  expect(getLedgerLabel({ entryType, sourceType })).toBe(label)
})

test('only a credit counts as money coming in', () => {
  expect(['CREDIT', 'in', 'debit'].map((direction) => isCredit({ direction }))).toEqual([true, false, false])
})

// The first issue is the one compared, so a row also fixes which check speaks first. The last
// amount is one above the maximum.
test.each([
  [' ', 'را وارد کنید'],
  ['1,000', 'عدد صحیح'],
  ['1.5', 'عدد صحیح'],
  ['0', 'حداقل'],
  ['1000000000000', 'حداکثر'],
])('a top-up of "%s" is refused', (amount, words) => {
  expect(topUpSchema.safeParse({ amount }).error?.issues[0]?.message).toContain(words)
})

test('a top-up is a whole amount within the limits', () => {
  expect(topUpSchema.parse({ amount: '999999999999' })).toEqual({ amount: 999_999_999_999 })
  // Missing, zero and negative amounts give the first quick amount, 1000000.4 is rounded down and
  // 1e15 is capped. The index that map passes as well is ignored.
  expect([undefined, 0, -5, 1_000_000.4, 1e15].map(proposeTopUpAmount)).toEqual([
    500_000, 500_000, 500_000, 1_000_000, 999_999_999_999,
  ])
  expect(describeTopUpFailure({ error: { code: 'wallet.billing_suspended' } })).toContain('معوق')
  expect(describeTopUpFailure(new Error('redirect'))).toContain('ممکن نشد')
})

test('a gift code is sent without its spaces and with Latin digits', () => {
  expect(giftCodeSchema.parse({ code: ' GIFT۱۴ ' })).toEqual({ code: 'GIFT14' })
  expect(giftCodeSchema.safeParse({ code: ' ab ' }).success).toBe(false)
})

test('an invoice is dated by its hour, its issue or its making, and has words for what is unknown', () => {
  // Each record adds a date that outranks the one before: made at 10:00, issued at 11:00, billed
  // for the hour of 09:00, although that is the earliest.
  const made = { invoiceNumber: 7, invoiceKind: 'new_kind', status: 'lost', createdAt: '2026-05-10T10:00' }
  const issued = { ...made, issuedAt: '2026-05-10T11:00' }
  const hourly = { ...issued, status: 'paid', billingHourStartAt: '2026-05-10T09:00' }
  expect(describeInvoice(made).kind).toBe('سایر')
  expect([made, issued, hourly].map((invoice) => describeInvoice(invoice).dateAndStatus)).toEqual([
    '۱۴۰۵/۰۲/۲۰ ۱۰:۰۰ · سایر',
    '۱۴۰۵/۰۲/۲۰ ۱۱:۰۰ · سایر',
    '۱۴۰۵/۰۲/۲۰ ۰۹:۰۰ · پرداخت‌شده',
  ])
})
