/*
 * Merges the statistics of the two appointment reports and writes averages, hours and weekdays as
 * text.
 */
import { formatDecimal, toPersianDigits } from '@/shared/digits'
import type { AppointmentsStatistics } from '@/shared/lib/api/openapi/records/reports'
import { type ReportTexts, resolveChartLabel } from '@/ui/charts/chart-labels'

type Statistics = AppointmentsStatistics | null | undefined

/** Each figure from the appointments report, and from the peak hours' where the first lacks it. */
export function mergeAppointmentStatistics(
  report: Statistics,
  peakHours: Statistics,
): AppointmentsStatistics | undefined {
  if (!report && !peakHours) return undefined
  // Empty entries go first, as the later spread would otherwise copy their null over a figure from
  // the peak hours.
  const present = Object.entries(report ?? {}).filter(([, value]) => value !== null && value !== undefined)
  return { ...peakHours, ...Object.fromEntries(present) }
}

/**
 * From 10 up an average is a whole number, below that it has one decimal: 27.4 gives 27, and 3.26
 * gives 3.3.
 */
export const formatAveragePerDay = (value: number): string =>
  formatDecimal(value >= 10 ? Math.round(value) : Math.round(value * 10) / 10)

export const formatBusiestHour = (hour: number): string => toPersianDigits(`${hour}:00`)

const WEEKDAYS = ['saturday', 'sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday'] as const

/**
 * A text key is resolved as a chart label, and an English weekday is translated whatever its case.
 * Other text comes back trimmed, and a blank value as it was.
 */
export function formatReportDayLabel(value: string, t: ReportTexts): string {
  const name = value.trim()
  if (name.startsWith('reports.')) return resolveChartLabel(name, t)
  const weekday = WEEKDAYS.find((day) => day === name.toLowerCase())
  return weekday ? t(`day.${weekday}`) : name || value
}
