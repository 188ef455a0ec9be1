import { toPersianDigits } from '@/shared/digits'
import type { RangePreset } from '@/shared/lib/api/openapi/enumerations'
import { JALALI_MONTH_NAMES, parseDayOfEitherCalendar, toJalaliParts } from '@/shared/time/jalali-date'
import { startOfDay, startOfNextDay } from '@/shared/time/time-windows'
import type { ReportFilterState, ReportTimeRange } from '../question/report-search-params'

export const REPORT_PERIOD_LABELS: Record<RangePreset, string> = {
  '3h': '۳ ساعت گذشته',
  '6h': '۶ ساعت گذشته',
  '7d': '۷ روز گذشته',
  '30d': '۳۰ روز گذشته',
  '3m': '۳ ماه گذشته',
}

export const REPORT_PERIOD_OPTIONS: readonly { value: RangePreset; label: string }[] = [
  { value: '3h', label: '۳ ساعت' },
  { value: '6h', label: '۶ ساعت' },
  { value: '7d', label: '۷ روز' },
  { value: '30d', label: '۳۰ روز' },
  { value: '3m', label: '۳ ماه' },
]

/** "۳ اردیبهشت — ۲۰ ۱۴۰۵": the end names its month only where it is another one. */
export function formatReportRangeLabel(
  timeRange: ReportTimeRange,
  { start, end }: ReportFilterState['customRange'],
): string {
  if (timeRange !== 'custom') return REPORT_PERIOD_LABELS[timeRange]
  if (!start || !end) return 'بازه دلخواه'
  const [first, last] = [toJalaliParts(start), toJalaliParts(end)]
  const isOneMonth = first.year === last.year && first.month === last.month
  const lastDay = isOneMonth ? last.day : `${last.day} ${JALALI_MONTH_NAMES[last.month]}`
  return toPersianDigits(`${first.day} ${JALALI_MONTH_NAMES[first.month]} — ${lastDay} ${last.year}`)
}

/** From the start of the first day to the end of the last. */
export type DayRange = [start: Date, end: Date]

const endOfDay = (day: Date) => new Date(startOfNextDay(day).getTime() - 1)

/** So many days before today, and today. */
export function getLastDays(days: number, now = new Date()): DayRange {
  const start = startOfDay(now)
  start.setDate(start.getDate() - days)
  return [start, endOfDay(now)]
}

/**
 * Reads the two dates of a range; null when one of them is no date, or the first is the later. The fields are
 * Gregorian, but people type the year that they live in, such as 1405: that is understood too.
 */
export function parseDayRange(from: string, to: string): DayRange | null {
  const [first, last] = [parseDayOfEitherCalendar(from), parseDayOfEitherCalendar(to)]
  return first && last && first <= last ? [first, endOfDay(last)] : null
}
