/*
 * Checks deep comparison case by case, then which fields count as changed against a base record.
 */
import { expect, test } from 'vitest'
import { isSameValue, pickChanges } from './same-value'

/**
 * Makes a new object on each call, so the equal pair is compared by time and not by reference.
 */
const day = () => new Date(2026, 4, 10)
const file = new File([], 'a.png')

test.each([
  [{ a: [1, { b: null }] }, { a: [1, { b: null }] }, true],
  [{ a: 1 }, { a: 1, b: undefined }, true],
  [[1, 2], [2, 1], false],
  [[], {}, false],
  [day(), day(), true],
  [day(), null, false],
  [new Date('none'), new Date('none'), true],
  [{ file }, { file }, true],
  [{ file }, { file: new File([], 'a.png') }, false],
])('case %#', (one, other, isSame) => {
  expect(isSameValue(one, other)).toBe(isSame)
})

test('a change is what differs from the record', () => {
  // `days` drops out because the two arrays hold equal items, though they are different objects.
  expect(
    pickChanges<{ name: string; days: number[]; note?: string }>(
      { name: 'a', days: [1], note: '' },
      { name: 'b', days: [1] },
    ),
  ).toEqual({ name: 'a', note: '' })
})
