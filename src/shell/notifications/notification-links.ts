import type { NavigateFunction } from 'react-router'
import { isNonBlankText } from '@/session/query-helpers'
import { useWorkspaceStore } from '@/session/workspace.store'
import { toPersianDigits } from '@/shared/digits'
import { NotificationType } from '@/shared/lib/api/openapi/enumerations'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { i18n } from '@/texts'

/** The bulk message that waits for a look, and the business that it belongs to. */
function getCampaignReviewLink({ type, metadata, businessId }: Notification) {
  const campaignId = metadata?.campaignId
  if (type !== NotificationType.SMS_CAMPAIGN_REVIEW || !isNonBlankText(campaignId)) return null
  return {
    path: `/customers/sms-campaigns/${campaignId}`,
    businessId: (isNonBlankText(metadata?.businessId) ? metadata.businessId : businessId) ?? null,
  }
}

/** The business that it leads into, if it names one. */
export const getLinkedBusinessId = (notification: Notification): string | null =>
  getCampaignReviewLink(notification)?.businessId ?? null

/** Whether it leads into a business that she has left since. While nobody has read the list, she may still be in it. */
export function isAboutLostBusiness(notification: Notification, own: readonly Pick<BusinessSummary, 'id'>[]): boolean {
  const businessId = getLinkedBusinessId(notification)
  return Boolean(businessId) && own.length > 0 && !own.some(({ id }) => id === businessId)
}

/** Opens the bulk message that a notification is about, in its own business. False when it is about none. */
export function openNotificationDeepLink(
  notification: Notification,
  navigate: NavigateFunction,
  currentBusinessId: string | null,
): boolean {
  const link = getCampaignReviewLink(notification)
  if (!link) return false
  if (link.businessId && link.businessId !== currentBusinessId) {
    useWorkspaceStore.getState().selectBusinessId(link.businessId)
  }
  navigate(link.path)
  return true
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
