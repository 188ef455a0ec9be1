/*
 * Checks how the wheels list, correct and choose times, mostly against a day that is free from one
 * given minute onwards. The same day with nothing free covers the fallbacks.
 */
import { expect, it } from 'vitest'
import {
  atTime,
  chooseHour,
  chooseMinute,
  correctTime,
  findFirstValidTime,
  findRestingIndex,
  getTimeOptions,
} from './time-wheel'

const day = new Date(2026, 2, 9)
const after = (hour: number, minute: number) => (start: Date) => start >= atTime(day, { hour, minute })
const never = () => false

it('finds the first free time of a day, or midnight', () => {
  expect(findFirstValidTime(day, after(14, 37))).toEqual({ hour: 14, minute: 37 })
  expect(findFirstValidTime(day, never)).toEqual({ hour: 0, minute: 0 })
})

it('leaves out taken times when filtered, but never everything', () => {
  const filtered = getTimeOptions(day, after(22, 58), true)
  expect([filtered.hours, filtered.listMinutes(22), filtered.listMinutes(23).length]).toEqual([[22, 23], [58, 59], 60])
  // With nothing free the filter gives way and all 24 hours are listed.
  expect(getTimeOptions(day, never, true).hours).toHaveLength(24)
  expect(getTimeOptions(day, after(22, 58), false).hours).toHaveLength(24)
  // Without a day the test is not asked, so even one that refuses everything leaves each hour
  // valid.
  expect(getTimeOptions(null, never, true).isHourValid(3)).toBe(true)
})

it('corrects the hour first, then the minute, and rests where nothing is free', () => {
  const options = getTimeOptions(day, after(14, 37), false)
  // Only the hour moves in this step, though 14:10 is still taken; a second call brings the minute
  // to 37.
  expect(correctTime({ hour: 9, minute: 10 }, options)).toEqual({ hour: 14, minute: 10 })
  expect(correctTime({ hour: 14, minute: 10 }, options)).toEqual({ hour: 14, minute: 37 })
  expect(correctTime({ hour: 15, minute: 10 }, options)).toEqual({ hour: 15, minute: 10 })
  expect(correctTime({ hour: 9, minute: 10 }, getTimeOptions(day, never, false))).toEqual({ hour: 9, minute: 10 })
})

it('keeps the minute where the chosen hour allows it', () => {
  const options = getTimeOptions(day, after(14, 37), false)
  expect(chooseHour(16, 10, options)).toEqual({ hour: 16, minute: 10 })
  expect(chooseHour(14, 10, options)).toEqual({ hour: 14, minute: 37 })
  // Hour 3 is taken, so the choice lands on 14 and the minute starts over at 37, even though 14:50
  // would be free.
  expect(chooseHour(3, 50, options)).toEqual({ hour: 14, minute: 37 })
  expect([chooseMinute(14, 50, options), chooseMinute(14, 5, options)]).toEqual([50, 37])
})

it('comes to rest below a taken time, else above it', () => {
  const taken =
    (...indexes: number[]) =>
    (index: number) =>
      indexes.includes(index)
  expect(findRestingIndex(6, 2, taken(2, 3))).toBe(4)
  // Index 9 is first clamped to 5. Since 5 is taken and nothing follows it, the search turns back
  // past 4 to 3.
  expect(findRestingIndex(6, 9, taken(4, 5))).toBe(3)
  expect(findRestingIndex(2, 0, taken(0, 1))).toBeUndefined()
})
