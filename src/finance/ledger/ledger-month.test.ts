/*
 * Checks that the previous month comes back whole at the very turn of a month, where Esfand has 30
 * or 29 days and Farvardin 31.
 */
import { expect, test } from 'vitest'
import { getLedgerMonth } from './ledger-month'

test.each([
  ['a leap Esfand', '2025-03-20T20:30:00.000Z', '2025-02-18T20:30:00.000Z'],
  ['an Esfand of 29 days', '2026-03-20T20:30:00.000Z', '2026-02-19T20:30:00.000Z'],
  ['a month of 31 days', '2026-04-20T20:30:00.000Z', '2026-03-20T20:30:00.000Z'],
])('in the first instant after %s, last month is all of it', (_, to, from) => {
  expect(getLedgerMonth('previous', new Date(to))).toEqual({ from, to })
})
