/*
 * Runs the list, week, hours and label functions at one fixed moment, noon on Tuesday 10 March
 * 2026 in Tehran. Time zone and clock are set before each test and put back after it, as the
 * functions read today from the clock and count in local midnights. Expected dates are built with
 * `day`, so they follow the same zone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { timeOfDayToIso } from '@/shared/time/time-of-day'
import {
  buildWorkingHoursMap,
  clampWeekStart,
  filterAppointmentsBySearch,
  filterDayAppointments,
  filterHistoryAppointments,
  filterUnresolvedAppointments,
  filterUpcomingPendingApprovals,
  filterWeekAppointments,
  findNextUpcomingAppointment,
  formatAppointmentTimeRange,
  formatDayShortLabel,
  getCurrentWeekStart,
  getDayKey,
  getDayStatusKind,
  getVisibleWeekDays,
  getWeekQueryWindow,
  groupAppointmentsByDay,
  groupHistoryByMonthAndDay,
  historyWindowStartIso,
  isCurrentWeek,
  isDayClosed,
  upcomingWindowEndIso,
} from './appointment-lists'
import { sampleVisit, visitAt } from './sample-visit'

const { TZ } = process.env
/**
 * Month 2 is March, so `day(0)` is the last of February: a Saturday, one week before `day(7)`.
 */
const day = (dayOfMonth: number, hours = 0, minutes = 0) => new Date(2026, 2, dayOfMonth, hours, minutes)
const ids = (visits: { id: string }[]) => visits.map(({ id }) => id).join(' ')

beforeEach(() => {
  // The zone comes first, because `day` on the next line builds a local time.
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
  // Friday evening: the hour doesn't matter, and the last day of the week is left.
  expect(getVisibleWeekDays(weekStart, day(13, 20))).toEqual([day(13)])
  // The end is the midnight after Friday, which itself no longer belongs to the week.
  expect(getWeekQueryWindow(weekStart)).toEqual({ from: day(7).toISOString(), to: day(14).toISOString() })
  expect([day(7), day(14), day(0)].map(isCurrentWeek)).toEqual([true, false, false])
  // A past week is moved up to the current one; a later week stays.
  expect([clampWeekStart(day(0)), clampWeekStart(day(14))]).toEqual([day(7), day(14)])
})

test('longer windows count Jalali months', () => {
  expect(historyWindowStartIso(3)).toBe(new Date(2025, 11, 10).toISOString()) // 19 Azar
  // Three Gregorian months would lead to 10 June and so end a day later.
  expect(upcomingWindowEndIso()).toBe(new Date(2026, 5, 10).toISOString()) // the end of 19 Khordad
})

test('a day is closed only when the hours say so', () => {
  const row = { isOpen: true, openTime: timeOfDayToIso('10:00'), closeTime: timeOfDayToIso('18:00') }
  // Tuesday's break ends before it starts and is dropped. Thursday closes at the minute it opens,
  // which makes it a closed day. Wednesday has no row and takes the default hours.
  const hours = buildWorkingHoursMap([
    { ...row, dayOfWeek: 'tuesday', breakStartTime: timeOfDayToIso('14:00'), breakEndTime: timeOfDayToIso('13:00') },
    { ...row, dayOfWeek: 'thursday', closeTime: timeOfDayToIso('10:00') },
    { dayOfWeek: 'friday', isOpen: false },
  ])
  expect(hours?.tuesday).toEqual({ isOpen: true, openMin: 600, closeMin: 1080, breakStartMin: null, breakEndMin: null })
  expect([10, 11, 12, 13].map((date) => isDayClosed(day(date), hours))).toEqual([false, false, true, true])
  // No rows at all means that hours were never set, so even Friday is not closed.
  expect(isDayClosed(day(13), buildWorkingHoursMap([]))).toBe(false)
})

test('a day tells what it holds, and a closed day with visits is no holiday', () => {
  const pending = sampleVisit({ status: 'pending_approval' })
  const closed = { isClosed: true }
  const open = { isClosed: false }
  expect(getDayStatusKind(day(13), [], closed)).toBe('holiday')
  expect(getDayStatusKind(day(13), [sampleVisit()], closed)).toBe('has_appointments')
  // One waiting booking outweighs the other visits of the day.
  expect(getDayStatusKind(day(13), [sampleVisit(), pending], closed)).toBe('has_pending')
  expect([9, 10, 11].map((date) => getDayStatusKind(day(date), [], open))).toEqual([
    'past_empty',
    'today_empty',
    'empty',
  ])
})

