/*
 * Turns whatever a failed booking threw into the words and follow-up data that the form shows.
 * Three sources are tried in order: a visit that an earlier press has stored, a write conflict
 * that brings another time along, and a table of refusal codes. What none of them covers falls
 * back to the error's own message or a general line. Texts are kept as keys and translated when a
 * failure is described, with the translator that the caller hands in.
 */
import type { TFunction } from 'i18next'
import { parseSchedulingWriteConflict } from '@/appointments/free-times/slots'
import { getCustomerLabel } from '@/appointments/visit/customer-name'
import { StoredBeforeError } from '@/session/writes/send-once'
import { getApiErrorCode } from '@/shared/lib/api/api-error-classifiers'
import { getApiErrorMessage, isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import type { TextKey } from '@/texts'

type T = TFunction<'appointments'>

interface BookingError {
  text: TextKey<'appointments'>
  /** The page on which the reason can be removed. */
  cta?: { label: TextKey<'appointments'>; to: string }
}

/**
 * `as const` keeps the labels literal, so that they fit the typed text key instead of widening to
 * string.
 */
const EDIT_HOURS = { label: 'bookingErrors.cta.editHours', to: SETTINGS_PATHS.workingHours } as const
const MANAGE_BLOCKS = { label: 'bookingErrors.cta.manageBlocks', to: '/appointments' } as const

/** The service's reasons for refusing a time. */
export const BOOKING_ERRORS: ReadonlyMap<string, BookingError> = new Map<string, BookingError>([
  ['APPOINTMENT_DAY_CLOSED', { text: 'bookingErrors.dayClosed', cta: EDIT_HOURS }],
  ['APPOINTMENT_BEFORE_OPENING', { text: 'bookingErrors.beforeOpening', cta: EDIT_HOURS }],
  ['APPOINTMENT_EXTENDS_PAST_CLOSING', { text: 'bookingErrors.pastClosing', cta: EDIT_HOURS }],
  ['APPOINTMENT_BREAK_OVERLAP', { text: 'bookingErrors.breakOverlap', cta: EDIT_HOURS }],
  ['APPOINTMENT_BLOCKED_FULL_DAY', { text: 'bookingErrors.blockedFullDay', cta: MANAGE_BLOCKS }],
  ['APPOINTMENT_BLOCKED_TIME_RANGE', { text: 'bookingErrors.blockedTimeRange', cta: MANAGE_BLOCKS }],
  ['APPOINTMENT_OVERLAPS_EXISTING', { text: 'bookingErrors.overlapsExisting' }],
  ['APPOINTMENT_TOO_SOON', { text: 'bookingErrors.tooSoon' }],
  ['APPOINTMENT_TOO_FAR', { text: 'bookingErrors.tooFar' }],
  ['APPOINTMENT_INVALID_TIME', { text: 'bookingErrors.invalidTime' }],
  ['resource_full', { text: 'bookingErrors.resourceFull' }],
  ['resource_not_found', { text: 'bookingErrors.resourceUnavailable' }],
  ['resource_inactive', { text: 'bookingErrors.resourceUnavailable' }],
  ['kind_unresolvable', { text: 'bookingErrors.kindUnresolvable' }],
  ['resource_type_unconfigured', { text: 'bookingErrors.resourceTypeUnconfigured' }],
])

export interface BookingDiagnostic {
  code: string
  message: string
  cta?: { label: string; to: string }
}

/**
 * Gives null for a missing code as well as for one outside the table, so that the caller can go on
 * to its fallback. Where the entry has no `cta`, the key is left out altogether rather than set to
 * undefined: `resource_inactive` yields just a code and a message.
 */
export function resolveBookingError(code: string | null, t: T): BookingDiagnostic | null {
  const error = BOOKING_ERRORS.get(code ?? '')
  if (!code || !error) return null
  const { text, cta } = error
  return { code, message: t(text), ...(cta && { cta: { label: t(cta.label), to: cta.to } }) }
}

/** What the page tells of a booking that did not come about. */
export interface BookingFailure {
  submitError: string
  /** The visit that an earlier press has booked. */
  bookedBefore?: Appointment
  /**
   * Makes the submit hook clear the chosen slot. Any code from the table sets it, including those
   * that speak of a resource.
   */
  isTimeRefused?: boolean
  bookingDiagnostic?: BookingDiagnostic
  /** A time that is free instead. */
  schedulingConflictSuggestion?: string
}

export function describeBookingFailure(error: unknown, t: T): BookingFailure {
  // This error carries a stored visit instead of a refusal, so it is settled before any parsing,
  // and without `isTimeRefused`: the chosen slot stays in the draft.
  if (error instanceof StoredBeforeError) {
    const visit: Appointment = error.record
    const { customer, scheduledDate } = visit
    const whose = {
      name: getCustomerLabel(customer?.name),
      time: formatPersianDate(scheduledDate, 'dddd D MMMM، HH:mm'),
    }
    return { submitError: t('create.bookedBefore.title', whose), bookedBefore: visit }
  }
  const conflict = parseSchedulingWriteConflict(error)
  const suggestion = conflict?.suggestedScheduledDate
  // A conflict without a suggestion goes on from here: its code may be in the table, and if it
  // isn't, the last return still marks the time as refused.
  if (suggestion) {
    const submitError = t('create.schedulingConflict.title')
    return { submitError, isTimeRefused: true, schedulingConflictSuggestion: suggestion }
  }
  const diagnostic = resolveBookingError(getApiErrorCode(error), t)
  if (diagnostic) return { submitError: diagnostic.message, isTimeRefused: true, bookingDiagnostic: diagnostic }
  // The service's own message wins over this text. A plain `new Error('bug')` gets the general
  // line, not the word "bug".
  const fallback = isRetryableNetworkError(error) ? 'create.messages.connectionError' : 'create.messages.submitError'
  return { submitError: getApiErrorMessage(error, t(fallback)), ...(conflict && { isTimeRefused: true }) }
}
