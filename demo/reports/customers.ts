/*
 * Works out how many customers a business has, who is new, who came again, who spent most and
 * which segment each is in. A customer counts as having come only through a completed visit in the
 * period. Those ids are gathered from the bookings and matched with the salon's customer records.
 * The period before goes through the same functions, so both sides of a comparison are measured
 * alike.
 */
import type { CustomersStatistics, DonutPoint, TopCustomerEntry } from '@/shared/lib/api/openapi/records/reports'
import {
  compare,
  groupBookings,
  listBookings,
  listVisits,
  type Period,
  percentOf,
  periodBefore,
  type ReportQuestion,
  sumRevenue,
  toPoints,
} from './bookings'

const TOP_CUSTOMERS = 10

const listCompleted = (question: ReportQuestion, period = question.period) =>
  listBookings(question, period).filter(({ visit }) => visit.status === 'completed')

const whoCame = (question: ReportQuestion, period: Period) =>
  new Set(listCompleted(question, period).map(({ visit }) => visit.customerId))

/** Whom the salon knew at the period's end. A customer is new in the period in which she was entered. */
function listCustomers(question: ReportQuestion, period = question.period) {
  // Gathered once, before the loop, since it reads all bookings of the period.
  const came = whoCame(question, period)
  return question.salon.customers
    .where('businessId', question.business.id)
    .filter(({ createdAt }) => Date.parse(createdAt) < period.to)
    .map(({ id, createdAt, isVip }) => ({ isVip, isNew: Date.parse(createdAt) >= period.from, came: came.has(id) }))
}

/** Of those who came in the period before, the shares that did and didn't come again; null when nobody came. */
function measureLoyalty(question: ReportQuestion, period: Period) {
  // If four came earlier and three of them came now, 75 is kept and 25 lost. Those who came only
  // now don't count here.
  const [earlier, now] = [whoCame(question, periodBefore(period)), whoCame(question, period)]
  const kept = [...earlier].filter((id) => now.has(id)).length
  return earlier.size
    ? { kept: percentOf(kept, earlier.size), lost: percentOf(earlier.size - kept, earlier.size) }
    : null
}

export function listTopCustomers(question: ReportQuestion): TopCustomerEntry[] {
  // A customer without a record is dropped before the list is cut, so she takes up none of the
  // places.
  return groupBookings(listCompleted(question), ({ visit }) => visit.customerId)
    .flatMap(([customerId, bookings]) => {
      const customer = question.salon.customers.get(customerId)
      const figures = { visitCount: listVisits(bookings).length, totalSpent: sumRevenue(bookings) }
      return customer ? [{ customerId, customerName: customer.name, ...figures }] : []
    })
    .sort((a, b) => b.totalSpent - a.totalSpent)
    .slice(0, TOP_CUSTOMERS)
}

export function countCustomers(question: ReportQuestion): CustomersStatistics {
  const before = periodBefore(question.period)
  const customers = listCustomers(question)
  const countNew = (list: typeof customers) => list.filter(({ isNew }) => isNew).length
  // It is null when nobody came in the period before, and then both rates are null. The change in
  // retention looks one period further back; if nobody came there, 0 stands in and `compare`
  // leaves the change out.
  const loyalty = measureLoyalty(question, question.period)
  return {
    totalCustomers: customers.length,
    newCustomers: compare(countNew(customers), countNew(listCustomers(question, before))),
    returningCustomers: customers.filter(({ isNew, came }) => came && !isNew).length,
    retentionRate: loyalty && compare(loyalty.kept, measureLoyalty(question, before)?.kept ?? 0),
    churnRate: loyalty?.lost ?? null,
    topCustomers: listTopCustomers(question),
  }
}

/** Each customer is in one segment: the first that fits. */
export function countSegments(question: ReportQuestion): DonutPoint[] {
  // The order decides: a VIP entered in this period is `new`, and an older VIP is `vip` whether
  // she came or not.
  const segments = listCustomers(question).map(({ isNew, isVip, came }) =>
    isNew ? 'new' : isVip ? 'vip' : came ? 'returning' : 'inactive',
  )
  // All four segments are listed in a fixed order, even those with a count of 0.
  return toPoints(
    'customer.segment',
    ['new', 'returning', 'vip', 'inactive'].map((name) => [name, segments.filter((one) => one === name).length]),
  )
}
