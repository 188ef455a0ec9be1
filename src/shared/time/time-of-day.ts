import { MINUTE_MS, TEHRAN_OFFSET_MS } from './time-units'

const MINUTES_OF_DAY = 1440

/** "HH:mm" from 00:00 to 23:59. */
export const TIME_OF_DAY_PATTERN = /^([01]\d|2[0-3]):([0-5]\d)$/

/** Minutes of the day, or null when the text is no time of day. */
export function parseTimeOfDay(text: string): number | null {
  const [, hours, minutes] = TIME_OF_DAY_PATTERN.exec(text.trim()) ?? []
  return hours === undefined ? null : Number(hours) * 60 + Number(minutes)
}

/** Minutes before or past the day wrap around midnight. */
export function formatMinutesAsTime(minutes: number): string {
  const wrapped = ((minutes % MINUTES_OF_DAY) + MINUTES_OF_DAY) % MINUTES_OF_DAY
  return [Math.floor(wrapped / 60), wrapped % 60].map((part) => String(part).padStart(2, '0')).join(':')
}

// The service keeps a time of day as the instant of that time in Tehran on 1 January 1970.

/** Minutes of the day. */
export function isoToMinutes(instant: string | null | undefined): number | null {
  const time = new Date(Date.parse(instant ?? '') + TEHRAN_OFFSET_MS)
  return Number.isNaN(time.getTime()) ? null : time.getUTCHours() * 60 + time.getUTCMinutes()
}

/** "HH:mm"; a text that is no date stays as it is. */
export function isoToTimeOfDay(instant: string): string {
  const minutes = isoToMinutes(instant)
  return minutes === null ? instant : formatMinutesAsTime(minutes)
}

/** A text that is no time stays as it is. */
export function timeOfDayToIso(time: string): string {
  const minutes = parseTimeOfDay(time)
  return minutes === null ? time : new Date(minutes * MINUTE_MS - TEHRAN_OFFSET_MS).toISOString()
}
