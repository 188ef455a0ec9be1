import type { BlockedTimeKind, BlockedTimeRecurrence, Weekday } from '../enumerations'

/** One weekday of a week's hours. A time is the ISO text of that time in Tehran on 1 January 1970. */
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

/** A span in which nothing can be booked, with one member or with the whole business. */
export interface BlockedTime {
  id: string
  title: string
  description?: string | null
  type: BlockedTimeKind
  recurrenceMode: BlockedTimeRecurrence
  /** Whole days run from midnight to midnight in UTC and mean the same calendar days everywhere. */
  startsAt: string
  endsAt: string
  /** Absent when the whole business is closed. */
  personnelId?: string | null
  personnelName?: string | null
  isActive: boolean
}

export type CreateBlockedTimeRequest = Pick<
  BlockedTime,
  'type' | 'title' | 'startsAt' | 'endsAt' | 'recurrenceMode'
> & { description?: string; personnelId?: string }

/** Whose time it is and how it repeats stay as they were. */
export type UpdateBlockedTimeRequest = Partial<Omit<CreateBlockedTimeRequest, 'recurrenceMode' | 'personnelId'>>
