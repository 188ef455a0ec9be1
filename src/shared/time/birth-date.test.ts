/*
 * Takes a day of birth to the wire and back in zones on both sides of UTC.
 */
import { afterEach, expect, it } from 'vitest'
import { fromBirthDateIso, toBirthDateIso } from './birth-date'

const { TZ } = process.env
afterEach(() => {
  process.env.TZ = TZ
})

it.each(['America/Los_Angeles', 'UTC', 'Asia/Tehran', 'Pacific/Kiritimati'])('keeps the day of birth in %s', (zone) => {
  process.env.TZ = zone
  // Hours 0 and 23 are the risky ones: in Kiritimati local midnight is still 16 May in UTC, in Los
  // Angeles 23:00 is already 18 May.
  for (const hour of [0, 12, 23]) expect(toBirthDateIso(new Date(1990, 4, 17, hour))).toBe('1990-05-17T00:00:00.000Z')
  expect(fromBirthDateIso('1990-05-17T00:00:00.000Z')).toBe(new Date(1990, 4, 17).toISOString())
  expect(toBirthDateIso(fromBirthDateIso('1990-05-17T00:00:00.000Z'))).toBe('1990-05-17T00:00:00.000Z')
})

it('gives no text for what is no date', () => {
  expect([toBirthDateIso('soon'), fromBirthDateIso('')]).toEqual(['', ''])
})
