import type { AppointmentNotification } from '@/shared/lib/api/openapi/records/appointments'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { DAY_MS, HOUR_MS, MINUTE_MS, startOfTehranDay } from './clock'
import type { PermissionCode } from './permissions'
import { defineTable, newId, type Records, type Salon, type StoredBusiness, type StoredSms } from './salon'
import { findSmsEvent, isSmsEventOn } from './sms-events'

/** Tells the members of a business who hold the right; the bell in their header shows it. */
export function notifyMembers(
  records: Records,
  businessId: string,
  code: PermissionCode,
  news: Pick<Notification, 'type' | 'title' | 'message' | 'createdAt' | 'metadata'>,
): void {
  for (const { userId, isActive, permissions } of records.members.where('businessId', businessId)) {
    if (!isActive || !permissions.includes(code)) continue
    records.notifications.put({ id: newId(), userId, businessId, isRead: false, ...news })
  }
}

export type SmsOutcome = Required<Pick<AppointmentNotification, 'status' | 'error'>>

/** What waits for the end of the silence window. Its id is that of the delivery. */
export const heldSms = defineTable<Omit<StoredSms, 'status' | 'sentAt'> & { dueAt: number }>()

/** The end of the business's silence window, while it lasts. */
export function findSilenceEnd({ settings }: StoredBusiness, now: number): number | null {
  if (!settings.smsSilenceWindowEnabled) return null
  const next = (time: string) => {
    const [hours = 0, minutes = 0] = time.split(':').map(Number)
    const today = startOfTehranDay(now) + hours * HOUR_MS + minutes * MINUTE_MS
    return today > now ? today : today + DAY_MS
  }
  const end = next(settings.smsSilenceWindowEnd ?? '08:00')
  return end < next(settings.smsSilenceWindowStart ?? '22:00') ? end : null
}

/** Costs one credit, and waits when there is none. */
export function chargeSms(salon: Salon, message: Omit<StoredSms, 'status'>): SmsOutcome {
  const business = salon.businesses.get(message.businessId)
  if (!business || business.smsCredits <= 0) {
    salon.sms.put({ ...message, status: 'pending' })
    return { status: 'pending', error: 'insufficient_balance_or_flush_pending' }
  }
  salon.businesses.put({ ...business, smsCredits: business.smsCredits - 1 })
  salon.sms.put({ ...message, status: 'sent' })
  return { status: 'sent', error: null }
}

/**
 * An SMS on the business's account. A `kind` that is the key of an SMS event is an automatic message to a customer:
 * it obeys its switch and the silence window.
 */
export function sendSms(
  salon: Salon,
  businessId: string,
  kind: string,
  recipientPhone: string | null | undefined,
  id = newId(),
): SmsOutcome {
  const business = salon.businesses.get(businessId)
  if (!business || !recipientPhone) return { status: 'skipped', error: 'no_customer_phone' }
  const event = findSmsEvent(kind)
  if (event && !isSmsEventOn(salon, businessId, kind)) return { status: 'skipped', error: 'event_disabled' }
  const message = { id, businessId, type: event?.loggedAs ?? kind, recipientPhone }
  const dueAt = event && findSilenceEnd(business, salon.clock.now())
  if (!dueAt) return chargeSms(salon, { ...message, sentAt: salon.clock.iso() })
  heldSms(salon).put({ ...message, dueAt })
  return { status: 'pending', error: 'silence_deferred' }
}
