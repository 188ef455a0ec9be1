/*
 * Checks that Persian digits are read, that a zero suffix filters but a zero amount doesn't, and
 * that unreadable texts drop out.
 */
import { expect, test } from 'vitest'
import { readReviewFilters } from './reviews.query'

test.each([
  ['amount=120&suffix=۱۰۱', { requestedAmountRials: 1200, suffixToman: 101 }],
  ['suffix=0', { suffixToman: 0 }],
  ['amount=-5&suffix=1e3', {}],
  ['amount=0&suffix=', {}],
])('"%s" filters by %o', (address, filters) => {
  expect(readReviewFilters(new URLSearchParams(address))).toEqual(filters)
})
