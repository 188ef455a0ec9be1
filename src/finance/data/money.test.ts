/*
 * Pins down how typed amounts are read, how rials and toman convert, and how card numbers are
 * grouped and masked. Input that can't be taken as it stands is expected to give null, not a
 * repaired number.
 */
import { expect, test } from 'vitest'
import { formatCardNumber, isCardNumber, maskCardNumber, maskMiddleDigits } from './card-number'
import { parseDepositToRials, parseDigitsInput, parseTomanToRials, toMoney } from './money'

test.each([
  ['۱۲٬۳۴۵', 12345],
  [' ١ 2_3,4،5\u00a0', 12345],
  ['000000000000001', 1],
  ['0', 0],
  ['', null],
  ['-500', null],
  ['1.5', null],
  ['۱٫۵', null],
  ['1e3', null],
  ['1234567890123456', null],
])('the typed "%s" is %s', (text, number) => {
  expect(parseDigitsInput(text)).toBe(number)
})

test('toman become rials only while they are an amount', () => {
  // 900719925474099 toman give 9007199254740990 rials, just below the largest safe integer,
  // 9007199254740991. One toman more passes it. Zero is null here because `parseTomanToRials` ends
  // in `|| null`.
  expect(['0', '1', '900719925474099', '900719925474100'].map(parseTomanToRials)).toEqual([
    null,
    10,
    9007199254740990,
    null,
  ])
  expect(['1000', '1500'].map(parseDepositToRials)).toEqual([10_000, null])
})

test('rials are never rounded to toman', () => {
  // 1255 rials leave 5 over, so there is no toman value. A minus is refused only in typed text.
  expect([1250, 1255, -50].map((rials) => toMoney(rials)?.toman)).toEqual([125, null, -5])
  expect([1.5, '10', null, 2 ** 53].map(toMoney)).toEqual([null, null, null, null])
})

test('cards and phones are grouped and masked', () => {
  const card = '6037-9900-0000-1234'
  expect([isCardNumber(card), isCardNumber(card.slice(1))]).toEqual([true, false])
  expect(formatCardNumber(card)).toBe('6037 9900 0000 1234')
  expect([card, ''].map(maskCardNumber)).toEqual(['•••• 1234', '••••'])
  expect([card, '123456', ''].map(maskMiddleDigits)).toEqual(['6037•••1234', '•••', null])
})
