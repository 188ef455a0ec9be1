import '@/texts/blockedTimes'
import { Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { isoToMinutes, isoToTimeOfDay, TIME_OF_DAY_PATTERN, timeOfDayToIso } from '@/shared/time/time-of-day'
import { i18n } from '@/texts'

/** From Saturday to Friday. */
export const WEEKDAYS = Object.values(Weekday)

const USUAL_OPENING = '09:00'
const USUAL_CLOSING = '18:00'

/** Times are "HH:mm". A break has no control: it goes back as it came, and is empty where there is none. */
export interface WorkingHoursDay {
  isOpen: boolean
  openTime: string
  closeTime: string
  breakStartTime: string
  breakEndTime: string
}

/** Each day is a field of its own: two people may change different ones. */
export type WorkingHoursFormValues = Record<Weekday, WorkingHoursDay>

/** The name of a text under `schedule:validation`. */
type DayProblem = keyof typeof import('@/texts/schedule')['schedule']['validation']

/** What is wrong with the first day that has a fault, and with which others too. */
export interface WeekProblem {
  problem: DayProblem
  days: Weekday[]
}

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
  const days = toWholeWeek(rows).map((row) => [
    row.dayOfWeek,
    {
      isOpen: row.isOpen !== false,
      openTime: toTimeText(row.openTime) || shown?.[row.dayOfWeek].openTime || USUAL_OPENING,
      closeTime: toTimeText(row.closeTime) || shown?.[row.dayOfWeek].closeTime || USUAL_CLOSING,
      breakStartTime: toTimeText(row.breakStartTime),
      breakEndTime: toTimeText(row.breakEndTime),
    } satisfies WorkingHoursDay,
  ])
  // A whole week names every weekday.
  return Object.fromEntries(days) as WorkingHoursFormValues
}

/** In the week's order; of a part of a week, only its days. */
export function toWorkingHoursRows(days: Partial<WorkingHoursFormValues>): WorkingHoursRow[] {
  return WEEKDAYS.flatMap((dayOfWeek) => {
    const day = days[dayOfWeek]
    if (!day) return []
    const { isOpen, openTime, closeTime, breakStartTime, breakEndTime } = day
    return {
      dayOfWeek,
      isOpen,
      ...(isOpen && { openTime: timeOfDayToIso(openTime), closeTime: timeOfDayToIso(closeTime) }),
      ...(breakStartTime && { breakStartTime: timeOfDayToIso(breakStartTime) }),
      ...(breakEndTime && { breakEndTime: timeOfDayToIso(breakEndTime) }),
    }
  })
}

/** The stored week with the changed days in their places, as it is sent. */
export const layDaysOver = (rows: readonly WorkingHoursRow[], changed: readonly WorkingHoursRow[]): WorkingHoursRow[] =>
  toWorkingHoursRows(toWorkingHoursFormValues([...changed, ...rows]))

function findWeekProblem(findDayProblem: (weekday: Weekday) => DayProblem | undefined): WeekProblem | undefined {
  const problems = new Map(WEEKDAYS.map((weekday) => [weekday, findDayProblem(weekday)]))
  const problem = [...problems.values()].find(Boolean)
  return problem && { problem, days: WEEKDAYS.filter((weekday) => problems.get(weekday) === problem) }
}

/** Open days with a time that is none. */
export const findMalformedTime = (days: WorkingHoursFormValues): WeekProblem | undefined =>
  findWeekProblem((weekday) => {
    const { isOpen, openTime, closeTime } = days[weekday]
    if (isOpen && !TIME_OF_DAY_PATTERN.test(openTime)) return 'openTime'
    return isOpen && !TIME_OF_DAY_PATTERN.test(closeTime) ? 'closeTime' : undefined
  })

/** A member's hours may narrow the business's, never widen them. */
export const validatePersonnelHoursWithinBusinessHours = (
  memberRows: readonly WorkingHoursRow[],
  businessRows: readonly WorkingHoursRow[],
): WeekProblem | undefined =>
  findWeekProblem((weekday) => {
    const day = memberRows.find(({ dayOfWeek }) => dayOfWeek === weekday)
    if (!day?.isOpen) return undefined
    const bounds = businessRows.findLast(({ dayOfWeek }) => dayOfWeek === weekday) ?? getUsualDay(weekday)
    if (bounds.isOpen === false) return 'businessClosed'
    const [own, business] = [readSpan(day), readSpan(bounds)]
    if (!own || !business) return 'unreadableTimes'
    if (own.from < business.from || own.to > business.to) return 'outsideBusinessHours'
    return own.to <= own.from ? 'closesBeforeOpening' : undefined
  })

function readSpan({ openTime, closeTime }: WorkingHoursRow) {
  const [from, to] = [isoToMinutes(openTime), isoToMinutes(closeTime)]
  return from === null || to === null ? null : { from, to }
}

/** Short enough for a toast: three days or more in a row are named by the first and the last. */
function nameDays(days: readonly Weekday[]): string {
  const runs: Weekday[][] = []
  for (const day of days) {
    const run = runs.at(-1)
    const before = WEEKDAYS[WEEKDAYS.indexOf(day) - 1]
    if (run && run.at(-1) === before) run.push(day)
    else runs.push([day])
  }
  const names = runs.flatMap((run) => {
    const [start = '', ...others] = run.map((day) => i18n.t(`personnel:workingHours.days.${day}`))
    return others.length < 2 ? [start, ...others] : i18n.t('blockedTimes:list.dateRange', { start, end: others.at(-1) })
  })
  return names.join('، ')
}

export const describeWeekProblem = ({ problem, days }: WeekProblem): string =>
  `${i18n.t(`schedule:validation.${problem}`).replace(/\.$/, '')}: ${nameDays(days)}`
