/*
 * Serves the income and personnel reports of one business as statistics plus a revenue chart. A
 * request's query becomes a `Period`, which selects the business's visits by their start. Those
 * visits are then filtered by status and summed for the totals, and cut into equal steps for the
 * chart. Nothing is stored, so the figures follow the visits as they stand at the time of the
 * call.
 */
import type {
  IncomeReport,
  PersonnelReport,
  PersonnelReportRow,
  SeriesChartData,
} from '@/shared/lib/api/openapi/records/reports'
import { DAY_MS, HOUR_MS, startOfTehranDay, TEHRAN_OFFSET_MS, toIso } from '../clock'
import { readList, readMoment } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { invalid } from '../http/refusal'
import type { StoredMember, StoredVisit } from '../salon'

/**
 * Milliseconds since the epoch. `from` belongs to the period and `to` does not, so two adjoining
 * periods share no visit.
 */
interface Period {
  from: number
  to: number
}

function readPeriod(query: URLSearchParams): Period {
  const [from, to] = [readMoment(query, 'from'), readMoment(query, 'to')]
  // A missing moment, an empty period and a reversed one get the same refusal, so later code can
  // count on `from` being less than `to`.
  if (!from || !to || from >= to) throw invalid({ from: ['بازه گزارش معتبر نیست.'] })
  return { from: Date.parse(from), to: Date.parse(to) }
}

function within<Visit extends { startAt: string }>(visits: readonly Visit[], { from, to }: Period): Visit[] {
  // The bounds are turned into text because `startAt` is text. ISO moments in one common format
  // sort as text in order of time, which spares parsing each visit.
  const [first, end] = [toIso(from), toIso(to)]
  return visits.filter(({ startAt }) => startAt >= first && startAt < end)
}

const listVisits = ({ salon, business }: BusinessCall, period: Period): StoredVisit[] =>
  within(salon.visits.where('businessId', business.id), period)

const withStatus = (visits: readonly StoredVisit[], status: StoredVisit['status']): StoredVisit[] =>
  visits.filter((visit) => visit.status === status)

/** Only a visit that took place earns money. */
const sumRevenue = (visits: readonly StoredVisit[]): number =>
  withStatus(visits, 'completed').reduce(
    (sum, { services }) => services.reduce((total, { price }) => total + (price ?? 0), sum),
    0,
  )

/** Day by day, or hour by hour when the period is a matter of hours. */
function toSeries({ from, to }: Period, groups: { name: string; visits: StoredVisit[] }[]): SeriesChartData {
  // Exactly 24 hours already counts as days; 23 hours gives hourly steps.
  const step = to - from < DAY_MS ? HOUR_MS : DAY_MS
  const midnight = startOfTehranDay(from)
  // Steps are counted from midnight in Tehran, so they start on whole local hours or days. A
  // period from 10:30 to 14:00 gives a first step of 10:00 and four steps, the last starting at
  // 13:00.
  const first = midnight + Math.floor((from - midnight) / step) * step
  const steps = Array.from({ length: Math.ceil((to - first) / step) }, (_, index) => first + index * step)
  // A day's label needs the Tehran offset added before the date is cut off: midnight in Tehran is
  // 20:30 UTC on the day before, and would otherwise carry yesterday's date.
  return {
    title: 'reports.income.revenueOverTime',
    categories: steps.map((start) => (step === HOUR_MS ? toIso(start) : toIso(start + TEHRAN_OFFSET_MS).slice(0, 10))),
    series: groups.map(({ name, visits }) => ({
      name,
      data: steps.map((start) => sumRevenue(within(visits, { from: start, to: start + step }))),
    })),
  }
}

function toRow({ salon }: BusinessCall, member: StoredMember, visits: StoredVisit[]): PersonnelReportRow {
  const completed = withStatus(visits, 'completed').length
  const noShow = withStatus(visits, 'no_show').length
  const cancelled = withStatus(visits, 'cancelled').length
  // The leading `count &&` returns 0 for a zero count, which also avoids 0 / 0. Visits with
  // another status stay out of the whole: 3 completed and 1 no-show give 25, however many are
  // still booked.
  const percentOf = (count: number) => count && (100 * count) / (completed + noShow + cancelled)
  return {
    personnelId: member.id,
    personnelName: salon.users.get(member.userId)?.name ?? '',
    revenue: sumRevenue(visits),
    completedAppointments: completed,
    noShowRate: percentOf(noShow),
    cancellationRate: percentOf(cancelled),
  }
}

export const reportEndpoints: readonly Endpoint[] = [
  inBusiness('GET /reports/income', 'reports.view', (call): IncomeReport => {
    const period = readPeriod(call.query)
    const visits = listVisits(call, period)
    const current = sumRevenue(visits)
    // The stretch of equal length that ends where this period begins: for 100 to 130 it is 70 to
    // 100.
    const before = sumRevenue(listVisits(call, { from: 2 * period.from - period.to, to: period.from }))
    // Without earlier revenue there is nothing to divide by, so `change` is left out. Going from
    // 80 to 100 gives 25.
    const change = before ? { change: { percentage: (100 * (current - before)) / before } } : {}
    return {
      statistics: {
        totalRevenue: { current, ...change },
        completedAppointmentCount: withStatus(visits, 'completed').length,
      },
      charts: { revenueOverTime: toSeries(period, [{ name: 'reports.income.revenue', visits }]) },
    }
  }),

  inBusiness('GET /reports/personnel', ['reports.view', 'staff.performance.view'], (call): PersonnelReport => {
    const period = readPeriod(call.query)
    const asked = readList(call.query, 'personnelIds')
    const visits = listVisits(call, period)
    // A visit counts wholly for the member on its first item. An empty `personnelIds` means the
    // whole team, and members without a visit in the period get neither a row nor a line in the
    // chart.
    const team = call.salon.members
      .where('businessId', call.business.id)
      .filter(({ id }) => !asked.length || asked.includes(id))
      .map((member) => ({ member, visits: visits.filter(({ items }) => items[0]?.personnelId === member.id) }))
      .filter((one) => one.visits.length > 0)
    return {
      statistics: { personnel: team.map(({ member, visits }) => toRow(call, member, visits)) },
      charts: {
        revenueOverTime: toSeries(
          period,
          team.map(({ member, visits }) => ({ name: `personnel.${member.id}`, visits })),
        ),
      },
    }
  }),
]
