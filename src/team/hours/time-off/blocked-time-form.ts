/*
 * Holds the rules of the blocked time form: its starting values, its checks and the payloads it
 * sends. A new form starts from the defaults, an edited one from toBlockedTimeFormValues. Values
 * should pass validateBlockedTimeForm before a payload is built, as the builders check nothing
 * themselves. The creation payload is made from the update payload, so both trim texts and compute
 * instants in the same way.
 */
import { BlockedTimeKind, BlockedTimeRecurrence } from '@/shared/lib/api/openapi/enumerations'
import type { BlockedTime, CreateBlockedTimeRequest } from '@/shared/lib/api/openapi/records/scheduling'
import { startOfDay, startOfToday } from '@/shared/time/time-windows'
import {
  buildBlockedTimeInstants,
  formatInstantTime,
  getBlockedTimeKind,
  instantToLocalDate,
} from './blocked-time-instants'
import type { BlockedTimeFormMode } from './scheduling-routes'

/** The scope that names no particular branch. */
export const ALL_LOCATIONS_OPTION = '__kavendo_blocked_time_all_locations__'

export interface BlockedTimeFormValues {
  title: string
  description: string
  /**
   * The kind as read from the span, so never recurring: repetition is told by recurrenceMode
   * alone.
   */
  type: ReturnType<typeof getBlockedTimeKind>
  recurrenceMode: BlockedTimeRecurrence
  startDate?: Date
  endDate?: Date
  /** "HH:mm". */
  startTime: string
  endTime: string
  /** Never sent. */
  locationId?: string
}

/**
 * The builders read the day out of startDate, so the type demands that one is there. It doesn't
 * say that the other fields are valid.
 */
export type DatedFormValues = BlockedTimeFormValues & { startDate: Date }

/** The name of a text under `blockedTimes:form.validation`. */
type Problem = keyof typeof import('@/texts/blockedTimes')['blockedTimes']['form']['validation']

export type BlockedTimeFieldErrors = { [Field in keyof BlockedTimeFormValues]?: Problem }

/**
 * Also given to a stored whole day when it is edited, so that switching it to a range of hours
 * starts from usable times.
 */
const USUAL_TIMES = { startTime: '09:00', endTime: '18:00' }

export const getDefaultBlockedTimeFormValues = (locationId?: string): BlockedTimeFormValues => ({
  title: '',
  description: '',
  type: BlockedTimeKind.FullDay,
  recurrenceMode: BlockedTimeRecurrence.Once,
  ...USUAL_TIMES,
  locationId,
})

export function toBlockedTimeFormValues(block: BlockedTime): DatedFormValues {
  // Decides how both instants are read. A whole day takes its dates from UTC, unless the instant
  // lies on a local day's edge; hours are read in local time.
  const type = getBlockedTimeKind(block)
  const isFullDay = type === BlockedTimeKind.FullDay
  return {
    title: block.title ?? '',
    description: block.description ?? '',
    type,
    recurrenceMode: block.recurrenceMode,
    startDate: instantToLocalDate(block.startsAt, isFullDay),
    endDate: instantToLocalDate(block.endsAt, isFullDay),
    // On the clock, a whole day of UTC would run from 03:30 to 03:29.
    ...(isFullDay
      ? USUAL_TIMES
      : { startTime: formatInstantTime(block.startsAt), endTime: formatInstantTime(block.endsAt) }),
    locationId: ALL_LOCATIONS_OPTION,
  }
}

/**
 * Both sides are cut to midnight, so today is accepted even late in the evening.
 */
export const isPastDay = (date: Date): boolean => startOfDay(date) < startOfToday()

const readLocationId = ({ locationId }: BlockedTimeFormValues): string | undefined =>
  locationId && locationId !== ALL_LOCATIONS_OPTION ? locationId : undefined

/** Empty when the form can be sent. */
export function validateBlockedTimeForm(values: BlockedTimeFormValues, mode: BlockedTimeFormMode) {
  const { startDate, endDate, startTime, endTime } = values
  const errors: BlockedTimeFieldErrors = {}
  if (!values.title.trim()) errors.title = 'titleRequired'
  if (!startDate) errors.startDate = 'startDateRequired'
  else if (isPastDay(startDate)) errors.startDate = 'pastDate'
  // An end date left over from another mode is not checked, as the builders ignore it too.
  if (values.recurrenceMode === BlockedTimeRecurrence.DateRange) {
    if (!endDate) errors.endDate = 'endDateRequired'
    else if (startDate && startOfDay(endDate) < startOfDay(startDate)) errors.endDate = 'endBeforeStart'
  }
  // The times are compared as text, which is right only while both are zero-padded: '09:00' sorts
  // before '18:00', but '9:00' would sort after it. Equal times are refused.
  if (values.type === BlockedTimeKind.TimeRange) {
    if (!startTime) errors.startTime = 'timeRequired'
    if (!endTime) errors.endTime = 'timeRequired'
    else if (startTime >= endTime) errors.endTime = 'endTimeBeforeStart'
  }
  if (mode === 'location' && !readLocationId(values)) errors.locationId = 'locationRequired'
  return errors
}

/** The fields that a user can change of a stored one, as the service takes them. An emptied description clears it. */
export function buildUpdateBlockedTimePayload(values: DatedFormValues) {
  // A date range without an end date falls back to the start date and closes a single day.
  const { type, startDate, endDate = startDate, recurrenceMode } = values
  // Once and weekly blocks end on the day they start. A weekly block from 12 May with 14 May still
  // in endDate ends on the 12th.
  const effectiveEndDate = recurrenceMode === BlockedTimeRecurrence.DateRange ? endDate : startDate
  return {
    type,
    title: values.title.trim(),
    description: values.description.trim(),
    ...buildBlockedTimeInstants({ ...values, effectiveEndDate }),
  }
}

/** Without a member, the whole business is closed. */
export function buildCreateBlockedTimePayload(values: DatedFormValues, personnelId?: string): CreateBlockedTimeRequest {
  // The description is taken out so that an empty one can be omitted. An update sends it empty
  // instead, because there it has something to clear.
  const { description, ...fields } = buildUpdateBlockedTimePayload(values)
  return {
    ...fields,
    ...(description && { description }),
    ...(personnelId && { personnelId }),
    recurrenceMode: values.recurrenceMode,
  }
}
