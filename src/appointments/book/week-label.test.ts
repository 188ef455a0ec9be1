/*
 * Pins the label of a week inside one Jalali year and of one that crosses into the next.
 */
import { expect, test } from 'vitest'
import { formatWeekLabel } from './week-label'

test('a week names its year once, unless the new year falls into it', () => {
  expect(formatWeekLabel(new Date(2026, 4, 9))).toBe('۱۹ اردیبهشت - ۲۵ اردیبهشت ۱۴۰۵')
  expect(formatWeekLabel(new Date(2027, 2, 20))).toBe('۲۹ اسفند ۱۴۰۵ - ۶ فروردین ۱۴۰۶')
})
