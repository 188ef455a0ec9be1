import { jalaliDaysInMonth, jalaliToDate, toJalaliParts } from '@/shared/time/jalali-date'
import { startOfDay } from '@/shared/time/time-windows'

export const YEARS_PER_PAGE = 12

/** The month's days in weeks from Saturday to Friday; null where a week reaches out of the month. */
export function listMonthWeeks(shown: Date): (Date | null)[][] {
  const { year, month } = toJalaliParts(shown)
  const dayStart = (day: number) => startOfDay(jalaliToDate(year, month, day))
  const offset = (dayStart(1).getDay() + 1) % 7
  const length = jalaliDaysInMonth(year, month)
  return Array.from({ length: Math.ceil((offset + length) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      const day = week * 7 + weekday - offset + 1
      return day < 1 || day > length ? null : dayStart(day)
    }),
  )
}

export interface YearSpan {
  first: number
  last: number
}

/** The years that can be chosen: a hundred unless both ends are given, in whichever order. */
export function getYearSpan(shownYear: number, startYear?: number, endYear?: number): YearSpan {
  const last = Math.floor(endYear ?? shownYear)
  const first = Math.floor(startYear ?? last - 99)
  return { first: Math.min(first, last), last: Math.max(first, last) }
}

export const clampYear = (year: number, { first, last }: YearSpan): number => Math.min(Math.max(year, first), last)

/** Pages of years, the newest first. */
export function listYearPages({ first, last }: YearSpan): number[][] {
  const count = last - first + 1
  return Array.from({ length: Math.ceil(count / YEARS_PER_PAGE) }, (_, page) =>
    Array.from(
      { length: Math.min(YEARS_PER_PAGE, count - page * YEARS_PER_PAGE) },
      (_, index) => last - page * YEARS_PER_PAGE - index,
    ),
  )
}

/** The same day of another month, or that month's last day. */
export function moveToMonth(shown: Date, year: number, month: number): Date {
  return jalaliToDate(year, month, Math.min(toJalaliParts(shown).day, jalaliDaysInMonth(year, month)))
}
