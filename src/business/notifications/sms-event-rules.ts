import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'
import { SmsEventState } from '@/shared/lib/api/openapi/enumerations'
import type { SmsEvent } from '@/shared/lib/api/openapi/records/notifications'

const SMS_REMINDER_EVENT_PATTERN = /reminder|birth|inactive|maintenance|deactive/i

export const getSmsEventPermission = (eventKey: string): PermissionCode =>
  SMS_REMINDER_EVENT_PATTERN.test(eventKey)
    ? PERMISSIONS.SMS_AUTOMATION_REMINDERS_MANAGE
    : PERMISSIONS.SMS_AUTOMATION_TRANSACTIONAL_MANAGE

export const formatSmsTemplate = (template: string): string => template.replaceAll('\\n', '\n')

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
  if (answered) return events.map((event) => (event.key === answered.key ? answered : event))
  const status = isEnabled ? SmsEventState.Enabled : SmsEventState.Disabled
  return events.map((event) => (event.key === eventKey ? { ...event, status } : event))
}
