/*
 * Pins down how typed or pasted amounts shrink to whole-number digits and show again.
 */
import { expect, test } from 'vitest'
import { formatAmountText, readAmountDigits } from './amount-text'

test.each([
  ['۱۲۳۴', '1234'],
  ['١٢٣٤', '1234'],
  ['۱٬۲۵۰٬۰۰۰ تومان', '1250000'],
  ['1,250.50', '1250'],
  ['۱٬۲۵۰٫۵', '1250'],
  ['1,250.50 ', '1250'],
  ['۱٬۲۵۰٫۵۰ تومان', '1250'],
  ['1.250.000', '1250000'],
  ['-12 000', '12000'],
  ['abc', ''],
  ['', ''],
])('the digits of %j are %j', (text, digits) => {
  expect(readAmountDigits(text)).toBe(digits)
})

test('an amount shows grouped in Persian digits, however long', () => {
  expect(formatAmountText('0001234')).toBe('۱٬۲۳۴')
  // Twenty digits are more than a JavaScript number holds exactly, so this catches a conversion
  // that isn't done with BigInt.
  expect(formatAmountText('12345678901234567890')).toBe('۱۲٬۳۴۵٬۶۷۸٬۹۰۱٬۲۳۴٬۵۶۷٬۸۹۰')
  expect(formatAmountText('')).toBe('')
})
