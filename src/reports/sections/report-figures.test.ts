/*
 * Pins how rates and changes are written in Persian digits, with their signs, rounding and missing
 * values.
 */
import { expect, test } from 'vitest'
import { formatPercentChange, formatReportPercent } from './report-figures'

test('a rate is rounded; 0 is a rate, and a missing one is not 0', () => {
  expect([12.5, 0, null, undefined].map(formatReportPercent)).toEqual(['۱۳٪', '۰٪', '—', '—'])
})

// The formatter adds the plus; the minus comes with the number.
test('a change keeps its sign and all its digits', () => {
  expect([12.345, 0, -0.7].map(formatPercentChange)).toEqual(['+۱۲٫۳۴۵٪', '۰٪', '-۰٫۷٪'])
})
