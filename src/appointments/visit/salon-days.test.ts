/*
 * Checks the salon's calendar rules against a fixed clock: Tuesday noon, 10 March 2026, in Tehran.
 * The hooks set the zone and the fake time before each test and put both back afterwards. Expected
 * dates are built by `day`, so in most tests a date is just its number in March.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { timeOfDayToIso } from '@/shared/time/time-of-day'
import {
  clampWeekStart,
  formatDayShortLabel,
  getCurrentWeekStart,
  getDayStatusKind,
  getVisibleWeekDays,
  getWeekQueryWindow,
  historyWindowStartIso,
  isCurrentWeek,
  isDayClosed,
  upcomingWindowEndIso,
} from './salon-days'
import { sampleVisit } from './sample-visit'
import { formatAppointmentTimeRange } from './time-range'

/**
 * Kept from before the first hook runs, to be put back after each test.
 */
const { TZ } = process.env
/**
 * Month 2 is March, as `Date` counts from zero. Day 0 rolls back to 28 February, the Saturday
 * before the current week.
 */
const day = (dayOfMonth: number, hours = 0, minutes = 0) => new Date(2026, 2, dayOfMonth, hours, minutes)

beforeEach(() => {
  // The zone has to come before the clock, because `day(10, 12, 0)` on the next step is read in
  // local time.
  process.env.TZ = 'Asia/Tehran'
  vi.useFakeTimers({ now: day(10, 12, 0) }) // Tuesday, 19 Esfand 1404
})
afterEach(() => {
  vi.useRealTimers()
  process.env.TZ = TZ
})

test('a week runs from Saturday to Friday, and of the current one only the rest is shown', () => {
  const weekStart = getCurrentWeekStart()
  expect(weekStart).toEqual(day(7))
  expect(getVisibleWeekDays(weekStart)).toEqual([10, 11, 12, 13].map((date) => day(date)))
  expect(getVisibleWeekDays(day(14))).toHaveLength(7)
  // On Friday evening the week still has one day left: Friday itself.
  expect(getVisibleWeekDays(weekStart, day(13, 20))).toEqual([day(13)])
  // The query covers the whole week, also the days that are no longer shown, and ends at the next
  // Saturday's midnight.
  expect(getWeekQueryWindow(weekStart)).toEqual({ from: day(7).toISOString(), to: day(14).toISOString() })
  expect([day(7), day(14), day(0)].map(isCurrentWeek)).toEqual([true, false, false])
  // A past week is raised to the current one, while a later week stays as it is.
  expect([clampWeekStart(day(0)), clampWeekStart(day(14))]).toEqual([day(7), day(14)])
})

test('longer windows count Jalali months', () => {
  expect(historyWindowStartIso(3)).toBe(new Date(2025, 11, 10).toISOString()) // 19 Azar
  expect(upcomingWindowEndIso()).toBe(new Date(2026, 5, 10).toISOString()) // the end of 19 Khordad
})

test('a day is closed only when the hours say so', () => {
  const row = { isOpen: true, openTime: timeOfDayToIso('10:00'), closeTime: timeOfDayToIso('18:00') }
  const hours: WorkingHoursRow[] = [
    { dayOfWeek: 'tuesday', isOpen: false },
    // The later row of a weekday holds.
    { ...row, dayOfWeek: 'tuesday' },
    { ...row, dayOfWeek: 'thursday', closeTime: timeOfDayToIso('10:00') },
    { dayOfWeek: 'friday', isOpen: false },
  ]
  // Tuesday is open by its later row, Wednesday has no row, Thursday closes at the minute it
  // opens, and Friday is marked closed.
  expect([10, 11, 12, 13].map((date) => isDayClosed(day(date), hours))).toEqual([false, false, true, true])
  expect(isDayClosed(day(13), [])).toBe(false)
})

test('a day tells what it holds, and a closed day with visits is no holiday', () => {
  const pending = sampleVisit({ status: 'pending_approval' })
  const closed = { isClosed: true }
  const open = { isClosed: false }
  expect(getDayStatusKind(day(13), [], closed)).toBe('holiday')
  expect(getDayStatusKind(day(13), [sampleVisit()], closed)).toBe('has_appointments')
  expect(getDayStatusKind(day(13), [sampleVisit(), pending], closed)).toBe('has_pending')
  // Monday, Tuesday and Wednesday around the fixed Tuesday.
  expect([9, 10, 11].map((date) => getDayStatusKind(day(date), [], open))).toEqual([
    'past_empty',
    'today_empty',
    'empty',
  ])
})

test('labels speak of times and days in Persian', () => {
  expect(formatAppointmentTimeRange(sampleVisit())).toBe('۱۰:۰۰ تا ۱۱:۰۰')
  // No services means no length, so start and end coincide and only the start is written.
  expect(formatAppointmentTimeRange(sampleVisit({ services: [] }))).toBe('۱۰:۰۰')
  // An unreadable date gives an empty label instead of an error.
  expect(formatAppointmentTimeRange(sampleVisit({ scheduledDate: 'soon' }))).toBe('')
  expect([formatDayShortLabel(day(10), true), formatDayShortLabel(day(10), false)]).toEqual([
    'امروز',
    'سه‌شنبه ۱۹ اسفند',
  ])
})
