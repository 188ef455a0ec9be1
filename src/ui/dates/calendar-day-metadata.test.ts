/*
 * Checks how the facts known of a day become one test for start times, and how listed and resolved
 * metadata merge. All cases share one local day, 9 March 2026, as months count from zero. Its hour
 * from 10:00 to 11:00 is blocked, and the starts lie around both edges of it.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { buildStartTimeTest, mergeDayMetadata, overlapsBlockedRange } from './calendar-day-metadata'

const day = new Date(2026, 2, 9)
const at = (hour: number, minute = 0) => new Date(2026, 2, 9, hour, minute)
const blocked = [{ since: at(10).toISOString(), until: at(11).toISOString() }]
const starts = [at(9, 30), at(9, 31), at(9, 59), at(10), at(10, 59), at(11)]

// One case freezes the clock; the others must not inherit it.
afterEach(() => void vi.useRealTimers())

it('keeps a visit out of blocked time, by its whole length when that is known', () => {
  const isFree = (minutes?: number) =>
    buildStartTimeTest({ day, blockedTimeRanges: blocked, proposedBookingDurationMinutes: minutes }, undefined, false)
  // A 30-minute visit from 9:30 ends just as the block begins and passes; from 9:31 it reaches
  // 10:01 and fails.
  expect(starts.map((start) => isFree(30)?.(start))).toEqual([true, false, false, false, false, true])
  // Without a length only the start counts: 9:59 passes, 10:00 is blocked, and 11:00 is free
  // again.
  expect(starts.map((start) => isFree()?.(start))).toEqual([true, true, true, false, false, true])
})

it('lets a range without a readable end block nothing', () => {
  for (const range of [
    { since: 'soon', until: at(11).toISOString() },
    { since: at(8).toISOString(), until: '' },
  ]) {
    expect(overlapsBlockedRange(at(10), 30, [range])).toBe(false)
  }
  expect(overlapsBlockedRange(at(10), 0, blocked)).toBe(false)
  expect(overlapsBlockedRange(new Date(''), 30, blocked)).toBe(false)
})

it('asks every test there is, and is no test at all without one', () => {
  vi.useFakeTimers({ now: at(12) })
  expect(buildStartTimeTest(undefined, undefined, false)).toBeUndefined()
  const isAllowed = buildStartTimeTest(
    { day, validateStartTime: (start) => start.getHours() < 18 },
    (start) => start.getMinutes() % 30 === 0,
    true,
  )
  // With the clock at 12:00, 11:30 is past, 12:00 itself still passes, 12:10 misses the half hour,
  // and 18:00 fails the day's own test.
  expect([at(11, 30), at(12), at(12, 10), at(17, 30), at(18)].map((start) => isAllowed?.(start))).toEqual([
    false,
    true,
    false,
    true,
    false,
  ])
})

it('joins what is known of a day with what turns up when it is shown', () => {
  const item = { day, summary: 'تعطیل رسمی' }
  expect(mergeDayMetadata(day, undefined, undefined)).toBeUndefined()
  expect(mergeDayMetadata(day, undefined, { isDisabled: true })).toEqual({ day, isDisabled: true })
  // The listed summary wins unless the resolved part disables the day.
  expect(mergeDayMetadata(day, item, { summary: '۳ نوبت' })).toMatchObject({ summary: 'تعطیل رسمی' })
  expect(mergeDayMetadata(day, item, { summary: 'بسته', isDisabled: true })).toMatchObject({
    summary: 'بسته',
    isDisabled: true,
  })
  // Either side can disable a day; a resolved false does not reopen it.
  expect(mergeDayMetadata(day, { ...item, isDisabled: true }, { isDisabled: false })?.isDisabled).toBe(true)
})
