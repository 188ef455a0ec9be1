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

/** Local minutes of the day of an instant. */
export function isoToMinutes(instant: string | null | undefined): number | null {
  const date = new Date(instant ?? '')
  return Number.isNaN(date.getTime()) ? null : date.getHours() * 60 + date.getMinutes()
}

/** Local "HH:mm" of an instant; a text that is no date stays as it is. */
export function isoToTimeOfDay(instant: string): string {
  const minutes = isoToMinutes(instant)
  return minutes === null ? instant : formatMinutesAsTime(minutes)
}

/** The service keeps a time of day as that local time on 1 January 1970; a text that is no time stays as it is. */
export function timeOfDayToIso(time: string): string {
  const minutes = parseTimeOfDay(time)
  return minutes === null ? time : new Date(1970, 0, 1, Math.floor(minutes / 60), minutes % 60).toISOString()
}
