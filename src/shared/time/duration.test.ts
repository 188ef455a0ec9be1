/*
 * Pins the wording of durations and the order of the offered list.
 */
import { expect, test } from 'vitest'
import { formatDuration, getDurationOptions } from './duration'

test('durations are read in hours and minutes', () => {
  expect([0, 45, 60, 90].map((minutes) => formatDuration(minutes))).toEqual([
    '۰ دقیقه',
    '۴۵ دقیقه',
    '۱ ساعت',
    '۱ ساعت و ۳۰ دقیقه',
  ])
})

test('every offered duration is one that a service may have', () => {
  const options = getDurationOptions()
  expect([options[0], options.at(-1)]).toEqual([5, 240])
  // Equal to its own sorted copy without duplicates, the list must rise strictly.
  expect(options).toEqual([...new Set(options)].sort((a, b) => a - b))
})
