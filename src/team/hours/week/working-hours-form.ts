import { Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { isoToMinutes, isoToTimeOfDay, TIME_OF_DAY_PATTERN, timeOfDayToIso } from '@/shared/time/time-of-day'

/** From Saturday to Friday. */
export const WEEKDAYS = Object.values(Weekday)

const USUAL_OPENING = '09:00'
const USUAL_CLOSING = '18:00'

/** Times are "HH:mm". A break has no control: it goes back as it came, and is empty where there is none. */
export interface WorkingHoursDay {
  dayOfWeek: Weekday
  isOpen: boolean
  openTime: string
  closeTime: string
  breakStartTime: string
  breakEndTime: string
}

export interface WorkingHoursFormValues {
  schedule: WorkingHoursDay[]
}

/** The name of a text under `schedule:validation`. */
export type WeekProblem = keyof typeof import('@/texts/schedule')['schedule']['validation']

/** A weekday of which nothing was said is open at the usual hours. */
const getUsualDay = (dayOfWeek: Weekday): WorkingHoursRow => ({
  dayOfWeek,
  isOpen: true,
  openTime: timeOfDayToIso(USUAL_OPENING),
  closeTime: timeOfDayToIso(USUAL_CLOSING),
})

/** Seven rows, in the week's order. */
export const toWholeWeek = (rows: readonly WorkingHoursRow[]): WorkingHoursRow[] =>
  WEEKDAYS.map((weekday) => rows.find(({ dayOfWeek }) => dayOfWeek === weekday) ?? getUsualDay(weekday))

const toTimeText = (time: string | null | undefined): string => (time ? isoToTimeOfDay(time) : '')

/** A closed day gets times too, so that it can be switched open: those it was last shown with, else the usual ones. */
export function toWorkingHoursFormValues(
  rows: readonly WorkingHoursRow[],
  shown?: WorkingHoursFormValues,
): WorkingHoursFormValues {
  return {
    schedule: toWholeWeek(rows).map((row, index) => ({
      dayOfWeek: row.dayOfWeek,
      isOpen: row.isOpen !== false,
      openTime: toTimeText(row.openTime) || shown?.schedule[index]?.openTime || USUAL_OPENING,
      closeTime: toTimeText(row.closeTime) || shown?.schedule[index]?.closeTime || USUAL_CLOSING,
      breakStartTime: toTimeText(row.breakStartTime),
      breakEndTime: toTimeText(row.breakEndTime),
    })),
  }
}

export function toWorkingHoursRows({ schedule }: WorkingHoursFormValues): WorkingHoursRow[] {
  return schedule.map(({ dayOfWeek, isOpen, openTime, closeTime, breakStartTime, breakEndTime }) => ({
    dayOfWeek,
    isOpen,
    ...(isOpen && { openTime: timeOfDayToIso(openTime), closeTime: timeOfDayToIso(closeTime) }),
    ...(breakStartTime && { breakStartTime: timeOfDayToIso(breakStartTime) }),
    ...(breakEndTime && { breakEndTime: timeOfDayToIso(breakEndTime) }),
  }))
}

/** The first time of an open day that is no time. */
export function findMalformedTime({ schedule }: WorkingHoursFormValues): WeekProblem | undefined {
  for (const day of schedule.filter(({ isOpen }) => isOpen)) {
    if (!TIME_OF_DAY_PATTERN.test(day.openTime)) return 'openTime'
    if (!TIME_OF_DAY_PATTERN.test(day.closeTime)) return 'closeTime'
  }
}

/** A member's hours may narrow the business's, never widen them. Names the first day's problem. */
export function validatePersonnelHoursWithinBusinessHours(
  memberRows: readonly WorkingHoursRow[],
  businessRows: readonly WorkingHoursRow[],
): WeekProblem | undefined {
  for (const day of memberRows.filter(({ isOpen }) => isOpen)) {
    const bounds = businessRows.findLast(({ dayOfWeek }) => dayOfWeek === day.dayOfWeek) ?? getUsualDay(day.dayOfWeek)
    if (bounds.isOpen === false) return 'businessClosed'
    const [own, business] = [readSpan(day), readSpan(bounds)]
    if (!own || !business) return 'unreadableTimes'
    if (own.from < business.from || own.to > business.to) return 'outsideBusinessHours'
    if (own.to <= own.from) return 'closesBeforeOpening'
  }
}

function readSpan({ openTime, closeTime }: WorkingHoursRow) {
  const [from, to] = [isoToMinutes(openTime), isoToMinutes(closeTime)]
  return from === null || to === null ? null : { from, to }
}
