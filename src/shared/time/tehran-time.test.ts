/*
 * Checks days, month ranges and texts in Tehran time against fixed UTC instants, where 20:30 UTC
 * is Tehran's midnight.
 */
import { expect, it } from 'vitest'
import { formatTehranDateTime, getCurrentPersianMonthRange, getTehranTodayKey } from './tehran-time'

it('is already tomorrow in Tehran late in the evening of UTC', () => {
  expect(getTehranTodayKey(new Date('2025-03-20T23:00:00Z'))).toBe('2025-03-21')
  // One second before that midnight, so still the 20th.
  expect(getTehranTodayKey(new Date('2025-03-20T20:29:59Z'))).toBe('2025-03-20')
})

it.each([
  ['first day, 31 days', '2025-03-21T08:00:00Z', '2025-03-20T20:30:00.000Z', '2025-04-20T20:30:00.000Z'],
  ['last day, 31 days', '2025-04-20T08:00:00Z', '2025-03-20T20:30:00.000Z', '2025-04-20T20:30:00.000Z'],
  ['leap Esfand, 30 days', '2025-03-20T08:00:00Z', '2025-02-18T20:30:00.000Z', '2025-03-20T20:30:00.000Z'],
  ['common Esfand, 29 days', '2026-03-01T08:00:00Z', '2026-02-19T20:30:00.000Z', '2026-03-20T20:30:00.000Z'],
])('spans the Persian month: %s', (_, moment, from, to) => {
  // The search for the next month's first day begins 29 days on: a common Esfand needs no further
  // step, a month of 31 days needs two.
  expect(getCurrentPersianMonthRange(new Date(moment))).toEqual({ from, to })
})

it('writes an instant in Tehran time and nothing for what is no date', () => {
  expect(formatTehranDateTime('2025-03-20T23:00:00Z')).toMatch(/۱۴۰۴.*۰۲:۳۰/)
  expect([undefined, null, '', 'soon'].map(formatTehranDateTime)).toEqual(['', '', '', ''])
})
