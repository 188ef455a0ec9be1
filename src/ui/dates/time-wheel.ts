import type { StartTimeTest } from './calendar-day-metadata'

export interface DayTime {
  hour: number
  minute: number
}

export const HOURS = Array.from({ length: 24 }, (_, hour) => hour)
const MINUTES = Array.from({ length: 60 }, (_, minute) => minute)

/** The day at that time, with nothing beyond the minute. */
export function atTime(day: Date, { hour, minute }: DayTime): Date {
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour, minute)
}

/** Midnight when the whole day is taken. */
export function findFirstValidTime(day: Date, isValid: StartTimeTest): DayTime {
  for (const hour of HOURS) {
    const minute = MINUTES.find((minute) => isValid(atTime(day, { hour, minute })))
    if (minute !== undefined) return { hour, minute }
  }
  return { hour: 0, minute: 0 }
}

export interface TimeOptions {
  hours: number[]
  listMinutes: (hour: number) => number[]
  isHourValid: (hour: number) => boolean
  isMinuteValid: (hour: number, minute: number) => boolean
}

/** What the two wheels offer on a day. Filtered, they leave out what is taken, but never stand empty. */
export function getTimeOptions(day: Date | null, isValid: StartTimeTest | undefined, filter: boolean): TimeOptions {
  const isMinuteValid = (hour: number, minute: number) => !day || !isValid || isValid(atTime(day, { hour, minute }))
  const isHourValid = (hour: number) => MINUTES.some((minute) => isMinuteValid(hour, minute))
  const orAll = (valid: number[], all: number[]) => (valid.length > 0 ? valid : all)
  return {
    isHourValid,
    isMinuteValid,
    hours: filter ? orAll(HOURS.filter(isHourValid), HOURS) : HOURS,
    listMinutes: (hour) =>
      filter
        ? orAll(
            MINUTES.filter((minute) => isMinuteValid(hour, minute)),
            MINUTES,
          )
        : MINUTES,
  }
}

/** The nearest step towards a time that is free: first its hour, then its minute; the same time when nothing helps. */
export function correctTime({ hour, minute }: DayTime, options: TimeOptions): DayTime {
  const validHour = options.isHourValid(hour) ? hour : options.hours.find(options.isHourValid)
  if (validHour === undefined) return { hour, minute }
  if (validHour !== hour) return { hour: validHour, minute }
  if (options.isMinuteValid(hour, minute)) return { hour, minute }
  return { hour, minute: firstMinute(hour, options) }
}

function firstMinute(hour: number, { listMinutes, isMinuteValid }: TimeOptions): number {
  const minutes = listMinutes(hour)
  return minutes.find((minute) => isMinuteValid(hour, minute)) ?? minutes[0] ?? 0
}

/** An hour that is taken leads to the first free one; the minute stays where the new hour allows it. */
export function chooseHour(chosen: number, minute: number, options: TimeOptions): DayTime {
  const hour = options.isHourValid(chosen) ? chosen : (options.hours.find(options.isHourValid) ?? chosen)
  const keepsMinute =
    hour === chosen && options.listMinutes(hour).includes(minute) && options.isMinuteValid(hour, minute)
  return { hour, minute: keepsMinute ? minute : firstMinute(hour, options) }
}

export function chooseMinute(hour: number, chosen: number, options: TimeOptions): number {
  return options.isMinuteValid(hour, chosen) ? chosen : firstMinute(hour, options)
}

/** Where a wheel comes to rest: on the item itself, else on the next free one below, else on the nearest above. */
export function findRestingIndex(
  count: number,
  index: number,
  isDisabled: (index: number) => boolean,
): number | undefined {
  const nearest = Math.min(Math.max(index, 0), count - 1)
  for (let next = nearest; next < count; next++) if (!isDisabled(next)) return next
  for (let before = nearest - 1; before >= 0; before--) if (!isDisabled(before)) return before
  return undefined
}
