/*
 * Picks, orders and groups visits for the lists of the app: a day, a week, unresolved, history and
 * upcoming. Most functions hand a condition to `selectByStart`, which reads each visit's start
 * through a shared cache, filters and sorts. The cache is keyed by the object, so a visit changed
 * in place would keep its old start. Pending approvals and the text search work on their records
 * directly, without the cache.
 */
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment, PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { matchesSearchText } from '@/shared/search'
import { formatJalaliDate, formatPersianDate, jalaliDate, toGregorianDateKey } from '@/shared/time/jalali-date'
import { startOfDay, startOfNextDay, startOfToday } from '@/shared/time/time-windows'
import { TERMINAL_APPOINTMENT_STATUSES } from './appointment-status-transitions'
import { addDays, formatDayLabel } from './salon-days'
import { getAppointmentVisitSegments } from './visit-segments'

/**
 * The states in which a visit still awaits an outcome; a past visit in one of them is listed as
 * unresolved.
 */
const OPEN_STATUSES: readonly string[] = [
  AppointmentStatus.PendingApproval,
  AppointmentStatus.AwaitingDeposit,
  AppointmentStatus.Confirmed,
  AppointmentStatus.Scheduled,
]

/**
 * Weak keys, so a visit that nothing else holds can be collected together with its entry.
 */
const starts = new WeakMap<Appointment, number>()

/** A visit is replaced, never changed, so its start is worked out once for all the lists that it stands on. */
function getStart(appointment: Appointment): number {
  // An unreadable date gives NaN, which `??` lets through, so that result is cached too.
  const start = starts.get(appointment) ?? Date.parse(getAppointmentVisitSegments(appointment).displayStart)
  starts.set(appointment, start)
  return start
}

/**
 * Returns a new array and leaves the given one as it was, since the sort runs on mapped pairs. A
 * start may be NaN, so `isWanted` must refuse it, or the sort would have no sound order; the
 * comparisons used here do so by being false for NaN.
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

/** Each day's visits, under its `toGregorianDateKey`. */
export function groupAppointmentsByDay(
  appointments: readonly Appointment[],
  days: readonly Date[],
): Map<string, Appointment[]> {
  // Every asked day gets a list up front, in the order given, so a day without visits is still
  // found in the map.
  const groups = new Map<string, Appointment[]>(days.map((day) => [toGregorianDateKey(day), []]))
  // `Number.isFinite` looks at the start alone and drops visits with an unreadable date.
  for (const appointment of selectByStart(appointments, Number.isFinite)) {
    // Visits on days that weren't asked for find no list and are passed over.
    groups.get(toGregorianDateKey(getAppointmentDay(appointment)))?.push(appointment)
  }
  return groups
}

/**
 * The end is left out, so a visit at midnight belongs to the new day only.
 */
const startsWithin = (start: number, from: Date, to: Date): boolean => start >= from.getTime() && start < to.getTime()

export function filterDayAppointments(appointments: readonly Appointment[], day: Date = new Date()): Appointment[] {
  return selectByStart(appointments, (start) => startsWithin(start, startOfDay(day), startOfNextDay(day)))
}

/** The visits of the week's days that the book shows. */
export function filterWeekAppointments(appointments: readonly Appointment[], weekStart: Date): Appointment[] {
  // The later of the week's start and today, so days gone by drop out. For a past week this lies
  // beyond the end, and the list comes out empty.
  const from = Math.max(startOfDay(weekStart).getTime(), startOfToday().getTime())
  return selectByStart(appointments, (start) => startsWithin(start, new Date(from), addDays(weekStart, 7)))
}

export const isOpenAppointment = ({ status }: Appointment): boolean => OPEN_STATUSES.includes(status)

/** Past days' visits whose outcome nobody has recorded. */
export function filterUnresolvedAppointments(appointments: readonly Appointment[]): Appointment[] {
  // Midnight, not now: a visit of this morning isn't unresolved until tomorrow.
  const today = startOfToday().getTime()
  return selectByStart(appointments, (start, visit) => start < today && isOpenAppointment(visit), 'latest first')
}

export function filterHistoryAppointments(appointments: readonly Appointment[]): Appointment[] {
  const today = startOfToday().getTime()
  // Needs both a past day and a final status, so a visit cancelled ahead of its day is not in the
  // history yet.
  const isHistory = (start: number, { status }: Appointment) =>
    start < today && TERMINAL_APPOINTMENT_STATUSES.includes(status)
  return selectByStart(appointments, isHistory, 'latest first')
}

/**
 * Generic, so callers get back their own record type and need only supply the date.
 */
export function filterUpcomingPendingApprovals<Approval extends Pick<PendingApproval, 'scheduledDate'>>(
  approvals: readonly Approval[],
  today: Date = new Date(),
): Approval[] {
  // From today's midnight, so a request for earlier today stays in the list.
  const from = startOfDay(today).getTime()
  return approvals
    .filter(({ scheduledDate }) => Date.parse(scheduledDate) >= from)
    .sort((a, b) => Date.parse(a.scheduledDate) - Date.parse(b.scheduledDate))
}

/** By a part of the name or of the number. */
export function filterAppointmentsBySearch(appointments: readonly Appointment[], query: string): Appointment[] {
  return appointments.filter(({ customer }) =>
    [customer?.name, customer?.phone].some((text) => matchesSearchText(text ?? '', query)),
  )
}

/** Still ahead: its start, to the minute, hasn't passed and nothing has ended it. */
function isUpcoming(start: number, { status }: Appointment, now: Date): boolean {
  // At 09:00:59 the limit is 09:00:00, and a visit at 09:00 is still ahead.
  return start >= jalaliDate(now).startOf('minute').valueOf() && !TERMINAL_APPOINTMENT_STATUSES.includes(status)
}

export function filterUpcomingAppointments(
  appointments: readonly Appointment[],
  now: Date = new Date(),
): Appointment[] {
  return selectByStart(appointments, (start, visit) => isUpcoming(start, visit, now))
}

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
  // The order matters beyond display: the loop below compares each visit only with the last group
  // made, so unsorted visits would split a month or a day into several groups.
  for (const appointment of selectByStart(appointments, Number.isFinite, 'latest first')) {
    const day = getAppointmentDay(appointment)
    // Jalali keys, as one Gregorian month spans parts of two Jalali ones. The year in them keeps
    // the same month of two years apart.
    const [monthId, dayId] = [formatJalaliDate(day, 'YYYY-MM'), formatJalaliDate(day, 'YYYY-MM-DD')]
    let month = months.at(-1)
    // Also true for the first visit, when there is no month yet.
    if (month?.id !== monthId) {
      month = { id: monthId, monthLabel: formatPersianDate(day, 'MMMM YYYY'), dayGroups: [] }
      months.push(month)
    }
    const lastDay = month.dayGroups.at(-1)
    // A new month starts with no days, so its first visit always opens a day here.
    if (lastDay?.id === dayId) lastDay.items.push(appointment)
    else month.dayGroups.push({ id: dayId, dayLabel: formatDayLabel(day), items: [appointment] })
  }
  return months
}
