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

const toMinutes = (time: string | null | undefined): number | null => (time ? tehranMinutes(Date.parse(time)) : null)

/** When the moment's day is worked: spans in minutes of the day, two of them around a break; none on a day off. */
export function workingSpans(schedule: readonly WorkingHoursRow[], moment: number): [from: number, to: number][] {
  const row = schedule.find(({ dayOfWeek }) => dayOfWeek === WEEKDAYS[tehranWeekday(moment)])
  const from = toMinutes(row?.openTime)
  const to = toMinutes(row?.closeTime)
  if (!row?.isOpen || from === null || to === null) return []
  const breakFrom = toMinutes(row.breakStartTime)
  const breakTo = toMinutes(row.breakEndTime)
  if (breakFrom === null || breakTo === null) return [[from, to]]
  return [
    [from, breakFrom],
    [breakTo, to],
  ]
}
