/*
 * Pins how typed phone numbers become bare digits, which of them count as complete mobile numbers,
 * and where surplus digits are cut.
 */
import { expect, test } from 'vitest'
import { isValidMobileNumber, readPhone, sanitizePhoneNumber } from './phone'

test.each([
  ['09121234567', '09121234567'],
  ['۰۹۱۲ ۱۲۳ ۴۵۶۷', '09121234567'],
  ['٠٩١٢-١٢٣-٤٥٦٧', '09121234567'],
  ['+98 912 123 4567', '09121234567'],
  ['0098 (0)912 1234567', '09121234567'],
  ['9121234567', '09121234567'],
  ['9891212345', '9891212345'],
  ['021-88776655', '02188776655'],
  ['بدون شماره', ''],
])('cleans the phone number %s', (typed, cleaned) => {
  expect(sanitizePhoneNumber(typed)).toBe(cleaned)
})

test('takes only complete mobile numbers for valid', () => {
  expect(['+989121234567', '۹۱۲۱۲۳۴۵۶۷'].every(isValidMobileNumber)).toBe(true)
  expect(['', '0912123456', '091212345678', '02188776655'].some(isValidMobileNumber)).toBe(false)
})

test('cuts what is typed after a whole number, and nothing of a foreign one', () => {
  const numbers = ['0912 123 4567 8', '+49 1512 345 6789', '0049 1512 345 6789']
  // The first number has twelve digits and loses the last. The foreign ones have 13 and 15, below
  // the 17 after which a cut begins.
  expect(numbers.map(readPhone)).toEqual(['09121234567', '4915123456789', '004915123456789'])
})
