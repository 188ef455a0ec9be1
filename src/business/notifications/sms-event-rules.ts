/*
 * Holds the pure rules behind the notification switches: the right an event needs, the text of its
 * template, and the updates to send or to put into the cached list.
 */
import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'
import { SmsEventState } from '@/shared/lib/api/openapi/enumerations'
import type { SmsEvent } from '@/shared/lib/api/openapi/records/notifications'

/**
 * Matches anywhere and in any case. 'deactive' stands by itself because 'inactive' doesn't cover
 * it.
 */
const SMS_REMINDER_EVENT_PATTERN = /reminder|birth|inactive|maintenance|deactive/i

const isReminderSmsEvent = (eventKey: string): boolean => SMS_REMINDER_EVENT_PATTERN.test(eventKey)

export const getSmsEventPermission = (eventKey: string): PermissionCode =>
  isReminderSmsEvent(eventKey)
    ? PERMISSIONS.SMS_AUTOMATION_REMINDERS_MANAGE
    : PERMISSIONS.SMS_AUTOMATION_TRANSACTIONAL_MANAGE

/**
 * Turns a written backslash and n into a real line break; null and undefined give an empty text.
 */
export const formatSmsTemplate = (template: string | null | undefined): string =>
  (template ?? '').replaceAll('\\n', '\n')

const SMS_SILENCE_WINDOW_START = '22:00'
const SMS_SILENCE_WINDOW_END = '08:00'

/**
 * Spreading false adds nothing, so switching off carries no hours.
 */
export const toSilenceWindowUpdate = (isOn: boolean) => ({
  smsSilenceWindowEnabled: isOn,
  ...(isOn && { smsSilenceWindowStart: SMS_SILENCE_WINDOW_START, smsSilenceWindowEnd: SMS_SILENCE_WINDOW_END }),
})

export interface SmsEventSwitch {
  eventKey: string
  isEnabled: boolean
}

/** The answered event holds; an answer without one means that it is as was asked. */
export function applySmsEventUpdate(
  events: readonly SmsEvent[],
  { eventKey, isEnabled }: SmsEventSwitch,
  answered: SmsEvent | null | undefined,
): SmsEvent[] {
  // Matched by the answer's own key; if no event has it, the list keeps its content.
  if (answered) return events.map((event) => (event.key === answered.key ? answered : event))
  const status = isEnabled ? SmsEventState.Enabled : SmsEventState.Disabled
  return events.map((event) => (event.key === eventKey ? { ...event, status } : event))
}
