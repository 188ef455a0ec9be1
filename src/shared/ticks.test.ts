/*
 * Derives ticks from one pair of sets and lays them over others.
 */
import { expect, test } from 'vitest'
import { findTicks, layTicksOver } from './ticks'

test('ticks change only their own entries, also in a set that has changed meanwhile', () => {
  const ticks = findTicks(['cut', 'colour'], ['colour', 'nails'])
  expect(ticks).toEqual({ cut: false, nails: true })
  expect(layTicksOver(['cut', 'lashes', 'colour'], ticks)).toEqual(['lashes', 'colour', 'nails'])
  // `nails` is already there, so it isn't added twice.
  expect(layTicksOver(['lashes', 'nails'], ticks)).toEqual(['lashes', 'nails'])
})
