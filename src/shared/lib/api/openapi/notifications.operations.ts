/*
 * Describes reading notifications, counting the unread ones and marking one or all as read. Single
 * notifications go by id in the path.
 */
import { ApiOperations, data, query } from './operation'
import type { Notification } from './records/notifications'

/**
 * Here the business is an optional query field, not part of the path; axios omits it when
 * undefined.
 */
interface InBusiness {
  businessId?: string
}

export class NotificationsApi extends ApiOperations {
  listNotifications = this.operation('GET', '/v1/notifications', query<InBusiness>(), data<Notification[]>())
  getNotificationUnreadCount = this.operation('GET', '/v1/notifications/unread-count', query<InBusiness>(), data<{ count: number }>())
  getNotification = this.operation('GET', '/v1/notifications/{id}', data<Notification>())
  markNotificationAsRead = this.operation('POST', '/v1/notifications/{id}/read')
  markAllNotificationsAsRead = this.operation('POST', '/v1/notifications/read-all', query<InBusiness>())
}
