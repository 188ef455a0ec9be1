/*
 * Turns the delivery record of a message about a visit into words and a colour for the screen. The
 * raw error is first split into a code and a message, and the code is then looked up in the two
 * lists above the helpers: a known one gets a translated line, and otherwise the server's own
 * message is shown. Channel and status labels go through `serverLabel`, apart from that path.
 */
import type { AppointmentNotification } from '@/shared/lib/api/openapi/records/appointments'
import { i18n } from '@/texts'
import { serverLabel } from '@/texts/server-label'

/** Why a message about a visit was not sent at all. */
export const NOTIFICATION_REASON_CODES = [
  'no_customer_phone',
  'no_owner_phone',
  'no_owner_email',
  'no_sms_service',
  'no_email_service',
  'notification_service_unavailable',
  'not_implemented',
  'event_disabled',
  'development_skipped',
  'silence_deferred',
  'insufficient_balance_or_flush_pending',
  'cancelled_by_customer_no_sms',
  'terminal_appointment_status',
] as const

/** What went wrong on the way of an SMS. */
export const NOTIFICATION_SMS_ERROR_CODES = [
  'SMS_INSUFFICIENT_BALANCE',
  'SMS_BALANCE_CHECK_FAILED',
  'SMS_PROVIDER_NOT_AVAILABLE',
  'SMS_PROVIDER_SEND_FAILED',
  'SMS_PROVIDER_TIMEOUT',
  'SMS_INVALID_PHONE_NUMBER',
  'SMS_MESSAGE_TOO_LONG',
  'SMS_MESSAGE_EMPTY',
  'SMS_RATE_LIMIT_EXCEEDED',
  'SMS_SPAM_DETECTED',
  'SMS_TOO_MANY_REQUESTS',
  'SMS_TRANSACTION_NOT_FOUND',
  'SMS_TRANSACTION_ALREADY_PROCESSED',
  'SMS_TRANSACTION_FAILED',
  'SMS_SENDING_SUSPENDED',
  'SMS_UNKNOWN_ERROR',
  'SMS_SERVICE_UNAVAILABLE',
] as const

/**
 * Gives back the matching list member instead of a boolean, so the result has the narrow type that
 * the translation key is built from. A null code matches nothing.
 */
const findReason = (code: string | null) => NOTIFICATION_REASON_CODES.find((known) => known === code)
const findSmsError = (code: string | null) => NOTIFICATION_SMS_ERROR_CODES.find((known) => known === code)
const isKnownCode = (text: string): boolean => Boolean(findReason(text) ?? findSmsError(text))

/**
 * One case throughout and at least two characters, so "Error: no route" isn't split: "Error" mixes
 * cases, and the whole text stays a message.
 */
const CODE_PATTERN = /^([A-Z][A-Z0-9_]+|[a-z][a-z0-9_]+)$/

/** A delivery's error is a code, a message, or a code with a colon and a message. */
export function parseNotificationError(error: string | null | undefined): {
  code: string | null
  message: string | null
} {
  const text = error?.trim() ?? ''
  const colon = text.indexOf(':')
  // Without a colon `indexOf` gives -1, and `slice(0, -1)` would take the text less its last
  // letter for a code. The zero makes the candidate empty, which the pattern refuses.
  const candidate = text.slice(0, Math.max(0, colon)).trim()
  // "SMS_PROVIDER_TIMEOUT: no answer" gives that code and "no answer". The code needn't be a known
  // one here, and only the first colon divides.
  if (CODE_PATTERN.test(candidate)) return { code: candidate, message: text.slice(colon + 1).trim() || null }
  // With no code before a colon, the text counts as a code only if it is listed, since a one-word
  // message would fit the pattern too.
  return isKnownCode(text) ? { code: text, message: null } : { code: null, message: text || null }
}

/** The line that says why a message did not go out. */
export function getNotificationErrorText(error: string | null | undefined): string | null {
  const { code, message } = parseNotificationError(error)
  const reason = findReason(code)
  if (reason) return i18n.t(`appointments:detailMeta.notificationReason.${reason}`)
  const smsError = findSmsError(code)
  if (smsError) return i18n.t(`appointments:detailMeta.notificationSmsError.${smsError}`)
  // An unknown code shows only when no message came with it; an empty error gives null.
  return message ?? code
}

export const getNotificationChannelLabel = ({ channel }: AppointmentNotification): string =>
  serverLabel('appointments:detailMeta.notificationChannel', channel)

export const getNotificationStatusLabel = ({ status }: AppointmentNotification): string =>
  serverLabel('appointments:detailMeta.notificationStatus', status)

const STATUS_COLORS = new Map<string, string>([
  ['sent', 'text-settled'],
  ['pending', 'text-waiting'],
  ['failed', 'text-danger'],
])

export const getNotificationStatusColor = ({ status }: AppointmentNotification): string =>
  STATUS_COLORS.get(status) ?? 'text-ink-3'
