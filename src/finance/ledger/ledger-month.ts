/*
 * Gives the date window of the current or the previous Persian month, as seen from a given moment.
 */
import type { FinanceWindow } from '@/shared/lib/api/openapi/records/finance'
import { getCurrentPersianMonthRange } from '@/shared/time/tehran-time'

export type LedgerPeriod = 'current' | 'previous'

export function getLedgerMonth(period: LedgerPeriod, now = new Date()): FinanceWindow {
  const current = getCurrentPersianMonthRange(now)
  // One millisecond before the start of this month lies in the last one, however long that was.
  // From 2026-03-20T20:30Z it steps to 20:29:59.999Z, still in Esfand, whose range starts at
  // 2026-02-19T20:30Z.
  return period === 'current' ? current : getCurrentPersianMonthRange(new Date(Date.parse(current.from) - 1))
}
