/*
 * Checks the conversion between picked days or hours and stored instants in several time zones.
 * Each test sets the process's zone before it makes a date, and afterEach puts the former value
 * back. Whole days must keep their dates in each of the zones, while hours follow the local clock.
 */
import { afterEach, expect, test } from 'vitest'
import {
  buildBlockedTimeInstants,
  combineLocalDateAndTime,
  getBlockedTimeKind,
  instantToLocalDate,
} from './blocked-time-instants'

const { TZ } = process.env
afterEach(() => {
  process.env.TZ = TZ
})

test.each(['Asia/Tehran', 'America/New_York', 'Pacific/Auckland'])(
  'in %s whole days keep their dates on the way to the service and back',
  (zone) => {
    process.env.TZ = zone
    // Local midnights of 21 and 23 March. In Auckland the end instant already falls on 24 March by
    // the local clock, so it has to be read in UTC to give the 23rd back.
    const [startDate, effectiveEndDate] = [new Date(2025, 2, 21), new Date(2025, 2, 23)]
    const times = { startTime: '09:00', endTime: '18:00' }
    const { startsAt, endsAt } = buildBlockedTimeInstants({ type: 'full_day', startDate, effectiveEndDate, ...times })
    expect([startsAt, endsAt]).toEqual(['2025-03-21T00:00:00.000Z', '2025-03-23T23:59:59.999Z'])
    expect([instantToLocalDate(startsAt, true), instantToLocalDate(endsAt, true)]).toEqual([
      startDate,
      effectiveEndDate,
    ])
  },
)

test('hours are meant in the time of the salon', () => {
  process.env.TZ = 'Asia/Tehran'
  const day = new Date(2025, 2, 21)
  const times = { startTime: '09:00', endTime: '13:30' }
  // Tehran is 3:30 ahead of UTC: 09:00 becomes 05:30, and 13:30 becomes 10:00.
  expect(buildBlockedTimeInstants({ type: 'time_range', startDate: day, effectiveEndDate: day, ...times })).toEqual({
    startsAt: '2025-03-21T05:30:00.000Z',
    endsAt: '2025-03-21T10:00:00.000Z',
  })
  // A missing part of the time counts as zero.
  expect(combineLocalDateAndTime(day, '9')).toEqual(new Date(2025, 2, 21, 9))
  expect(combineLocalDateAndTime(day, '')).toEqual(day)
})

// The second span runs from 00:00 to 23:59 in Tehran and so is a whole day too. An unreadable
// instant falls back to hours, and a type other than recurring is kept whatever the span says.
test.each([
  ['recurring', '2025-03-21T00:00:00.000Z', '2025-03-21T23:59:59.999Z', 'full_day'],
  ['recurring', '2025-03-20T20:30:00.000Z', '2025-03-21T20:29:00.000Z', 'full_day'],
  ['recurring', '2025-03-21T05:30:00.000Z', '2025-03-21T09:30:00.000Z', 'time_range'],
  ['recurring', 'soon', '2025-03-21T23:59:59.999Z', 'time_range'],
  ['time_range', '2025-03-21T00:00:00.000Z', '2025-03-21T23:59:59.999Z', 'time_range'],
] as const)('a %s block from %s to %s reads as %s', (type, startsAt, endsAt, kind) => {
  process.env.TZ = 'Asia/Tehran'
  expect(getBlockedTimeKind({ type, startsAt, endsAt })).toBe(kind)
  // The second span starts on 20 March in UTC, yet must read as the 21st.
  if (kind === 'full_day') expect(instantToLocalDate(startsAt, true)).toEqual(new Date(2025, 2, 21))
})
