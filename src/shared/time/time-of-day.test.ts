/*
 * Covers reading and writing times of day, and their wire form as an instant in Tehran time.
 */
import { expect, it, vi } from 'vitest'
import { formatMinutesAsTime, isoToMinutes, isoToTimeOfDay, parseTimeOfDay, timeOfDayToIso } from './time-of-day'

it('reads times of day and refuses the rest', () => {
  expect([' 07:05 ', '23:59', '7:05', '24:00', '12:60', ''].map(parseTimeOfDay)).toEqual([
    425,
    1439,
    null,
    null,
    null,
    null,
  ])
})

it('wraps minutes around midnight', () => {
  // The remainder of -30 is still -30 in JavaScript; adding 1440 gives 1410, which is 23:30.
  expect([0, -1, -30, 1440, 1500].map(formatMinutesAsTime)).toEqual(['00:00', '23:59', '23:30', '00:00', '01:00'])
})

it('carries a time of day to the wire and back, and leaves other texts alone', () => {
  // The salon's, also on a phone in Istanbul.
  vi.stubEnv('TZ', 'Europe/Istanbul')
  // 09:30 is minute 570; less Tehran's 210 it is minute 360, 06:00 in UTC, whatever the device's
  // zone.
  expect(timeOfDayToIso('09:30')).toBe('1970-01-01T06:00:00.000Z')
  expect(isoToTimeOfDay('1970-01-01T06:00:00.000Z')).toBe('09:30')
  vi.unstubAllEnvs()
  expect([timeOfDayToIso('25:00'), isoToTimeOfDay('closed')]).toEqual(['25:00', 'closed'])
  expect(['', undefined, 'closed'].map(isoToMinutes)).toEqual([null, null, null])
})
