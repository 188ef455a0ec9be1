/*
 * Reports what the services of a salon earned. `listServiceRows` makes one row for each service,
 * or for each parent when the question groups by it. `reportIncome` combines those rows with
 * totals for the period and the one before. Rows and totals are read from `listBookings` with the
 * same question, so the revenue of the rows adds up to the total.
 */
import type { IncomeReport, ServiceReportRow } from '@/shared/lib/api/openapi/records/reports'
import { catalogue } from '../catalogue'
import {
  type Booking,
  compare,
  countOutcomes,
  groupBookings,
  listBookings,
  percentOf,
  periodBefore,
  type ReportQuestion,
  sumRevenue,
  toPoints,
  toRevenueSeries,
} from './bookings'

/** A service of which fewer visits are completed does badly. */
const SOUND_COMPLETION_PERCENT = 75

export function listServiceRows(question: ReportQuestion): ServiceReportRow[] {
  const { services } = question.salon
  const parentOf = (id: string) => services.get(services.get(id)?.baseServiceId ?? '')
  // A service without a known parent keeps a row of its own, and the parent's own bookings fall
  // into the same row as those of its follow-ups.
  const rowOf = ({ serviceId }: Booking) => (question.groupBy === 'parent' && parentOf(serviceId)?.id) || serviceId
  return groupBookings(listBookings(question), rowOf).map(([serviceId, bookings]) => {
    const service = services.get(serviceId)
    // Where no visit has ended yet the rate is set to 100, so a service with only open bookings
    // doesn't count as underperforming.
    const { completed, ended } = countOutcomes(bookings)
    return {
      serviceId,
      serviceName: service?.name ?? bookings[0]?.serviceName ?? '',
      parentServiceName: parentOf(serviceId)?.name,
      categoryName: catalogue.find(({ id }) => id === service?.categoryId)?.name,
      revenue: sumRevenue(bookings),
      bookingCount: bookings.length,
      completionRatePercent: ended ? percentOf(completed, ended) : 100,
      isMaintenanceService: bookings.every(({ isMaintenance }) => isMaintenance),
      intervalDays: service?.intervalDays,
    }
  })
}

function averageTicket(bookings: readonly Booking[]): number {
  const { completed } = countOutcomes(bookings)
  // Divides by visits and not by bookings: one completed visit with services at 300 and 200 gives
  // 500. With no completed visit the result is 0, and nothing is divided.
  return completed && Math.round(sumRevenue(bookings) / completed)
}

export function reportIncome(question: ReportQuestion): Required<IncomeReport> {
  const bookings = listBookings(question)
  const before = listBookings(question, periodBefore(question.period))
  const rows = listServiceRows(question)
  return {
    statistics: {
      totalRevenue: compare(sumRevenue(bookings), sumRevenue(before)),
      averageTicketAmount: compare(averageTicket(bookings), averageTicket(before)),
      completedAppointmentCount: countOutcomes(bookings).completed,
      activeServiceCount: rows.length,
      underperformingServiceCount: rows.filter((row) => row.completionRatePercent < SOUND_COMPLETION_PERCENT).length,
    },
    charts: {
      revenueOverTime: toRevenueSeries(question.period, [['reports.income.revenue', bookings]]),
      revenueByService: toPoints(
        'service',
        rows.map(({ serviceId, revenue }) => [serviceId, revenue]),
      ),
    },
  }
}
