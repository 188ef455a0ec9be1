/*
 * Runs the selecting and grouping of visits over one mixed set, with the clock fixed at Tuesday
 * noon, 10 March 2026, in Tehran. Visits are named by their place in time or their state, and
 * `ids` joins those names, so one string checks both the choice and the order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sampleVisit, visitAt } from './sample-visit'
import {
  filterAppointmentsBySearch,
  filterDayAppointments,
  filterHistoryAppointments,
  filterUnresolvedAppointments,
  filterUpcomingAppointments,
  filterUpcomingPendingApprovals,
  filterWeekAppointments,
  groupAppointmentsByDay,
  groupHistoryByMonthAndDay,
} from './select-visits'

const { TZ } = process.env
const day = (dayOfMonth: number, hours = 0, minutes = 0) => new Date(2026, 2, dayOfMonth, hours, minutes)
const ids = (visits: { id: string }[]) => visits.map(({ id }) => id).join(' ')

beforeEach(() => {
  // Must precede the clock, since `day` reads local time.
  process.env.TZ = 'Asia/Tehran'
  vi.useFakeTimers({ now: day(10, 12, 0) }) // Tuesday, 19 Esfand 1404
})
afterEach(() => {
  vi.useRealTimers()
  process.env.TZ = TZ
})

test('each list takes its own visits, in its own order', () => {
  // Deliberately out of order, with edge cases: a visit that runs past midnight, one a minute
  // before today, one exactly at next Saturday's midnight and one with an unreadable date.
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
  expect(ids(filterDayAppointments(visits))).toBe('started tonight')
  // Starts at today although the week began on the 7th. The cancelled visit stays in the week's
  // list.
  expect(ids(filterWeekAppointments(visits, day(7)))).toBe('started tonight called off tomorrow')
  expect(ids(filterWeekAppointments(visits, day(14)))).toBe('next week')
  // Latest first, and without the completed visit, which turns up in the history instead.
  expect(ids(filterUnresolvedAppointments(visits))).toBe('yesterday last month')
  expect(ids(filterHistoryAppointments(visits))).toBe('done')
  // The visit of 11:30 has already begun at noon, so tonight's comes first.
  expect(filterUpcomingAppointments(visits)[0]?.id).toBe('tonight')
  // Still ahead 59 seconds after its start, because the current time is cut down to the minute.
  expect(filterUpcomingAppointments(visits, new Date(day(11, 9).getTime() + 59_000))[0]?.id).toBe('tomorrow')
  // The 12th has no visits but keeps its empty list.
  const days = groupAppointmentsByDay(visits, [day(10), day(11), day(12)])
  expect([...days].map(([key, list]) => `${key}: ${ids(list)}`)).toEqual([
    '2026-03-10: started tonight',
    '2026-03-11: called off tomorrow',
    '2026-03-12: ',
  ])
})

test('waiting bookings of past days are left out', () => {
  // The last one, at 01:00 today, is earlier than now but still counts, as the limit is midnight.
  const approvals = [day(12), day(9, 23), day(10, 1)].map((date) => ({ scheduledDate: date.toISOString() }))
  expect(filterUpcomingPendingApprovals(approvals)).toEqual([approvals[2], approvals[0]])
})

test('a search finds a part of the name or of the number', () => {
  const found = (query: string) =>
    filterAppointmentsBySearch([sampleVisit(), sampleVisit({ customer: null })], query).length
  // Persian digits find a number kept in Latin ones, spaces around the query don't matter, and a
  // blank query finds everything, even the visit without a customer.
  expect(['محمدی', ' 4567 ', '۰۹۱۲', 'رضا', ' '].map(found)).toEqual([1, 1, 1, 0, 2])
})

test('the history runs from the latest month and day back', () => {
  const history = [
    visitAt('a', day(1, 9)),
    visitAt('b', day(10, 9)),
    visitAt('c', day(10, 11)),
    visitAt('d', new Date(2026, 0, 5)),
  ]
  const months = groupHistoryByMonthAndDay(history)
  expect(
    months.map(({ monthLabel, dayGroups }) => [monthLabel, ...dayGroups.map((group) => ids(group.items))]),
  ).toEqual([
    ['اسفند ۱۴۰۴', 'c b', 'a'],
    ['دی ۱۴۰۴', 'd'],
  ])
  expect(months[0]?.dayGroups[0]?.dayLabel).toBe('سه‌شنبه، ۱۹ اسفند')
})
