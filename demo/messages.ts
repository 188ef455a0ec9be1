import type { NotificationDeliveryStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import type { PermissionCode } from './permissions'
import { newId, type Records, type Salon } from './salon'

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

/** An SMS on the business's account: it costs one credit, waits when there is none, and needs a number. */
export function sendSms(
  salon: Salon,
  businessId: string,
  type: string,
  recipientPhone: string | null | undefined,
): NotificationDeliveryStatus {
  const business = salon.businesses.get(businessId)
  if (!business || !recipientPhone) return 'skipped'
  const status = business.smsCredits > 0 ? 'sent' : 'pending'
  if (status === 'sent') salon.businesses.put({ ...business, smsCredits: business.smsCredits - 1 })
  salon.sms.put({ id: newId(), businessId, type, recipientPhone, status, sentAt: salon.clock.iso() })
  return status
}
