import type { Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { tehranMinutes, tehranWeekday } from './clock'

export const WEEKDAYS = [
  'saturday',
  'sunday',
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
] as const satisfies readonly Weekday[]

/** A weekday of which the salon has said nothing is open from nine to six. */
const USUAL_OPENING = 9 * 60
const USUAL_CLOSING = 18 * 60

const toMinutes = (time: string | null | undefined): number | null => (time ? tehranMinutes(Date.parse(time)) : null)

/** From opening to closing, in minutes of the day. */
export const openingSpan = (row: WorkingHoursRow | undefined): [from: number, to: number] => [
  toMinutes(row?.openTime) ?? USUAL_OPENING,
  toMinutes(row?.closeTime) ?? USUAL_CLOSING,
]

/** When the moment's day is worked: spans in minutes of the day, two of them around a break; none on a day off. */
export function workingSpans(schedule: readonly WorkingHoursRow[], moment: number): [from: number, to: number][] {
  const row = schedule.find(({ dayOfWeek }) => dayOfWeek === WEEKDAYS[tehranWeekday(moment)])
  if (row?.isOpen === false) return []
  const [from, to] = openingSpan(row)
  const breakFrom = toMinutes(row?.breakStartTime) ?? to
  const breakTo = toMinutes(row?.breakEndTime) ?? 0
  const spans: [number, number][] =
    breakFrom < breakTo
      ? [
          [from, Math.min(breakFrom, to)],
          [Math.max(breakTo, from), to],
        ]
      : [[from, to]]
  return spans.filter(([start, end]) => start < end)
}
