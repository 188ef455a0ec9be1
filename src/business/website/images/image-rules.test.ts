/*
 * Pins the edge cases of the picture rules: which check wins when several fail, where the limits
 * lie, and what becomes of odd crops, sizes and names.
 */
import { expect, test } from 'vitest'
import { clampCropRect, fitImageSize, toJpegFileName, validateImageFile } from './image-rules'

// The empty GIF shows that the type is judged before the size. 5 × 1024 × 1024 is 5,242,880, so
// the limit itself still passes and one byte more does not.
test.each([
  ['image/gif', 0, 'unsupportedType'],
  ['image/heic', 100, 'unsupportedType'],
  ['image/png', 0, 'unreadable'],
  ['image/webp', 5_242_880, 'ok'],
  ['image/jpeg', 5_242_881, 'tooLarge'],
])('%s of %i bytes is %s', (type, size, verdict) => {
  expect(validateImageFile({ type, size })).toBe(verdict)
})

test('a crop stays inside its image and is never empty', () => {
  const clamped = (x: number, y: number, width: number, height: number) =>
    Object.values(clampCropRect({ x, y, width, height }, { naturalWidth: 100, naturalHeight: 50 }))
  // The start moves from -5 to 0 and the width is cut to 100; from y = 40 only 10 of the 50 rows
  // are left.
  expect(clamped(-5, 40, 200, 20)).toEqual([0, 40, 100, 10])
  expect(clamped(120, 0, 0, 0)).toEqual([99, 0, 1, 1])
})

test('a crop shrinks to the longest edge and by the step, and never grows', () => {
  // 1920 / 4800 is 0.4, and the step halves it to 0.2.
  expect(fitImageSize({ width: 4800, height: 2000 }, 1920, 0.5)).toEqual({ width: 960, height: 400 })
  expect(fitImageSize({ width: 300, height: 300 }, 1200, 1)).toEqual({ width: 300, height: 300 })
})

test.each([
  ['photo.final.PNG', 'photo.final.jpg'],
  ['.png', 'image.jpg'],
  [' ناخن ', 'ناخن.jpg'],
])('"%s" is sent as %s', (name, sent) => {
  expect(toJpegFileName(name)).toBe(sent)
})
