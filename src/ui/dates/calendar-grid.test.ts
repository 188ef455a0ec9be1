/*
 * Checks the calendar's layout and year arithmetic against known Jalali dates. Months count from
 * zero here, so 8 is the ninth month, while formatted dates count from one.
 */
import { expect, it } from 'vitest'
import { formatJalaliDate, jalaliToDate } from '@/shared/time/jalali-date'
import { clampYear, getYearSpan, listMonthWeeks, listYearPages, moveToMonth } from './calendar-grid'

it('puts every day under its weekday', () => {
  const weeks = listMonthWeeks(jalaliToDate(1404, 8, 15))
  expect(weeks.map((week) => week.map((day) => day && formatJalaliDate(day, 'dddd D')))[0]).toEqual([
    'شنبه 1',
    'یکشنبه 2',
    'دوشنبه 3',
    'سه‌شنبه 4',
    'چهارشنبه 5',
    'پنج‌شنبه 6',
    'جمعه 7',
  ])
  expect(weeks.flat().filter(Boolean)).toHaveLength(30)
})

it('needs as many weeks as the first day asks for', () => {
  const countWeeks = (year: number, month: number) => {
    const weeks = listMonthWeeks(jalaliToDate(year, month, 1))
    return [weeks[0]?.findIndex(Boolean), weeks.flat().filter(Boolean).length, weeks.length]
  }
  const months = Array.from({ length: 240 }, (_, index) => countWeeks(1390 + Math.floor(index / 12), index % 12))
  // A month of 30 days starting on Friday, the last column, fills 6 + 30 = 36 cells and needs a
  // sixth week; with 29 days it fills exactly 35.
  expect(months).toContainEqual([6, 30, 6])
  expect(months).toContainEqual([6, 29, 5])
  expect(months).toContainEqual([0, 31, 5])
})

it('offers a hundred years unless told otherwise', () => {
  expect(getYearSpan(1405)).toEqual({ first: 1306, last: 1405 })
  // A fractional end is rounded down before the span is counted back: 1410 - 99 = 1311.
  expect(getYearSpan(1405, undefined, 1410.9)).toEqual({ first: 1311, last: 1410 })
  // Ends given in reverse are swapped.
  expect(getYearSpan(1405, 1410, 1400)).toEqual({ first: 1400, last: 1410 })
  expect(clampYear(1415, { first: 1400, last: 1410 })).toBe(1410)
  expect(listYearPages({ first: 1392, last: 1405 })).toEqual([
    [1405, 1404, 1403, 1402, 1401, 1400, 1399, 1398, 1397, 1396, 1395, 1394],
    [1393, 1392],
  ])
})

it('stays inside the month it goes to', () => {
  expect(formatJalaliDate(moveToMonth(jalaliToDate(1404, 0, 31), 1404, 11))).toBe('1404/12/29')
  // Day 31 is cut to the target month's length, which is 30 in the leap year 1403 and 29 in 1404.
  expect(formatJalaliDate(moveToMonth(jalaliToDate(1404, 0, 31), 1403, 11))).toBe('1403/12/30')
})
