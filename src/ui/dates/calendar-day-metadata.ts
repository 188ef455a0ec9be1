import { MINUTE_MS } from '@/shared/time/time-units'
import { rangesOverlap, startOfDay } from '@/shared/time/time-windows'

/** Two instants as ISO 8601 texts. */
export interface BlockedTimeRange {
  since: string
  until: string
}

/** What a caller knows of one day in a calendar. */
export interface CalendarDayMetadata {
  day: Date
  isDisabled?: boolean
  /** A dot marks the day, and the text stands under it once it is selected. */
  summary?: string
  validateStartTime?: (start: Date) => boolean
  blockedTimeRanges?: BlockedTimeRange[]
  /** How long the visit to be booked takes. */
  proposedBookingDurationMinutes?: number
}

export const toDayKey = (date: Date): number => startOfDay(date).getTime()

export function indexDayMetadata(items: CalendarDayMetadata[] = []): Map<number, CalendarDayMetadata> {
  return new Map(items.map((item) => [toDayKey(item.day), item]))
}

/** What the list says of a day, overlaid with what the caller finds out when the day is shown. */
export function mergeDayMetadata(
  day: Date,
  item: CalendarDayMetadata | undefined,
  resolved: Partial<CalendarDayMetadata> | undefined,
): CalendarDayMetadata | undefined {
  if (!item || !resolved) return item ?? (resolved && { day, ...resolved })
  return {
    ...item,
    ...resolved,
    day: item.day,
    isDisabled: item.isDisabled || resolved.isDisabled,
    summary: resolved.isDisabled ? resolved.summary : (item.summary ?? resolved.summary),
  }
}

/** Compared with an instant that can't be read, every range is out of reach. */
const hasRange = (ranges: BlockedTimeRange[], test: (since: number, until: number) => boolean) =>
  ranges.some(({ since, until }) => test(Date.parse(since), Date.parse(until)))

export function isInsideBlockedRange(instant: Date, ranges: BlockedTimeRange[]): boolean {
  const time = instant.getTime()
  return hasRange(ranges, (since, until) => since <= time && time < until)
}

export function overlapsBlockedRange(start: Date, minutes: number, ranges: BlockedTimeRange[]): boolean {
  const from = start.getTime()
  return (
    minutes > 0 && hasRange(ranges, (since, until) => rangesOverlap(from, from + minutes * MINUTE_MS, since, until))
  )
}

export type StartTimeTest = (start: Date) => boolean

/** One test out of everything that can forbid a start; none when every time is free. */
export function buildStartTimeTest(
  metadata: CalendarDayMetadata | undefined,
  isAppointmentStartAllowed: StartTimeTest | undefined,
  refusePast: boolean,
): StartTimeTest | undefined {
  const { blockedTimeRanges: ranges = [], proposedBookingDurationMinutes: minutes = 0 } = metadata ?? {}
  const tests = [
    ranges.length > 0 &&
      ((start: Date) =>
        minutes > 0 ? !overlapsBlockedRange(start, minutes, ranges) : !isInsideBlockedRange(start, ranges)),
    metadata?.validateStartTime,
    isAppointmentStartAllowed,
    refusePast && ((start: Date) => start.getTime() >= Date.now()),
  ].filter((test) => typeof test === 'function')
  return tests.length > 0 ? (start) => tests.every((test) => test(start)) : undefined
}
