import type { ReportTimeRange } from '@/reports/question/report-search-params'
import { jalaliDate, toGregorianDateKey } from '@/shared/time/jalali-date'
import { getTehranMidnight, getTehranTodayKey } from '@/shared/time/tehran-time'
import { DAY_MS, HOUR_MS } from '@/shared/time/time-units'
import type { TimeWindow } from '@/shared/time/time-windows'

/** `until` is the last instant inside (collections, earnings), `v2To` the first one after it (ledger reports). */
export interface FinanceReportWindow {
  since: string
  until: string
  v2To: string
}

const between = (since: number, after: number): FinanceReportWindow => ({
  since: new Date(since).toISOString(),
  until: new Date(after - 1).toISOString(),
  v2To: new Date(after).toISOString(),
})

/** The ledger counts in whole Tehran days, today's included, wherever the device is. */
export function computeFinanceReportWindow(
  range: ReportTimeRange,
  { from, to }: Partial<TimeWindow>,
  now: Date,
): FinanceReportWindow {
  if (range === 'custom' && from && to) return between(Date.parse(from), Date.parse(to))
  if (range === '3h' || range === '6h') {
    return between(now.getTime() - (range === '3h' ? 3 : 6) * HOUR_MS, now.getTime() + 1)
  }
  const today = getTehranTodayKey(now)
  const tomorrow = getTehranMidnight(today) + DAY_MS
  // Three months are counted back from the day's key: on a device in America, Tehran's midnight is still yesterday.
  if (range === '3m')
    return between(getTehranMidnight(toGregorianDateKey(jalaliDate(today).subtract(3, 'month'))), tomorrow)
  return between(tomorrow - (range === '7d' ? 7 : 30) * DAY_MS, tomorrow)
}
