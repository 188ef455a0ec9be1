/*
 * Pins down how a range is read and worded: labels across a Jalali new year, within one month, and
 * for the same month a year apart, where the month is named again. 1404-12-30 falls back to the
 * general label because Esfand of that year has 29 days.
 */
import { expect, test } from 'vitest'
import { formatReportRangeLabel, getLastDays, parseDayRange } from './report-periods'

test.each([
  ['2026-03-16', '2026-03-25', '۲۵ اسفند — ۵ فروردین ۱۴۰۵'],
  ['2026-04-23', '2026-05-10', '۳ اردیبهشت — ۲۰ ۱۴۰۵'],
  ['2025-04-23', '2026-05-10', '۳ اردیبهشت — ۲۰ اردیبهشت ۱۴۰۵'],
  ['1405-02-03', '1405-02-20', '۳ اردیبهشت — ۲۰ ۱۴۰۵'],
  ['1404-12-30', '1405-02-20', 'بازه دلخواه'],
  ['', '2026-05-10', 'بازه دلخواه'],
])('from %s to %s reads "%s"', (from, to, label) => {
  // A refused range becomes two nulls, the same shape as a custom range not yet chosen.
  const [start = null, end = null] = parseDayRange(from, to) ?? []
  expect(formatReportRangeLabel('custom', { start, end })).toBe(label)
})

test('the last week is the seven days before today, and today', () => {
  expect(getLastDays(7, new Date(2026, 4, 3, 10))).toEqual([
    new Date(2026, 3, 26),
    new Date(2026, 4, 3, 23, 59, 59, 999),
  ])
})

test('typed dates make a range only when both are real days in their order', () => {
  expect(parseDayRange('2026-05-03', '2026-05-03')).toEqual([
    new Date(2026, 4, 3),
    new Date(2026, 4, 3, 23, 59, 59, 999),
  ])
  expect(parseDayRange('2026-05-04', '2026-05-03')).toBeNull()
  expect(parseDayRange('2026-02-30', '2026-05-03')).toBeNull()
  expect(parseDayRange('2026-05-03', '275760-09-13')).toBeNull()
})
