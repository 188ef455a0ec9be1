/*
 * Compares the members of a team by what their bookings earned. Bookings are grouped by member and
 * sorted by revenue once, and the rows, the ranks, the best performer and the charts all follow
 * that order. A choice of members narrows only the charts, so ranks and tiers are still measured
 * against the whole team. A member without bookings in the period doesn't appear.
 */
import type { PerformanceTier } from '@/shared/lib/api/openapi/enumerations'
import type { PersonnelReport, PersonnelReportRow } from '@/shared/lib/api/openapi/records/reports'
import {
  type Booking,
  countOutcomes,
  groupBookings,
  isChosen,
  listBookings,
  percentOf,
  type ReportQuestion,
  sumRevenue,
  toPoints,
  toRevenueSeries,
} from './bookings'

/**
 * The name is found through the member's user. If either record is gone, a general Persian label
 * takes its place, so the revenue still shows.
 */
function toRow({ salon }: ReportQuestion, personnelId: string, bookings: Booking[]): PersonnelReportRow {
  const { completed, cancelled, noShow, ended } = countOutcomes(bookings)
  return {
    personnelId,
    personnelName: salon.users.get(salon.members.get(personnelId)?.userId ?? '')?.name ?? 'همکار پیشین',
    revenue: sumRevenue(bookings),
    completedAppointments: completed,
    noShowRate: percentOf(noShow, ended),
    cancellationRate: percentOf(cancelled, ended),
  }
}

/**
 * With a best of 1000, 900 is `top`, 500 is `average` and 499 is `underperforming`. When nobody
 * earned anything, everyone is `average`.
 */
function getTier(revenue: number, best: number): PerformanceTier {
  if (revenue > 0 && revenue >= 0.9 * best) return 'top'
  return revenue < 0.5 * best ? 'underperforming' : 'average'
}

export function reportPersonnel(question: ReportQuestion): Required<PersonnelReport> {
  const team = groupBookings(listBookings(question), ({ personnelId }) => personnelId).sort(
    ([, a], [, b]) => sumRevenue(b) - sumRevenue(a),
  )
  const rows = team.map(([id, bookings]) => toRow(question, id, bookings))
  // The first row has the highest revenue because `team` is sorted. It is undefined when the
  // period has no bookings.
  const [best] = rows
  const chosen = team.filter(([id]) => isChosen(question.personnelIds, id))
  const toDonut = (measure: (bookings: Booking[]) => number) =>
    toPoints(
      'personnel',
      chosen.map(([id, bookings]) => [id, measure(bookings)]),
    )
  return {
    statistics: {
      personnel: rows,
      topPerformerId: best?.revenue ? best.personnelId : null,
      leaderboard: rows.map(({ personnelId, personnelName, revenue }, index) => ({
        personnelId,
        personnelName,
        revenue,
        rank: index + 1,
        tier: getTier(revenue, best?.revenue ?? 0),
      })),
    },
    charts: {
      revenueByPersonnel: toDonut(sumRevenue),
      appointmentsByPersonnel: toDonut((bookings) => countOutcomes(bookings).completed),
      revenueOverTime: toRevenueSeries(
        question.period,
        chosen.map(([id, bookings]) => [`personnel.${id}`, bookings]),
      ),
    },
  }
}
