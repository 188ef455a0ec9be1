/*
 * Answers what the salon's calendar needs to know about days and weeks: which are closed, what a
 * day holds, which days of a week to show and what span to ask the server for. Weeks start on
 * Saturday and months are Jalali, by way of `jalaliDate`, while single days are plain local
 * midnights that can be compared by their time. Functions that aren't handed a "today" read the
 * clock at each call, so their answers change at midnight.
 */
import { AppointmentStatus, Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { formatPersianDate, jalaliDate } from '@/shared/time/jalali-date'
import { isoToMinutes } from '@/shared/time/time-of-day'
import { getDayWindow, startOfDay, startOfNextDay, startOfToday, type TimeWindow } from '@/shared/time/time-windows'

// Working hours

/** By `Date.getDay()`. */
const WEEKDAYS = [
  Weekday.Sunday,
  Weekday.Monday,
  Weekday.Tuesday,
  Weekday.Wednesday,
  Weekday.Thursday,
  Weekday.Friday,
  Weekday.Saturday,
]

/**
 * Minutes since midnight, 540 and 1080, that stand in for a missing or unreadable time.
 */
const USUAL_OPENING_MIN = 9 * 60
const USUAL_CLOSING_MIN = 18 * 60

/**
 * A missing `isOpen` doesn't close the day, but a closing time at or before the opening one does:
 * 10:00 to 10:00 gives 600 <= 600.
 */
const isRowClosed = ({ isOpen, openTime, closeTime }: WorkingHoursRow): boolean =>
  isOpen === false || (isoToMinutes(closeTime) ?? USUAL_CLOSING_MIN) <= (isoToMinutes(openTime) ?? USUAL_OPENING_MIN)

/** A weekday that the hours don't name is open. */
export function isDayClosed(day: Date, hours: readonly WorkingHoursRow[]): boolean {
  const weekday = WEEKDAYS[day.getDay()]
  // Of several rows for one weekday the last one counts.
  const row = hours.findLast(({ dayOfWeek }) => dayOfWeek === weekday)
  return row !== undefined && isRowClosed(row)
}

// Days and weeks

export type DayStatusKind = 'holiday' | 'has_pending' | 'has_appointments' | 'today_empty' | 'past_empty' | 'empty'

export type EmptyDayKind = Exclude<DayStatusKind, 'has_pending' | 'has_appointments'>

/**
 * Narrows the type as well, so both lines must change together if a kind for days with visits is
 * added.
 */
export const isEmptyDayKind = (kind: DayStatusKind): kind is EmptyDayKind =>
  kind !== 'has_pending' && kind !== 'has_appointments'

export const countPendingApproval = (appointments: readonly Appointment[]): number =>
  appointments.filter(({ status }) => status === AppointmentStatus.PendingApproval).length

export function getDayStatusKind(
  day: Date,
  appointments: readonly Appointment[],
  { isClosed }: { isClosed: boolean },
): DayStatusKind {
  // Visits come before the closed flag, so a visit booked on a closed day isn't hidden behind a
  // holiday. One pending visit is enough to mark the whole day.
  if (appointments.length > 0) return countPendingApproval(appointments) > 0 ? 'has_pending' : 'has_appointments'
  if (isClosed) return 'holiday'
  // Milliseconds between two midnights, of which only the sign matters.
  const daysAhead = startOfDay(day).getTime() - startOfToday().getTime()
  if (daysAhead === 0) return 'today_empty'
  return daysAhead < 0 ? 'past_empty' : 'empty'
}

/** Saturday's midnight. */
export const getCurrentWeekStart = (): Date => jalaliDate().startOf('week').toDate()

export const isCurrentWeek = (weekStart: Date): boolean => getWeekDays(weekStart).some(isToday)

export const isBeforeCurrentWeek = (date: Date): boolean => startOfDay(date) < getCurrentWeekStart()

export const isAfterCurrentWeek = (date: Date): boolean => startOfDay(date) > getCurrentWeekStart()

/**
 * Both sides are brought to midnight first, so the result is a day's start even when the arguments
 * carry a time.
 */
export function clampWeekStart(weekStart: Date, minimum: Date = getCurrentWeekStart()): Date {
  return new Date(Math.max(startOfDay(weekStart).getTime(), startOfDay(minimum).getTime()))
}

export const isToday = (day: Date): boolean => startOfDay(day).getTime() === startOfToday().getTime()

/**
 * Counts in calendar days, not in 24-hour steps, so the result stays at local midnight where
 * clocks change. Day numbers past the month's end roll over, and the time of day is dropped.
 */
export const addDays = (day: Date, count: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count)

const getWeekDays = (weekStart: Date): Date[] => [0, 1, 2, 3, 4, 5, 6].map((count) => addDays(weekStart, count))

/** Of the current week only what is left of it. */
export function getVisibleWeekDays(weekStart: Date, today: Date = new Date()): Date[] {
  const days = getWeekDays(weekStart)
  // On Tuesday the 10th, in the week from the 7th, this is 3, which leaves four days. In any other
  // week it is -1, which the next step turns into 0, so the week is shown whole.
  const todayIndex = days.findIndex((day) => day.getTime() === startOfDay(today).getTime())
  return days.slice(Math.max(0, todayIndex))
}

/**
 * The sixth day after the start is the week's last; the window itself runs to the end of it.
 */
export const getWeekQueryWindow = (weekStart: Date): TimeWindow => getDayWindow(weekStart, addDays(weekStart, 6))

export const startOfTodayIso = (): string => startOfToday().toISOString()

export const historyWindowStartIso = (months = 12): string =>
  jalaliDate().subtract(months, 'month').startOf('day').toISOString()

/**
 * Goes on to the next midnight, so that the last day counts in full.
 */
export const upcomingWindowEndIso = (months = 3): string =>
  startOfNextDay(jalaliDate().add(months, 'month').toDate()).toISOString()

// Keys and labels

export const formatDayLabel = (day: Date): string => formatPersianDate(day, 'dddd، D MMMM')

export const formatDayShortLabel = (day: Date, isDayToday: boolean): string =>
  isDayToday ? 'امروز' : formatPersianDate(day, 'dddd D MMMM')
