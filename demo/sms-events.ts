/*
 * Lists the text messages a salon sends by itself and keeps, per business, whether each is
 * switched on. SMS_EVENTS is fixed data in code, while the switches are rows in a table of the
 * given records. A row exists just for an event that was switched at least once, and reading falls
 * back to "on" without one.
 */
import type { SmsEvent } from '@/shared/lib/api/openapi/records/notifications'
import { defineTable, type Records } from './salon'

export interface SmsEventKind extends Pick<SmsEvent, 'key' | 'name' | 'description'> {
  /**
   * The placeholders have single braces, so the campaign token pattern in sms/audiences.ts, which
   * wants double ones, does not match them.
   */
  lines: readonly string[]
  /** Its type in the usage log, where that is not its key. */
  loggedAs?: string
}

/** What a salon writes to its customers by itself. */
export const SMS_EVENTS: readonly SmsEventKind[] = [
  {
    key: 'appointment_confirmation',
    name: 'تأیید نوبت',
    description: 'وقتی نوبتی ثبت، تأیید یا جابجا می‌شود',
    lines: ['{name} عزیز، نوبت شما ثبت شد.', '{date}، ساعت {time}', '{salon}'],
  },
  {
    key: 'appointment_cancellation',
    name: 'لغو نوبت',
    description: 'وقتی سالن نوبتی را لغو می‌کند',
    lines: ['{name} عزیز، نوبت {date} شما لغو شد.', '{salon}'],
    loggedAs: 'system',
  },
  {
    key: 'appointment_rejection',
    name: 'رد درخواست نوبت',
    description: 'وقتی نوبت آنلاین پذیرفته نمی‌شود',
    lines: ['{name} عزیز، برای {date} جای خالی نداریم. لطفاً زمان دیگری انتخاب کنید.', '{salon}'],
    loggedAs: 'system',
  },
  {
    key: 'reminder',
    name: 'یادآوری نوبت',
    description: 'یک روز پیش از نوبت',
    lines: ['{name} عزیز، فردا ساعت {time} منتظر شما هستیم.', '{salon}'],
  },
  {
    key: 'maintenance_reminder',
    name: 'یادآوری ترمیم',
    description: 'وقتی زمان ترمیم مشتری می‌رسد',
    lines: ['{name} عزیز، وقت {service} شما رسیده است.', '{salon}'],
    loggedAs: 'reminder',
  },
  {
    key: 'feedback',
    name: 'نظرسنجی',
    description: 'پس از انجام خدمات',
    lines: ['{name} عزیز، از خدمات ما راضی بودید؟', '{link}', '{salon}'],
  },
]

export const findSmsEvent = (key: string) => SMS_EVENTS.find((event) => event.key === key)

/** An event is on until a business switches it off. */
const switches = defineTable<{ id: string; isOn: boolean }>()

/**
 * The key is not looked up in SMS_EVENTS, so one that is not listed there also reads as on.
 */
export const isSmsEventOn = (records: Records, businessId: string, key: string): boolean =>
  switches(records).get(`${businessId}:${key}`)?.isOn ?? true

/**
 * Writes under the same joined id that isSmsEventOn reads, such as "toranj:reminder"; change the
 * two together or a switch will seem to have no effect.
 */
export function switchSmsEvent(records: Records, businessId: string, key: string, isOn: boolean): void {
  switches(records).put({ id: `${businessId}:${key}`, isOn })
}
