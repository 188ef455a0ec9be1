/*
 * Fills the main salon's books with requests in further statuses, payouts to members and monthly
 * expenses, all placed in time relative to the plan's now. It builds on invoices seeded before:
 * requests go to visits that have none yet, and payouts are added up from earnings already posted.
 * The requests pass through the same functions as live ones, so their payments and reconciliation
 * items come about in the usual way.
 */
import { getCurrentPersianMonthRange } from '@/shared/time/tehran-time'
import { HOUR_MS, MINUTE_MS, toIso } from '../clock'
import type { Records } from '../salon'
import { MAIN } from '../seed/businesses'
import { listEarnings } from './earnings'
import { expenses, payouts, requests } from './entries'
import { sumOf } from './figures'
import { askForTransfer, confirmTransfer, lapseReview, rejectTransfer, reverseTransfer } from './requests'
import { billVisit, billWithTransfer, listUnbilled, type Plan } from './seed'

/** One request in each status that the invoices' own seed leaves out. Two of them wait to be reconciled. */
function addRequests(records: Records, { now }: Plan): void {
  const ahead = [...listUnbilled(records, now, 'confirmed'), ...listUnbilled(records, now, 'scheduled')]
  // The last two of the joined list, so scheduled visits are preferred to confirmed ones. If only
  // one visit is left, it becomes the unclear one and no request is left open.
  const [unclear, asked] = ahead.slice(-2)
  if (unclear) {
    const { request } = billWithTransfer(records, unclear, 'deposit', now - 8 * HOUR_MS, 'needs-information')
    requests(records).put({ ...request, status: 'additional_information_needed' })
  }
  if (asked) {
    // An hour ago is well within the day that a request lives, so this one is still open.
    const at = now - HOUR_MS
    askForTransfer(records, billVisit(records, asked, at, 'invoice-open'), 'deposit', at, 'request-open')
  }

  // Long enough ago for each of them to have run its course.
  const past = listUnbilled(records, now, 'completed').filter(({ endAt }) => endAt < toIso(now - 96 * HOUR_MS))
  // Takes one visit for each status from the end of the list, and gives up the remaining statuses
  // when the visits run out. The lapsed one needs the most time: declared 1 hour after the visit's
  // end, with 72 hours for the review, it ends at hour 73, within the 96 required above.
  for (const status of ['rejected', 'review_lapsed', 'reversed', 'expired', 'cancelled'] as const) {
    const visit = past.pop()
    if (!visit) return
    const askedAt = Date.parse(visit.endAt)
    const hoursLater = (hours: number) => toIso(askedAt + hours * HOUR_MS)
    const { request } = billWithTransfer(records, visit, 'settlement', askedAt, `transfer-${status}`)
    // billWithTransfer has already declared the request. The last branch takes that back, so the
    // expired and the cancelled one look as if the customer never answered.
    if (status === 'rejected') rejectTransfer(records, request, hoursLater(2))
    else if (status === 'review_lapsed') lapseReview(records, request)
    else if (status === 'reversed')
      reverseTransfer(records, confirmTransfer(records, request, hoursLater(2)), hoursLater(3))
    else requests(records).put({ ...request, status, declaredAt: null, sourceCardLast4: null })
  }
}

/** Everybody was paid ten days ago: all that she had earned by then, but for half of her last row. */
function addPayouts(records: Records, { now }: Plan): void {
  const occurredAt = toIso(now - 240 * HOUR_MS)
  for (const { id: personnelId } of records.members.where('businessId', MAIN)) {
    const due = listEarnings(records, personnelId).filter(({ postedAt }) => postedAt < occurredAt)
    // The half that is held back is rounded down to whole tomans of ten rials: for a row of
    // 333,330 it is floor(16,666.5) * 10 = 166,660. A member without earnings comes to 0 and gets
    // no payout.
    const amountRials =
      sumOf(due, ({ earningRials }) => earningRials) - Math.floor((due[0]?.earningRials ?? 0) / 20) * 10
    if (amountRials === 0) continue
    payouts(records).put({
      id: `payout-${personnelId}`,
      businessId: MAIN,
      personnelId,
      amountRials,
      status: 'confirmed',
      occurredAt,
    })
  }
}

/**
 * The order counts: it sets when in the month an expense falls, and in the current month only the
 * first four are paid. The name becomes part of the id, so it must be unique here.
 */
const MONTHLY = [
  { name: 'rent', category: 'اجاره', payee: 'آقای توکلی', toman: 9_000_000 },
  { name: 'colours', category: 'مواد مصرفی', payee: 'پخش آرایشی نسیم', toman: 3_400_000 },
  { name: 'bills', category: 'قبض آب و برق', payee: null, toman: 860_000 },
  { name: 'posters', category: 'تبلیغات', payee: 'چاپ آفتاب', toman: 1_200_000 },
  { name: 'tea', category: 'پذیرایی', payee: null, toman: 420_000 },
  { name: 'towels', category: 'مواد مصرفی', payee: 'فروشگاه سپید', toman: 750_000 },
]

/** Spread over last month, and over as much of this one as has passed. */
function addExpenses(records: Records, { now }: Plan): void {
  const startOf = (moment: number) => Date.parse(getCurrentPersianMonthRange(new Date(moment)).from)
  const thisMonth = startOf(now)
  // One millisecond before this month's start lies in last month, whatever that month's length, so
  // its own start can be looked up from there.
  const months = { last: [startOf(thisMonth - 1), thisMonth], this: [thisMonth, now] } as const
  for (const [month, [from, to]] of Object.entries(months)) {
    for (const [index, { name, toman, ...expense }] of MONTHLY.entries()) {
      // Puts each expense in the middle of its sixth of the period: in a month of 30 days the
      // first falls 2.5 days in and the last 27.5. The share stays below 1, so none of this
      // month's lies in the future.
      const minutes = Math.floor(((to - from) / MINUTE_MS) * ((index + 0.5) / MONTHLY.length))
      expenses(records).put({
        ...expense,
        id: `expense-${month}-${name}`,
        businessId: MAIN,
        amountRials: toman * 10,
        occurredAt: toIso(from + minutes * MINUTE_MS),
        paid: month === 'last' || index < 4,
      })
    }
  }
}

/** What a manager finds in the books besides the invoices, which are there already. */
export function seedBooks(records: Records, plan: Plan): void {
  addRequests(records, plan)
  addPayouts(records, plan)
  addExpenses(records, plan)
}
