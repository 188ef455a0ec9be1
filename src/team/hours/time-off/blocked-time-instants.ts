import { BlockedTimeKind } from '@/shared/lib/api/openapi/enumerations'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { formatJalaliDate } from '@/shared/time/jalali-date'
import { DAY_MS } from '@/shared/time/time-units'
import { startOfDay } from '@/shared/time/time-windows'

interface BlockedTimeFormValues {
  type: BlockedTimeKind
  startDate: Date
  /** The last day; the start date again when the block has a single one. */
  effectiveEndDate: Date
  /** "HH:mm". */
  startTime: string
  endTime: string
}

/** Local "HH:mm". */
export const formatInstantTime = (instant: string): string => formatJalaliDate(instant, 'HH:mm')

const isLocalDayEdge = (instant: string): boolean => ['00:00', '23:59'].includes(formatInstantTime(instant))

/**
 * The calendar day on which a block starts or ends, as a local date. A whole day is stored from midnight to midnight in
 * UTC, so that it is the same day everywhere. Only a repeating block may run from one local midnight to the next.
 */
export function instantToLocalDate(instant: string, fullDay = false): Date {
  const date = new Date(instant)
  if (!fullDay || isLocalDayEdge(instant)) return startOfDay(date)
  return new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate())
}

export function combineLocalDateAndTime(date: Date, time: string): Date {
  const [hours = 0, minutes = 0] = time.split(':').map((part) => Number(part) || 0)
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes)
}

export function isFullDayRange(startsAt: string, endsAt: string): boolean {
  const [start, end] = [Date.parse(startsAt), Date.parse(endsAt)]
  if (Number.isNaN(start) || Number.isNaN(end)) return false
  if (start % DAY_MS === 0 && (end + 1) % DAY_MS === 0) return true
  return formatInstantTime(startsAt) === '00:00' && isLocalDayEdge(endsAt)
}

/** What a repeating block closes, whole days or some hours, shows only in its span. */
export function getBlockedTimeKind({ type, startsAt, endsAt }: Pick<BlockedTime, 'type' | 'startsAt' | 'endsAt'>) {
  if (type !== BlockedTimeKind.Recurring) return type
  return isFullDayRange(startsAt, endsAt) ? BlockedTimeKind.FullDay : BlockedTimeKind.TimeRange
}

const utcMidnightOf = (day: Date): number => Date.UTC(day.getFullYear(), day.getMonth(), day.getDate())

export function buildBlockedTimeInstants(values: BlockedTimeFormValues): Pick<BlockedTime, 'startsAt' | 'endsAt'> {
  const { type, startDate, effectiveEndDate, startTime, endTime } = values
  const isFullDay = type === BlockedTimeKind.FullDay
  const start = isFullDay ? new Date(utcMidnightOf(startDate)) : combineLocalDateAndTime(startDate, startTime)
  const end = isFullDay
    ? new Date(utcMidnightOf(effectiveEndDate) + DAY_MS - 1)
    : combineLocalDateAndTime(effectiveEndDate, endTime)
  return { startsAt: start.toISOString(), endsAt: end.toISOString() }
}
