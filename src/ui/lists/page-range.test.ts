/*
 * Checks the item numbers for a short last page, a page below 1, no items and a zero page size.
 */
import { expect, test } from 'vitest'
import { getPageRange } from './page-range'

test.each([
  [3, 10, 25, { from: 21, to: 25 }],
  [1, 10, 25, { from: 1, to: 10 }],
  [0, 10, 25, { from: 1, to: 10 }],
  [1, 10, 0, { from: 0, to: 0 }],
  [1, 0, 5, { from: 0, to: 0 }],
])('page %i of %i each, %i items', (page, perPage, total, range) => {
  expect(getPageRange(page, perPage, total)).toEqual(range)
})
