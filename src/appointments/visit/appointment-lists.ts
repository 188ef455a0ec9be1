/*
 * Sorts visits into the lists that the salon's pages show, and works out the days, weeks, opening
 * hours and labels around them. Most lists go through `selectByStart`, which takes each visit's
 * start from `getStart`, filters by it and puts the result in order; a visit whose start can't be
 * read drops out there. Rows of working hours become a map by weekday, from which `isDayClosed`
 * answers. Days are compared by local midnight, and today is read from the clock at each call, so
 * a result is right only for the moment it was made.
 */
import { AppointmentStatus, Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment, PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { matchesSearchText } from '@/shared/search'
import { formatJalaliDate, formatPersianDate, jalaliDate, toGregorianDateKey } from '@/shared/time/jalali-date'
import { isoToMinutes } from '@/shared/time/time-of-day'
import { getDayWindow, startOfDay, startOfNextDay, startOfToday, type TimeWindow } from '@/shared/time/time-windows'
import { TERMINAL_APPOINTMENT_STATUSES } from './appointment-status-transitions'
import { getAppointmentVisitSegments } from './visit-segments'

/**
 * Decides where a past visit goes: with one of these it is unresolved, with a terminal status it
 * is history. A status in neither list would appear on neither.
 */
const OPEN_STATUSES: readonly string[] = [
  AppointmentStatus.PendingApproval,
  AppointmentStatus.AwaitingDeposit,
  AppointmentStatus.Confirmed,
  AppointmentStatus.Scheduled,
]

// Working hours

export interface WorkingHoursDay {
  /**
   * False as well when the times leave nothing between opening and closing.
   */
  isOpen: boolean
  /** Minutes of the day. */
  openMin: number
  closeMin: number
  /**
   * Start and end of the break are both set or both null.
   */
  breakStartMin: number | null
  breakEndMin: number | null
}

/**
 * A weekday that is missing here has the default hours; it is not closed.
 */
export type WorkingHoursMap = Partial<Record<Weekday, WorkingHoursDay>>

/** What holds for a weekday that the service doesn't name. */
const DEFAULT_DAY: WorkingHoursDay = {
  isOpen: true,
  openMin: 9 * 60,
  closeMin: 18 * 60,
  breakStartMin: null,
  breakEndMin: null,
}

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

function readWorkingHoursDay(row: WorkingHoursRow): WorkingHoursDay {
  // A time that can't be read falls back by itself: a row with only a closing time of 20:00 runs
  // from 540 to 1200.
  const openMin = isoToMinutes(row.openTime) ?? DEFAULT_DAY.openMin
  const closeMin = isoToMinutes(row.closeTime) ?? DEFAULT_DAY.closeMin
  const breakStartMin = isoToMinutes(row.breakStartTime)
  const breakEndMin = isoToMinutes(row.breakEndTime)
  // Compared with null, because a break may start at minute 0. One from 14:00 to 13:00 gives 780 >
  // 840, which is false, and both ends are dropped.
  const hasBreak = breakStartMin !== null && breakEndMin !== null && breakEndMin > breakStartMin
  // Only an explicit false closes the day; a row that leaves `isOpen` out counts as open. Opening
  // and closing both at 10:00 give 600 > 600, so such a day is closed too.
  return {
    isOpen: row.isOpen !== false && closeMin > openMin,
    openMin,
    closeMin,
    breakStartMin: hasBreak ? breakStartMin : null,
    breakEndMin: hasBreak ? breakEndMin : null,
  }
}

/** Null for a business that never set its hours: no day of it is closed. */
export function buildWorkingHoursMap(rows: readonly WorkingHoursRow[] | null | undefined): WorkingHoursMap | null {
  if (!rows?.length) return null
  // If a weekday has two rows, the later one wins.
  return Object.fromEntries(rows.map((row) => [row.dayOfWeek, readWorkingHoursDay(row)]))
}

export function isDayClosed(day: Date, hours: WorkingHoursMap | null): boolean {
  const weekday = WEEKDAYS[day.getDay()]
  // Without hours, or with an invalid date, for which `WEEKDAYS` has no entry, the answer is
  // false.
  return Boolean(hours && weekday && !(hours[weekday] ?? DEFAULT_DAY).isOpen)
}

// Days and weeks

export type DayStatusKind = 'holiday' | 'has_pending' | 'has_appointments' | 'today_empty' | 'past_empty' | 'empty'

export type EmptyDayKind = Exclude<DayStatusKind, 'has_pending' | 'has_appointments'>

/**
 * The exclusions have to match those of `EmptyDayKind`, since the compiler takes the guard at its
 * word.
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
  // Visits are looked at before the closing, so a booking on a closed day isn't hidden behind a
  // holiday.
  if (appointments.length > 0) return countPendingApproval(appointments) > 0 ? 'has_pending' : 'has_appointments'
  if (isClosed) return 'holiday'
  // In milliseconds, between two midnights. Only its sign is used: 0 is today at whatever hour,
  // less is a past day.
  const daysAhead = startOfDay(day).getTime() - startOfToday().getTime()
  if (daysAhead === 0) return 'today_empty'
  return daysAhead < 0 ? 'past_empty' : 'empty'
}

/** Saturday's midnight. */
export const getCurrentWeekStart = (): Date => jalaliDate().startOf('week').toDate()

/**
 * `getWeekDays` and `isToday` are constants defined further down, so this may be called only once
 * the module has loaded.
 */
export const isCurrentWeek = (weekStart: Date): boolean => getWeekDays(weekStart).some(isToday)

export const isBeforeCurrentWeek = (date: Date): boolean => startOfDay(date) < getCurrentWeekStart()

/**
 * Meant for the first day of a week: the comparison is with Saturday's midnight, so the current
 * week's own Sunday would count as after it.
 */
export const isAfterCurrentWeek = (date: Date): boolean => startOfDay(date) > getCurrentWeekStart()

/**
 * The later of the two midnights: 28 February with a minimum of 7 March gives 7 March.
 */
export function clampWeekStart(weekStart: Date, minimum: Date = getCurrentWeekStart()): Date {
  return new Date(Math.max(startOfDay(weekStart).getTime(), startOfDay(minimum).getTime()))
}

export const isToday = (day: Date): boolean => startOfDay(day).getTime() === startOfToday().getTime()

/**
 * Counts calendar days rather than 24 hours, so the result is a local midnight even where clocks
 * change in between. The time of day is dropped, and a day past the month's end rolls over: 30
 * March and 3 days is 2 April.
 */
export const addDays = (day: Date, count: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count)

const getWeekDays = (weekStart: Date): Date[] => [0, 1, 2, 3, 4, 5, 6].map((count) => addDays(weekStart, count))

/** Of the current week only what is left of it. */
export function getVisibleWeekDays(weekStart: Date, today: Date = new Date()): Date[] {
  const days = getWeekDays(weekStart)
  const todayIndex = days.findIndex((day) => day.getTime() === startOfDay(today).getTime())
  // When today is not in the week the index is -1, and the whole week is returned.
  return days.slice(Math.max(0, todayIndex))
}

/**
 * Six days on is the last day of the week; the window runs to the midnight after it.
 */
export const getWeekQueryWindow = (weekStart: Date): TimeWindow => getDayWindow(weekStart, addDays(weekStart, 6))

export const startOfTodayIso = (): string => startOfToday().toISOString()

export const historyWindowStartIso = (months = 12): string =>
  jalaliDate().subtract(months, 'month').startOf('day').toISOString()

/**
 * The last day counts in full, so the window ends at the midnight that follows it.
 */
export const upcomingWindowEndIso = (months = 3): string =>
  startOfNextDay(jalaliDate().add(months, 'month').toDate()).toISOString()

// Lists

const starts = new WeakMap<Appointment, number>()

/** A visit is replaced, never changed, so its start is worked out once for all the lists that it stands on. */
function getStart(appointment: Appointment): number {
  // An unreadable start is kept as NaN and not worked out again, since `??` replaces only a
  // missing entry. The weak map lets go of a visit once nothing else holds it.
  const start = starts.get(appointment) ?? Date.parse(getAppointmentVisitSegments(appointment).displayStart)
  starts.set(appointment, start)
  return start
}

/**
 * `isWanted` must refuse a start of NaN, which can't be put in order; a comparison with a limit
 * does so by itself. The caller's list is not reordered, as the sorting is done on a new array,
 * and visits with the same start keep their order.
 */
function selectByStart(
  appointments: readonly Appointment[],
  isWanted: (start: number, appointment: Appointment) => boolean,
  order: 'earliest first' | 'latest first' = 'earliest first',
): Appointment[] {
  const direction = order === 'earliest first' ? 1 : -1
  return appointments
    .map((appointment) => ({ appointment, start: getStart(appointment) }))
    .filter(({ appointment, start }) => isWanted(start, appointment))
    .sort((a, b) => direction * (a.start - b.start))
    .map(({ appointment }) => appointment)
}

/** The day on which the visit starts, also when it ends after midnight. */
export const getAppointmentDay = (appointment: Appointment): Date => startOfDay(new Date(getStart(appointment)))

/** By `getDayKey`. */
export function groupAppointmentsByDay(
  appointments: readonly Appointment[],
  days: readonly Date[],
): Map<string, Appointment[]> {
  // Each day asked for gets its entry first, so a day without visits has an empty list rather than
  // none.
  const groups = new Map<string, Appointment[]>(days.map((day) => [getDayKey(day), []]))
  for (const appointment of selectByStart(appointments, Number.isFinite)) {
    // A visit on a day that wasn't asked for has no group and is passed over. The visits come in
    // order of start, so each group is in order as well.
    groups.get(getDayKey(getAppointmentDay(appointment)))?.push(appointment)
  }
  return groups
}

export const getDayKey = (day: Date): string => toGregorianDateKey(day)

/**
 * The start is included and the end is not, so a visit at midnight belongs to the new day alone.
 */
const startsWithin = (start: number, from: Date, to: Date): boolean => start >= from.getTime() && start < to.getTime()

export function filterDayAppointments(appointments: readonly Appointment[], day: Date = new Date()): Appointment[] {
  return selectByStart(appointments, (start) => startsWithin(start, startOfDay(day), startOfNextDay(day)))
}

/** The visits of the week's days that the book shows. */
export function filterWeekAppointments(appointments: readonly Appointment[], weekStart: Date): Appointment[] {
  // The later of the week's start and today: on Tuesday the current week begins with Tuesday, and
  // a week that is over yields nothing.
  const from = Math.max(startOfDay(weekStart).getTime(), startOfToday().getTime())
  return selectByStart(appointments, (start) => startsWithin(start, new Date(from), addDays(weekStart, 7)))
}

export const isOpenAppointment = ({ status }: Appointment): boolean => OPEN_STATUSES.includes(status)

/** Past days' visits whose outcome nobody has recorded. */
export function filterUnresolvedAppointments(appointments: readonly Appointment[]): Appointment[] {
  // Compared with this morning's midnight, so a visit that ended an hour ago isn't asked about
  // before tomorrow.
  const today = startOfToday().getTime()
  return selectByStart(appointments, (start, visit) => start < today && isOpenAppointment(visit), 'latest first')
}

export function filterHistoryAppointments(appointments: readonly Appointment[]): Appointment[] {
  const today = startOfToday().getTime()
  const isHistory = (start: number, { status }: Appointment) =>
    start < today && TERMINAL_APPOINTMENT_STATUSES.includes(status)
  return selectByStart(appointments, isHistory, 'latest first')
}

export function filterUpcomingPendingApprovals<Approval extends Pick<PendingApproval, 'scheduledDate'>>(
  approvals: readonly Approval[],
  today: Date = new Date(),
): Approval[] {
  // From midnight on, not from now: a booking for 01:00 is still listed at noon. One with an
  // unreadable date fails the comparison and is left out.
  const from = startOfDay(today).getTime()
  return approvals
    .filter(({ scheduledDate }) => Date.parse(scheduledDate) >= from)
    .sort((a, b) => Date.parse(a.scheduledDate) - Date.parse(b.scheduledDate))
}

/** By a part of the name or of the number. */
export function filterAppointmentsBySearch(appointments: readonly Appointment[], query: string): Appointment[] {
  // A missing customer, name or number is searched as empty text.
  return appointments.filter(({ customer }) =>
    [customer?.name, customer?.phone].some((text) => matchesSearchText(text ?? '', query)),
  )
}

/** Still ahead: its start, to the minute, hasn't passed and nothing has ended it. */
function isUpcoming(start: number, { status }: Appointment, now: Date): boolean {
  // At 09:00:59 the limit is 09:00:00, so a visit of nine o'clock is still ahead; at 09:01 it no
  // longer is. An unreadable start fails the comparison.
  return start >= jalaliDate(now).startOf('minute').valueOf() && !TERMINAL_APPOINTMENT_STATUSES.includes(status)
}

export function filterUpcomingAppointments(
  appointments: readonly Appointment[],
  now: Date = new Date(),
): Appointment[] {
  return selectByStart(appointments, (start, visit) => isUpcoming(start, visit, now))
}

/**
 * A `now` that is left out is passed on as undefined, for which the default of the present moment
 * steps in.
 */
export const findNextUpcomingAppointment = (appointments: readonly Appointment[], now?: Date): Appointment | null =>
  filterUpcomingAppointments(appointments, now)[0] ?? null

/** The list is in order already. */
export const findNextUpcomingToday = (
  appointments: readonly Appointment[],
  now: Date = new Date(),
): Appointment | null => appointments.find((visit) => isUpcoming(getStart(visit), visit, now)) ?? null

export interface HistoryDayGroup {
  id: string
  dayLabel: string
  items: Appointment[]
}

export interface HistoryMonthGroup {
  id: string
  monthLabel: string
  dayGroups: HistoryDayGroup[]
}

/** From the latest month and day back. */
export function groupHistoryByMonthAndDay(appointments: readonly Appointment[]): HistoryMonthGroup[] {
  const months: HistoryMonthGroup[] = []
  // The order carries the grouping: visits of one month and day follow each other, so comparing
  // with the last group is enough.
  for (const appointment of selectByStart(appointments, Number.isFinite, 'latest first')) {
    const day = getAppointmentDay(appointment)
    // The year is part of both ids, so Esfand of two years makes two groups.
    const [monthId, dayId] = [formatJalaliDate(day, 'YYYY-MM'), formatJalaliDate(day, 'YYYY-MM-DD')]
    let month = months.at(-1)
    if (month?.id !== monthId) {
      month = { id: monthId, monthLabel: formatPersianDate(day, 'MMMM YYYY'), dayGroups: [] }
      months.push(month)
    }
    const lastDay = month.dayGroups.at(-1)
    // `lastDay` is looked up in the month just chosen, so a new month begins with a new day group.
    if (lastDay?.id === dayId) lastDay.items.push(appointment)
    else month.dayGroups.push({ id: dayId, dayLabel: formatDayLabel(day), items: [appointment] })
  }
  return months
}

// Labels

export function formatAppointmentTimeRange(appointment: Appointment): string {
  const { displayStart, displayEnd } = getAppointmentVisitSegments(appointment)
  const [start, end] = [formatPersianDate(displayStart, 'HH:mm'), formatPersianDate(displayEnd, 'HH:mm')]
  // Without a length, or with a date that can't be read, the comparison is false and only the
  // start is shown.
  return Date.parse(displayEnd) > Date.parse(displayStart) ? `${start} تا ${end}` : start
}

export const formatDayLabel = (day: Date): string => formatPersianDate(day, 'dddd، D MMMM')

export const formatUnresolvedDayLabel = formatDayLabel

/**
 * The caller says whether the day is today; the clock isn't read here.
 */
export const formatDayShortLabel = (day: Date, isDayToday: boolean): string =>
  isDayToday ? 'امروز' : formatPersianDate(day, 'dddd D MMMM')
