import type { Weekday } from '../enumerations'

/**
 * One weekday of a week's hours. A time is the ISO text of that local time on 1 January 1970;
 * only its local hour and minute mean anything.
 */
export interface WorkingHoursRow {
  dayOfWeek: Weekday
  isOpen: boolean
  openTime?: string | null
  closeTime?: string | null
  breakStartTime?: string | null
  breakEndTime?: string | null
}

/** Replaces the whole week. */
export interface WeekSchedule {
  schedule: WorkingHoursRow[]
}
