/*
 * Gives the main business three gift codes and a past of ledger lines and invoices that agrees
 * with the wallet it already has. The lines repeat a round that sums to zero, and an opening
 * top-up makes up for a round cut short. They are written with writeLine, not moveMoney, because
 * the wallet must stay as it is. Without that business nothing is written.
 */
import type { Area } from '../area'
import { DAY_MS, HOUR_MS, MINUTE_MS, startOfTehranDay, toIso } from '../clock'
import { MAIN } from '../seed/businesses'
import { GIFT_CODES } from './gift-codes'
import { type Bill, giftCodes, issueInvoice, type Movement, TOP_UP_RECEIPT, topUpOf, writeLine } from './wallet'

type Line = Movement & { bill?: Bill }

const topUp = (amount: number): Line => ({ ...topUpOf(amount), bill: TOP_UP_RECEIPT })
const sms = (amount: number): Line => ({ entryType: 'sms_usage', sourceType: 'sms_usage_log', amount })
const hours = (amount: number): Line => ({
  entryType: 'payg_hour_consumption',
  sourceType: 'invoice',
  amount,
  bill: { invoiceKind: 'payg_hour_consumption', title: 'مصرف ساعتی سامانه' },
})
/**
 * Five at 90,000 make 450,000; less the discount of 50,000 and plus the tax of 40,000, that is the
 * 440,000 taken.
 */
const STAFF: Line = {
  entryType: 'personnel_daily',
  sourceType: 'invoice',
  amount: -440_000,
  tax: 40_000,
  bill: { invoiceKind: 'personnel_consumption', title: 'هزینه دوره‌ای پرسنل', quantity: 5, discount: 50_000 },
}

/** Adds up to nothing, so it can be repeated as often as a ledger is long. */
const ROUND: Line[] = [
  topUp(2_000_000),
  sms(-200_000),
  STAFF,
  hours(-120_000),
  {
    entryType: 'daily_package',
    sourceType: 'invoice',
    amount: -300_000,
    bill: { invoiceKind: 'consumption', title: 'بسته روزانه', quantity: 3 },
  },
  { entryType: 'sms_package', sourceType: 'payment', amount: -2_000_000 },
  { entryType: 'promo', sourceType: 'manual', amount: 200_000 },
  sms(-240_000),
  {
    entryType: 'admin_adjustment',
    sourceType: 'manual',
    amount: 90_000,
    bill: { invoiceKind: 'credit_note', title: 'بازگشت هزینه پیامک‌های ناموفق' },
  },
  STAFF,
  topUp(1_500_000),
  hours(-50_000),
]

export const seedPayments: Area['seed'] = (records, { kind, now, random }) => {
  const { wallet } = records.businesses.get(MAIN) ?? {}
  if (!wallet) return
  const gift = { amount: wallet.gifted, validUntil: now + 365 * DAY_MS, isUsed: false }
  giftCodes(records).put({ ...gift, id: GIFT_CODES.good, amount: 750_000 })
  giftCodes(records).put({ ...gift, id: GIFT_CODES.expired, validUntil: now - DAY_MS })
  giftCodes(records).put({ ...gift, id: GIFT_CODES.used, isUsed: true })

  const { count, days, billed } =
    kind === 'busy' ? { count: 3000, days: 365, billed: 600 } : { count: 25, days: 50, billed: 19 }
  // Two places are left for the opening lines. For 25 lines, three rounds of 12 are cut to 23: one
  // whole round and eleven lines of the next.
  const later = Array.from({ length: Math.ceil(count / ROUND.length) }, () => ROUND)
    .flat()
    .slice(0, count - 2)
  // The top-up is the charged part minus the sum of the later lines. With 23 of those the sum is
  // 50,000, so it is charged minus 50,000; the gift line then brings the total to charged plus
  // gifted.
  const lines: Line[] = [
    topUp(later.reduce((rest, { amount }) => rest - amount, wallet.charged)),
    { entryType: 'gift_redemption', sourceType: 'gift', amount: wallet.gifted },
    ...later,
  ]
  // Starts at nine in the morning, days + 1 days before today, so that even the last line lies in
  // the past.
  const first = startOfTehranDay(now) - (days + 1) * DAY_MS + 9 * HOUR_MS
  for (const [index, { bill, ...movement }] of lines.entries()) {
    // The random shift must stay below the gap between lines, or the ledger would lose its order.
    // The busy gap is 365 days / 3000, about 175 minutes, against a shift of up to 170.
    const at = toIso(first + Math.floor((index * days * DAY_MS) / count) + random.between(0, 170) * MINUTE_MS)
    writeLine(records, MAIN, at, movement)
    // Only the latest lines are billed: from index 6 on with 25 lines and 19 billed, and of those
    // just the ones that have a bill.
    if (bill && index >= count - billed) issueInvoice(records, MAIN, at, bill, movement)
  }
}
