/*
 * Prepares the data that the services report shows, without changing the rows it is given. One
 * function filters the rows by the chosen services and derives the table, both donuts and the
 * completion chart from what is left. The other writes a row's second line as separate parts, so
 * that the caller decides how to join them.
 */
import { toPersianDigits } from '@/shared/digits'
import type { ServiceReportRow } from '@/shared/lib/api/openapi/records/reports'
import { formatPrice } from '@/shared/money'
import { groupDonutSlices, type ValuePoint } from '@/ui/charts/chart-data'
import type { ReportTexts } from '@/ui/charts/chart-labels'
import { chartTheme } from '@/ui/charts/chart-theme'
import { showName } from '../sections/report-figures'

const LOWEST_COMPLETION_ROWS = 5
const SLICES = 5

/** In the charts a follow-up goes by the service that it follows. */
const getDisplayName = (row: ServiceReportRow) => row.parentServiceName?.trim() || showName(row.serviceName)

/**
 * Each row gives one point, even where two rows share a parent's label; keeping to five slices is
 * left to `groupDonutSlices`.
 */
const toSlices = (rows: ServiceReportRow[], measure: 'bookingCount' | 'revenue'): ValuePoint[] =>
  groupDonutSlices(
    rows.map((row) => ({ label: getDisplayName(row), value: row[measure] })),
    SLICES,
  )

/**
 * `filter` returns a new array, so sorting it in place leaves the order of the caller's rows
 * alone.
 */
function toCompletionChart(rows: ServiceReportRow[], t: ReportTexts) {
  const lowest = rows
    .filter((row) => row.completionRatePercent < 100)
    .sort((a, b) => a.completionRatePercent - b.completionRatePercent)
    .slice(0, LOWEST_COMPLETION_ROWS)
  // Both series are taken from the unrounded rates and keep the order of the categories, as a
  // chart matches them by position. A rate of 80 gives 80 and 20.
  const rates = lowest.map((row) => row.completionRatePercent)
  return {
    categories: lowest.map(getDisplayName),
    series: [
      { name: t('services.completedShare'), data: rates.map((rate) => Math.round(rate)), color: chartTheme.primary },
      { name: t('services.incompleteShare'), data: rates.map((rate) => Math.round(100 - rate)), color: '#a3a3a3' },
    ],
  }
}

/** The chosen services are picked here, on the device: the service sends the rows of all. */
export function getServicePerformance(allRows: ServiceReportRow[], serviceIds: readonly string[], t: ReportTexts) {
  // With no ids chosen, all rows pass.
  const rows = allRows.filter(({ serviceId }) => serviceIds.length === 0 || serviceIds.includes(serviceId))
  // The table sorts a copy, because `sort` works in place and would otherwise reorder the rows
  // before the donuts are built from them.
  return {
    table: [...rows].sort((a, b) => b.revenue - a.revenue),
    mostBooked: toSlices(rows, 'bookingCount'),
    mostProfitable: toSlices(rows, 'revenue'),
    lowestCompletion: toCompletionChart(rows, t),
  }
}

/** The parts of a row's second line. */
export function describeServiceRow(row: ServiceReportRow, t: ReportTexts): string[] {
  // A blank parent name becomes an empty string and counts as none.
  const parent = row.parentServiceName?.trim()
  const days = row.isMaintenanceService ? row.intervalDays : null
  // The service may leave a figure out.
  const { revenue = 0, bookingCount = 0, completionRatePercent = 0 } = row
  // The order of the parts is fixed. Those that don't apply are empty strings and are dropped at
  // the end, so that joining leaves no stray separators. An interval of 0 is still a number and
  // would be written.
  return [
    parent && parent !== row.serviceName ? t('services.rowParent', { name: parent }) : (row.categoryName?.trim() ?? ''),
    t('services.rowRevenue', { amount: formatPrice(revenue) }),
    t('services.rowBookings', { count: toPersianDigits(bookingCount) }),
    t('services.rowCompletion', { rate: toPersianDigits(Math.round(completionRatePercent)) }),
    typeof days === 'number' ? t('services.rowInterval', { days: toPersianDigits(days) }) : '',
  ].filter(Boolean)
}
