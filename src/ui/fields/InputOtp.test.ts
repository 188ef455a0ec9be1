/*
 * Checks how a code is reduced to Latin digits and which patterns are widened for other keyboards.
 */
import { expect, test } from 'vitest'
import { DIGITS_ONLY_PATTERN, normalizeOtpPattern, normalizeOtpValue } from './InputOtp'

test('a code keeps its digits alone, in Latin form', () => {
  expect(normalizeOtpValue('۱۲۳ ۴۵۶')).toBe('123456')
  // Arabic-Indic and Latin digits mix here; the word, colon, space and dash drop out.
  expect(normalizeOtpValue('کد: ٩٨-76')).toBe('9876')
})

test('the digits-only rule lets the digits of a Persian keyboard through', () => {
  const typed = new RegExp(normalizeOtpPattern(DIGITS_ONLY_PATTERN) ?? '')
  expect(typed.test('۱۲')).toBe(true)
  expect(typed.test('12a')).toBe(false)
  expect(normalizeOtpPattern('^[a-z]+$')).toBe('^[a-z]+$')
  expect(normalizeOtpPattern(undefined)).toBeUndefined()
})
