/*
 * Checks which ends of a scrolling tab list are reported as hiding tabs, in both reading
 * directions.
 */
import { expect, test } from 'vitest'
import { getTabListEdges } from './tab-list-edges'

test.each([
  ['right to left, at its first tab', 0, 500, true, { start: false, end: true }],
  ['right to left, in the middle', -100, 500, true, { start: true, end: true }],
  ['right to left, at its last tab', -200, 500, true, { start: true, end: false }],
  ['left to right, at its last tab', 200, 500, false, { start: true, end: false }],
  ['one pixel too wide', 0, 301, true, { start: false, end: false }],
])('a list %s', (_, scrollLeft, scrollWidth, isRightToLeft, edges) => {
  // With 300 pixels in view, a width of 500 leaves 200 to scroll; 301 leaves 1, too little to
  // count.
  expect(getTabListEdges({ scrollLeft, scrollWidth, clientWidth: 300 }, isRightToLeft)).toEqual(edges)
})
