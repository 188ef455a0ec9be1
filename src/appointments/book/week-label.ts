/*
 * Writes a week as its first and last day in Jalali dates.
 */
import { toPersianDigits } from '@/shared/digits'
import { formatJalaliDate } from '@/shared/time/jalali-date'
import { addDays } from '../visit/salon-days'

/** "۱۵ اسفند - ۲۱ اسفند ۱۴۰۵" */
export function formatWeekLabel(weekStart: Date): string {
  // Six days on is the seventh day, so both ends belong to the week.
  const weekEnd = addDays(weekStart, 6)
  const isOneYear = formatJalaliDate(weekStart, 'YYYY') === formatJalaliDate(weekEnd, 'YYYY')
  const start = formatJalaliDate(weekStart, isOneYear ? 'D MMMM' : 'D MMMM YYYY')
  return toPersianDigits(`${start} - ${formatJalaliDate(weekEnd, 'D MMMM YYYY')}`)
}
