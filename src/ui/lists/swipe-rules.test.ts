/*
 * Pins down where a released row settles, when a release runs the first action, and how far the
 * content can be dragged.
 */
import { describe, expect, test } from 'vitest'
import { getSwipeDragLimit, resolveSwipeSettle, shouldTriggerFullSwipe } from './swipe-rules'

/**
 * The widths differ so that a result shows which side was measured: positive offsets use 76,
 * negative ones 152.
 */
const sides = { leftWidth: 76, rightWidth: 152 }

describe('a released row', () => {
  test.each([
    ['a short slow drag closes', 20, 0, 0],
    ['from 22 px on the side that shows stays', 30, 0, 76],
    ['past the threshold it opens', 41, 0, 76],
    ['the other side opens to its own width', -41, 0, -152],
    ['a quick flick opens however short', 5, 600, 76],
    ['a short drag with some speed opens', 10, 300, 76],
    ['flicked back it closes', 60, -600, 0],
    ['flicked back it never jumps to its other side', 10, -600, 0],
    ['moving back slowly near the edge it closes', 10, -400, 0],
    ['dragged shut it stays shut, whatever the speed', 0, -2000, 0],
  ])('%s', (_, offset, velocity, target) => {
    // With a threshold of 40, a slow drag is shut below 22 (0.55 × 40) and open beyond 34.2 (0.45
    // × 76); 30 lies between and settles open.
    expect(resolveSwipeSettle({ ...sides, offset, velocity }, 40)).toBe(target)
  })

  test('closes over a side without actions', () => {
    expect(resolveSwipeSettle({ leftWidth: 0, rightWidth: 76, offset: 60, velocity: 900 }, 40)).toBe(0)
  })
})

describe('a full swipe', () => {
  test.each([
    ['an open row that is only touched', 76, 0, 366, false],
    ['just before a tenth beyond the actions', 83, 0, 366, false],
    ['a tenth beyond the actions', 84, 0, 366, true],
    ['a fast flick over two thirds of the actions', 50, 900, 366, true],
    ['the same distance without speed', 50, 500, 366, false],
    ['half of a row that has not been measured', -151, 0, 0, false],
    ['two open actions wider than half of a narrow row', -152, 0, 296, false],
  ])('%s', (_, offset, velocity, rowWidth, triggers) => {
    // Overshoot starts at 83.6 (1.1 × 76), between the cases 83 and 84. Unmeasured, the row counts
    // as four widths: half of 608 is 304, beyond 151.
    expect(shouldTriggerFullSwipe({ ...sides, offset, velocity }, rowWidth, 0.5)).toBe(triggers)
  })
})

test('the content can be dragged over most of the row, or over its actions alone without the full swipe', () => {
  expect(getSwipeDragLimit(76, 400, true)).toBe(380)
  // An unmeasured row allows three widths, 3 × 76.
  expect(getSwipeDragLimit(76, 0, true)).toBe(228)
  // 95 % of 100 would not uncover both actions, so their width wins.
  expect(getSwipeDragLimit(152, 100, true)).toBe(152)
  expect(getSwipeDragLimit(76, 400, false)).toBe(76)
  expect(getSwipeDragLimit(0, 400, true)).toBe(0)
})
