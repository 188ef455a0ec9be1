/*
 * Pins how raw numbers and names become Persian display text, above all the line between a known
 * zero and an unknown value.
 */
import { expect, test } from 'vitest'
import { displayStaffName, getOverviewFigures, listPerformanceFacts } from './figures'

test('the figures of an overview; without one, none is known', () => {
  // 66.5 rounds up to 67. The counts left out of an overview that exists read as zero: no open
  // complaints, and 2 failed + 0 skipped = 2 errors.
  expect(getOverviewFigures({ averageCsat: 4, responseRate: 66.5, failedCount: 2 })).toEqual({
    averageCsat: '۴٫۰',
    responseRate: '۶۷٪',
    openComplaints: '۰',
    dispatchErrors: '۲',
  })
  expect(getOverviewFigures({ averageCsat: null, responseRate: Number.NaN })).toMatchObject({
    averageCsat: null,
    responseRate: null,
  })
  expect(Object.values(getOverviewFigures(undefined))).toEqual([null, null, null, null])
})

// The last name is an id in capitals, so the id pattern has to ignore case.
test.each([
  [' شیوا ', 'شیوا'],
  ['  ', '?'],
  [null, '?'],
  ['3F2504E0-4F89-41D3-9A0C-0305E82C3301', '?'],
])('a member named %j shows as %s', (name, shown) => {
  expect(displayStaffName(name, '?')).toBe(shown)
})

test("a member's line leaves out what nobody has rated", () => {
  const rated = { reviewCount: 8, averageRating: 4.26, unansweredCount: 1, negativeShare: 12.5 }
  expect(listPerformanceFacts(rated)).toEqual(['۸ نظر', 'میانگین ۴٫۳', '۱ بدون پاسخ', '۱۳٪ منفی'])
  // Without `reviewCount` the line still says zero reviews, but an unknown share drops its fact
  // altogether.
  const unrated = { averageRating: null, unansweredCount: 2, negativeShare: null }
  expect(listPerformanceFacts(unrated)).toEqual(['۰ نظر', 'بدون نظر', '۲ بدون پاسخ'])
})
