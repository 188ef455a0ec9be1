import { isNonBlankText } from '@/session/query-helpers'
import { toPersianDigits } from '@/shared/digits'
import { NotificationType } from '@/shared/lib/api/openapi/enumerations'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { i18n } from '@/texts'

interface NotificationTarget {
  path: string
  /** The business that the page belongs to, where one is named. */
  businessId?: string | null
}

/** A bulk message that waits for a look, a visit, or else the list of all. */
export function getNotificationTarget({ type, metadata, businessId }: Notification): NotificationTarget {
  const { campaignId, appointmentId, businessId: named } = metadata ?? {}
  if (type === NotificationType.SMS_CAMPAIGN_REVIEW && isNonBlankText(campaignId)) {
    return { path: `/customers/sms-campaigns/${campaignId}`, businessId: isNonBlankText(named) ? named : businessId }
  }
  return { path: appointmentId ? `/appointments/${appointmentId}` : '/notifications' }
}

/** The list of all lets her press these alone, the bell's sheet every one. */
export const opensFromList = ({ type }: Notification): boolean =>
  type === NotificationType.PERSONNEL_INVITE || type === NotificationType.SMS_CAMPAIGN_REVIEW

/** Whether it leads into a business that she has left since. While nobody has read the list, she may still be in it. */
export function isAboutLostBusiness(notification: Notification, own: readonly Pick<BusinessSummary, 'id'>[]): boolean {
  const { businessId } = getNotificationTarget(notification)
  return Boolean(businessId) && own.length > 0 && !own.some(({ id }) => id === businessId)
}

const MINUTES_PER_HOUR = 60
const MINUTES_PER_DAY = 1440

export function formatNotificationAge(createdAt: string, now = Date.now()): string {
  const minutes = Math.floor((now - Date.parse(createdAt)) / 60_000)
  const count = (unit: number) => ({ count: toPersianDigits(Math.floor(minutes / unit)) })
  if (minutes < 1) return i18n.t('notifications:justNow')
  if (minutes < MINUTES_PER_HOUR) return i18n.t('notifications:minutesAgo', count(1))
  if (minutes < MINUTES_PER_DAY) return i18n.t('notifications:hoursAgo', count(MINUTES_PER_HOUR))
  return i18n.t('notifications:daysAgo', count(MINUTES_PER_DAY))
}
