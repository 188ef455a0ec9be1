/*
 * Checks the wrapping with a fake measure: blank text, trimming, breaks inside a word, emoji kept
 * whole, and a width too small for one character.
 */
import { expect, test } from 'vitest'
import { wrapTextByWidth } from './share-card-drawing'

/**
 * Spreading counts code points, so an emoji is 10 wide like a letter.
 */
const tenEach = { measureText: (text: string) => ({ width: [...text].length * 10 }) }

test.each([
  ['  ', 30, []],
  [' رز ', 30, ['رز']],
  ['آرایشگاه', 30, ['آرا', 'یشگ', 'اه']],
  ['🌹🌹🌹', 20, ['🌹🌹', '🌹']],
  ['رز', 5, ['ر', 'ز']],
])('"%s" in %i pixels is %j', (text, width, lines) => {
  expect(wrapTextByWidth(tenEach, text, width)).toEqual(lines)
})