test('each list takes its own visits, in its own order', () => {
  const visits = [
    visitAt('tomorrow', day(11, 9)),
    visitAt('tonight', day(10, 23, 30)),
    visitAt('started', day(10, 11, 30)),
    visitAt('yesterday', day(9, 23, 59)),
    visitAt('last month', day(1, 9), { status: 'scheduled' }),
    visitAt('done', day(9, 9), { status: 'completed' }),
    visitAt('called off', day(11, 8), { status: 'cancelled' }),
    visitAt('next week', day(14, 0)),
    sampleVisit({ id: 'unreadable', scheduledDate: 'soon' }),
  ]
  // `started` began half an hour ago but is still a visit of today.
  expect(ids(filterDayAppointments(visits))).toBe('started tonight')
  // The week began on the 7th, yet `yesterday` is missing, since the list starts today. A
  // cancelled visit stays in the book.
  expect(ids(filterWeekAppointments(visits, day(7)))).toBe('started tonight called off tomorrow')
  // Midnight of the 14th belongs to the week that starts there, not to the one that ends there.
  expect(ids(filterWeekAppointments(visits, day(14)))).toBe('next week')
  // `done` has its outcome, so it is found in the history instead.
  expect(ids(filterUnresolvedAppointments(visits))).toBe('yesterday last month')
  expect(ids(filterHistoryAppointments(visits))).toBe('done')
  expect(findNextUpcomingAppointment(visits)?.id).toBe('tonight')
  // At 59 seconds past nine the visit of nine o'clock still counts as ahead, because only whole
  // minutes are compared.
  expect(findNextUpcomingAppointment(visits, new Date(day(11, 9).getTime() + 59_000))?.id).toBe('tomorrow')
  // The 12th gets an empty list, while visits of days not asked for and the one without a readable
  // date are left out.
  const days = groupAppointmentsByDay(visits, [day(10), day(11), day(12)])
  expect([...days].map(([key, list]) => `${key}: ${ids(list)}`)).toEqual([
    '2026-03-10: started tonight',
    '2026-03-11: called off tomorrow',
    '2026-03-12: ',
  ])
  expect(getDayKey(day(10, 5))).toBe('2026-03-10')
})

test('waiting bookings of past days are left out', () => {
  const approvals = [day(12), day(9, 23), day(10, 1)].map((date) => ({ scheduledDate: date.toISOString() }))
  // The booking for one o'clock last night has passed by noon but is of today, so it stays.
  expect(filterUpcomingPendingApprovals(approvals)).toEqual([approvals[2], approvals[0]])
})

test('a search finds a part of the name or of the number', () => {
  const found = (query: string) =>
    filterAppointmentsBySearch([sampleVisit(), sampleVisit({ customer: null })], query).length
  // Blanks around the query are ignored and Persian digits match. The visit without a customer
  // turns up only for the blank query, which finds both.
  expect(['محمدی', ' 4567 ', '۰۹۱۲', 'رضا', ' '].map(found)).toEqual([1, 1, 1, 0, 2])
})

test('the history runs from the latest month and day back', () => {
  const history = [
    visitAt('a', day(1, 9)),
    visitAt('b', day(10, 9)),
    visitAt('c', day(10, 11)),
    visitAt('d', new Date(2026, 0, 5)),
  ]
  // `c` starts two hours after `b` and so comes first within their day.
  const months = groupHistoryByMonthAndDay(history)
  expect(
    months.map(({ monthLabel, dayGroups }) => [monthLabel, ...dayGroups.map((group) => ids(group.items))]),
  ).toEqual([
    ['اسفند ۱۴۰۴', 'c b', 'a'],
    ['دی ۱۴۰۴', 'd'],
  ])
  expect(months[0]?.dayGroups[0]?.dayLabel).toBe('سه‌شنبه، ۱۹ اسفند')
})

test('labels speak of times and days in Persian', () => {
  expect(formatAppointmentTimeRange(sampleVisit())).toBe('۱۰:۰۰ تا ۱۱:۰۰')
  // Without services there is no length, so the start stands alone.
  expect(formatAppointmentTimeRange(sampleVisit({ services: [] }))).toBe('۱۰:۰۰')
  expect(formatAppointmentTimeRange(sampleVisit({ scheduledDate: 'soon' }))).toBe('')
  expect([formatDayShortLabel(day(10), true), formatDayShortLabel(day(10), false)]).toEqual([
    'امروز',
    'سه‌شنبه ۱۹ اسفند',
  ])
})
