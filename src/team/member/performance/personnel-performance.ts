/*
 * Finds a member's row in the report and works out her visit counts, her utilisation and her part
 * of the revenue chart. Nothing here fetches or changes the report, and missing parts lead to
 * null.
 */
import type { PersonnelReport, PersonnelReportRow } from '@/shared/lib/api/openapi/records/reports'
import type { SeriesChartData } from '@/ui/charts/chart-data'

export const findPersonnelReportRow = (report: PersonnelReport | null, memberId: string): PersonnelReportRow | null =>
  report?.statistics?.personnel?.find(({ personnelId }) => personnelId === memberId) ?? null

/**
 * The counts are whole visits, partly estimated; the two rates are percentages.
 */
export interface PersonnelPerformance {
  totalAppointments: number
  completedAppointments: number
  noShowAppointments: number
  cancelledAppointments: number
  /** Rials. */
  revenue: number
  cancellationRate: number
  utilizationRate: number
}

/**
 * Percent to a share from 0 to 1; 120 gives 1 and -5 gives 0.
 */
const toShare = (percent: number) => Math.min(100, Math.max(0, percent)) / 100

/** The report counts only the completed visits; of the others it gives the rates. */
export function estimatePerformanceCounts(row: PersonnelReportRow) {
  const completed = Math.max(0, Math.round(row.completedAppointments))
  const [noShowShare, cancelledShare] = [toShare(row.noShowRate), toShare(row.cancellationRate)]
  // What is left for the completed visits once both other shares are taken off.
  const completedShare = 1 - noShowShare - cancelledShare
  // The completed visits stand for their share of the whole, and the others follow in proportion:
  // 8 completed at 10 and 10 percent leave 0.8, so each of the others is 0.1 * 8 / 0.8 = 1. The
  // threshold avoids dividing by zero or by a tiny rounding remainder.
  const estimate = (share: number) => (completedShare > 0.001 ? Math.round((share * completed) / completedShare) : 0)
  const [noShow, cancelled] = [estimate(noShowShare), estimate(cancelledShare)]
  return {
    totalAppointments: completed + noShow + cancelled,
    completedAppointments: completed,
    noShowAppointments: noShow,
    cancelledAppointments: cancelled,
  }
}

export function derivePersonnelPerformance(row: PersonnelReportRow | null): PersonnelPerformance | null {
  if (!row) return null
  const counts = estimatePerformanceCounts(row)
  // Cancellations don't lower the utilisation, missed visits do. Without a completed visit it is
  // 0, whatever the rates.
  return {
    ...counts,
    revenue: row.revenue,
    cancellationRate: row.cancellationRate,
    utilizationRate: counts.completedAppointments > 0 ? Math.max(0, 100 - (row.noShowRate ?? 0)) : 0,
  }
}

/** A series is named by the member's id or her name. The only one of a chart is hers whatever it is called. */
export function selectPersonnelRevenueSeries(report: PersonnelReport | null, memberId: string): SeriesChartData | null {
  const chart = report?.charts?.revenueOverTime
  if (!chart?.categories?.length || !chart.series?.length) return null
  const memberName = findPersonnelReportRow(report, memberId)?.personnelName
  const own = chart.series.filter(({ name }) => name.endsWith(memberId) || name === memberName)
  // A new object, so the report in the query cache keeps all its series.
  if (own.length > 0) return { ...chart, series: own }
  return chart.series.length === 1 ? chart : null
}
