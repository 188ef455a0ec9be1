/*
 * Checks findRuleProblems at and beyond the limits of the number rules, changing one field of the
 * defaults at a time; the exact comparison also proves that the unchanged fields raise no problem.
 */
import { expect, test } from 'vitest'
import { DEFAULT_BOOKING_RULES } from '@/session/salon/booking-settings'
import { findRuleProblems } from './booking-rules'

test.each([
  ['minAdvanceHours', 168, undefined],
  ['minAdvanceHours', 200, 'حداکثر ۱۶۸ ساعت (۷ روز)'],
  ['minAdvanceHours', -1, 'حداقل ۰ ساعت'],
  ['maxAdvanceDays', 0, 'حداقل ۱ روز'],
  ['maxAdvanceDays', 366, 'حداکثر ۳۶۵ روز'],
  ['maxAdvanceDays', 1.5, 'یک عدد صحیح وارد کنید.'],
  ['maxAdvanceDays', Number.NaN, 'یک عدد صحیح وارد کنید.'],
])('the problem with %s of %d', (name, value, message) => {
  expect(findRuleProblems({ ...DEFAULT_BOOKING_RULES, [name]: value })).toEqual(message ? { [name]: message } : {})
})
