/*
 * Checks the conversion between stored booking rules, whose times are in milliseconds, and the
 * form's whole hours and days, in both directions, and which answers count as a booking record.
 */
import { expect, test } from 'vitest'
import { toBookingRulesPatch, toBookingSettingsView, unwrapBookingRecord } from './booking-settings'

const HOUR = 3_600_000

test('rules are shown in whole hours and days and kept within their limits on the way back', () => {
  const rules = { allowSelectStaff: true, allowSelectLocation: true, minAdvance: 1.5 * HOUR, maxAdvance: 720 * HOUR }
  // An hour and a half rounds up to 2 hours, and 720 hours make 30 days. The location choice comes
  // out false although it is stored as true.
  const view = toBookingSettingsView({ isActive: true, slug: ' rose ', rules })
  expect(view.rules).toEqual({
    allowSelectStaff: true,
    allowSelectLocation: false,
    minAdvanceHours: 2,
    maxAdvanceDays: 30,
  })
  expect(view.slug).toBe(' rose ')
  expect(view.bookingUrl).toMatch(/^https:\/\/rose\./)
  // 200 hours are cut to 168 and 0 days raised to 1. The forced false beats the form's true, since
  // only null or undefined falls back to the form.
  const form = { allowSelectStaff: true, allowSelectLocation: false }
  expect(
    toBookingRulesPatch({ ...form, minAdvanceHours: 200, maxAdvanceDays: 0 }, { forceAllowSelectStaff: false }),
  ).toEqual({ allowSelectStaff: false, allowSelectLocation: false, minAdvance: 168 * HOUR, maxAdvance: 24 * HOUR })
  expect(toBookingRulesPatch({ ...form, minAdvanceHours: -5, maxAdvanceDays: 30 }).minAdvance).toBe(0)
})

test('an answer is a booking record only when it tells whether the page is published', () => {
  const record = { isActive: false, slug: null }
  expect(unwrapBookingRecord({ data: record })).toBe(record)
  expect(unwrapBookingRecord(record)).toBe(record)
  for (const answer of [null, {}, { data: null }, { data: { isActive: 'true' } }]) {
    expect(unwrapBookingRecord(answer)).toBeNull()
  }
  expect(toBookingSettingsView({ isActive: true, slug: '  ' }).bookingUrl).toBeNull()
})
