/*
 * Checks how windows are built from local days and presets, and how strictly windows and list
 * parameters from callers are read.
 */
import { expect, test } from 'vitest'
import {
  getDayWindow,
  normalizeAppointmentListParams,
  parseStrictIsoWindow,
  rangePresetToWindow,
  rangesOverlap,
} from './time-windows'

test('a day window runs from midnight to the midnight after its last day', () => {
  // The hours are dropped, and the day after 29 February of a leap year is 1 March.
  const window = getDayWindow(new Date(2024, 1, 28, 15), new Date(2024, 1, 29, 9))
  expect(window).toEqual({ from: new Date(2024, 1, 28).toISOString(), to: new Date(2024, 2, 1).toISOString() })
})

test('ranges that only touch do not overlap', () => {
  expect(rangesOverlap(10, 11, 11, 12)).toBe(false)
  expect(rangesOverlap(10, 12, 11, 13)).toBe(true)
})

test.each([
  ['3m', '2024-05-31T10:00:00.000Z', '2024-02-29T10:00:00.000Z'],
  ['3m', '2023-05-31T10:00:00.000Z', '2023-02-28T10:00:00.000Z'],
  ['3m', '2024-01-15T10:00:00.000Z', '2023-10-15T10:00:00.000Z'],
  ['7d', '2024-03-08T10:00:00.000Z', '2024-03-01T10:00:00.000Z'],
  ['6h', '2024-03-08T02:00:00.000Z', '2024-03-07T20:00:00.000Z'],
] as const)('%s before %s starts at %s', (preset, to, from) => {
  // For 31 May the day is set to 1 before going back three months, as 31 February would spill into
  // March; then it becomes the smaller of 31 and February's last day.
  expect(rangePresetToWindow(preset, new Date(to))).toEqual({ from, to })
})

test('a strict window takes only real instants in UTC, the earlier one first', () => {
  const start = '2024-03-01T00:00:00Z'
  expect(parseStrictIsoWindow(start, '2024-03-01T00:00:00.5Z')).toEqual({
    from: '2024-03-01T00:00:00.000Z',
    to: '2024-03-01T00:00:00.500Z',
  })
  // An equal or earlier end, a day that rolls over, an offset other than Z, a blank and a missing
  // end all give null.
  for (const end of [
    start,
    '2024-02-01T00:00:00Z',
    '2025-02-30T00:00:00Z',
    '2024-03-02T00:00:00+03:30',
    ' ',
    undefined,
  ]) {
    expect(parseStrictIsoWindow(start, end)).toBeNull()
  }
})

test('appointment list parameters drop what says nothing and refuse half a window', () => {
  expect(normalizeAppointmentListParams({ businessId: 'b', page: 0, limit: 250, customerId: ' c ' })).toEqual({
    businessId: 'b',
    limit: 100,
    customerId: 'c',
  })
  // One end alone still asks for a window, so it throws instead of quietly listing without bounds.
  expect(() => normalizeAppointmentListParams({ businessId: 'b', from: '2024-03-01T00:00:00Z' })).toThrow(
    'Invalid appointment time window',
  )
})
