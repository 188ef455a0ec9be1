/*
 * Pins the text of `formatPrice`, in full and compact.
 */
import { expect, test } from 'vitest'
import { formatPrice } from './money'

test('amounts travel in rials and are read in toman', () => {
  expect(formatPrice(2_500_000)).toBe('۲۵۰٬۰۰۰ تومان')
  expect(formatPrice(0)).toBe('۰ تومان')
  // These rials make 1,234,567 toman, shortened to 1.2 million.
  expect(formatPrice(12_345_670, { compact: true })).toBe('۱٫۲\u00a0میلیون تومان')
})
