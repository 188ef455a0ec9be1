/*
 * Flattens a salon's stored visits into bookings, one for each service of a visit, and holds the
 * arithmetic that the reports share. `listBookings` picks the bookings that answer a question, and
 * its list then goes through the grouping, summing, counting and charting functions. A visit with
 * two services gives two bookings, so revenue is summed over bookings, while visits have to be
 * counted through `listVisits` or `countOutcomes`.
 */
import type { DonutPoint, MetricWithChange, SeriesChartData } from '@/shared/lib/api/openapi/records/reports'
import { DAY_MS, HOUR_MS, startOfTehranDay, TEHRAN_OFFSET_MS, toIso } from '../clock'
import type { BusinessCall } from '../http/endpoint'
import type { StoredVisit } from '../salon'

// Every report is counted from these bookings, so no two reports can disagree.

export interface Period {
  /**
   * Both ends are epoch milliseconds. `from` belongs to the period and `to` doesn't, so adjoining
   * periods share no booking.
   */
  from: number
  to: number
}

export interface ReportQuestion extends Pick<BusinessCall, 'salon' | 'business'> {
  period: Period
  serviceKind?: 'standard' | 'maintenance'
  groupBy?: 'service' | 'parent'
  /** These two narrow the charts alone. */
  serviceIds: readonly string[]
  personnelIds: readonly string[]
}

/** One service of one visit, with the member who does it and the price that it was booked at. */
export interface Booking {
  visit: StoredVisit
  start: number
  serviceId: string
  serviceName: string
  personnelId: string
  isMaintenance: boolean
  /** Only a visit that took place earns money. */
  revenue: number
}

/**
 * An item holds only ids, so name and price come from the visit's own `services`. If the service
 * isn't among them, the booking stays, with an empty name and no revenue.
 */
function toBookings(visit: StoredVisit): Booking[] {
  return visit.items.map(({ serviceId, personnelId }) => {
    const service = visit.services.find(({ id }) => id === serviceId)
    return {
      visit,
      start: Date.parse(visit.startAt),
      serviceId,
      serviceName: service?.name ?? '',
      personnelId,
      isMaintenance: service?.isMaintenanceService === true,
      revenue: visit.status === 'completed' ? (service?.price ?? 0) : 0,
    }
  })
}

/** A request that the salon turned down never was a visit. */
export function listBookings(question: ReportQuestion, period = question.period): Booking[] {
  const { salon, business, serviceKind } = question
  // The bounds are compared with `startAt` as text, which gives the order of time only while both
  // are written in the same ISO form.
  const [first, end] = [toIso(period.from), toIso(period.to)]
  return salon.visits
    .where('businessId', business.id)
    .filter(({ startAt, status }) => startAt >= first && startAt < end && status !== 'rejected')
    .flatMap(toBookings)
    .filter(({ isMaintenance }) => !serviceKind || isMaintenance === (serviceKind === 'maintenance'))
}

/**
 * The period of equal length that ends where this one begins: from 100 to 130 gives from 70 to
 * 100.
 */
export const periodBefore = ({ from, to }: Period): Period => ({ from: 2 * from - to, to: from })

/**
 * Bookings of one visit carry the same object, so the set keeps each visit once.
 */
export const listVisits = (bookings: readonly Booking[]): StoredVisit[] => [
  ...new Set(bookings.map(({ visit }) => visit)),
]

export const sumRevenue = (bookings: readonly Booking[]): number =>
  bookings.reduce((sum, { revenue }) => sum + revenue, 0)

/**
 * Groups come in the order in which their keys first appear, and bookings keep their order within
 * a group.
 */
export function groupBookings(bookings: readonly Booking[], keyOf: (booking: Booking) => string) {
  const groups = new Map<string, Booking[]>()
  for (const booking of bookings) {
    const group = groups.get(keyOf(booking))
    if (group) group.push(booking)
    else groups.set(keyOf(booking), [booking])
  }
  return [...groups]
}

/**
 * An empty choice means no narrowing, so it lets every id through.
 */
export const isChosen = (ids: readonly string[], id: string): boolean => ids.length === 0 || ids.includes(id)

export const toOneDecimal = (value: number): number => Math.round(value * 10) / 10

export const percentOf = (part: number, whole: number): number => (whole ? toOneDecimal((100 * part) / whole) : 0)

/** How the visits ended; one that has no outcome yet counts towards no rate. */
export function countOutcomes(bookings: readonly Booking[]) {
  const visits = listVisits(bookings)
  const count = (status: StoredVisit['status']) => visits.filter((visit) => visit.status === status).length
  const [completed, cancelled, noShow] = [count('completed'), count('cancelled'), count('no_show')]
  return { completed, cancelled, noShow, ended: completed + cancelled + noShow }
}

/**
 * With nothing before there is no base for a percentage, so `change` is left out. 150 after 120
 * gives 25.
 */
export const compare = (current: number, before: number): MetricWithChange =>
  before ? { current, change: { percentage: percentOf(current - before, before) } } : { current }

export const toPoints = (prefix: string, values: readonly (readonly [string, number])[]): DonutPoint[] =>
  values.map(([id, y]) => ({ name: `${prefix}.${id}`, y }))

/** Day by day, or hour by hour when the period is a matter of hours. */
export function toRevenueSeries({ from, to }: Period, groups: [string, Booking[]][]): SeriesChartData {
  const step = to - from < DAY_MS ? HOUR_MS : DAY_MS
  // Steps are counted from Tehran's midnight, so they begin on Tehran's days and hours. Thirty
  // days from 10:00 to 10:00 touch 31 dates and give 31 steps, the first and last only partly
  // covered.
  const midnight = startOfTehranDay(from)
  const first = midnight + Math.floor((from - midnight) / step) * step
  const steps = Array.from({ length: Math.ceil((to - first) / step) }, (_, index) => first + index * step)
  return {
    title: 'reports.income.revenueOverTime',
    categories: steps.map((start) => (step === HOUR_MS ? toIso(start) : toIso(start + TEHRAN_OFFSET_MS).slice(0, 10))),
    series: groups.map(([name, bookings]) => {
      const data = steps.map(() => 0)
      for (const { start, revenue } of bookings) {
        // The bookings must come from the same period: an index past the last step would make the
        // data longer than the categories.
        const index = Math.floor((start - first) / step)
        data[index] = (data[index] ?? 0) + revenue
      }
      return { name, data }
    }),
  }
}
