import { DAY_MS, TEHRAN_OFFSET_MS } from './time-units'

// The salon's own clock, whatever zone the device is set to.
const TEHRAN = 'Asia/Tehran'

const dayLabelFormat = new Intl.DateTimeFormat('fa-IR', {
  timeZone: TEHRAN,
  weekday: 'long',
  day: 'numeric',
  month: 'long',
})
const dateTimeFormat = new Intl.DateTimeFormat('fa-IR', {
  timeZone: TEHRAN,
  year: 'numeric',
  month: 'short',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
})
const persianPartsFormat = new Intl.DateTimeFormat('en-US-u-ca-persian', {
  timeZone: TEHRAN,
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
})

/** Gregorian "YYYY-MM-DD" of the moment's day in Tehran. */
export function getTehranTodayKey(moment: Date = new Date()): string {
  return new Date(moment.getTime() + TEHRAN_OFFSET_MS).toISOString().slice(0, 10)
}

/** The instant at which that Gregorian day begins in Tehran. */
export function getTehranMidnight(dayKey: string): number {
  return Date.parse(dayKey) - TEHRAN_OFFSET_MS
}

/** Weekday, day and month in Persian. */
export function formatTehranDayLabel(moment: Date = new Date()): string {
  return dayLabelFormat.format(moment)
}

/** The empty text for an absent or unreadable instant. */
export function formatTehranDateTime(instant: string | null | undefined): string {
  const date = new Date(instant ?? '')
  return Number.isNaN(date.getTime()) ? '' : dateTimeFormat.format(date)
}

function getPersianDay(moment: Date): number {
  return Number(persianPartsFormat.formatToParts(moment).find((part) => part.type === 'day')?.value)
}

/** From Tehran midnight of the month's first day up to, but not including, that of the next month's. */
export function getCurrentPersianMonthRange(moment: Date = new Date()): { from: string; to: string } {
  const midnight = getTehranMidnight(getTehranTodayKey(moment))
  const from = midnight - (getPersianDay(moment) - 1) * DAY_MS
  let to = from + 29 * DAY_MS
  while (getPersianDay(new Date(to)) !== 1) to += DAY_MS
  return { from: new Date(from).toISOString(), to: new Date(to).toISOString() }
}
