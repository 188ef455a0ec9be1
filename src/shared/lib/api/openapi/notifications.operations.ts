import { ApiOperations, query } from './operation'

export class NotificationsApi extends ApiOperations {
  listNotifications = this.operation('GET', '/v1/notifications', query())
  getNotificationUnreadCount = this.operation('GET', '/v1/notifications/unread-count', query())
  getNotification = this.operation('GET', '/v1/notifications/{id}')
  markNotificationAsRead = this.operation('POST', '/v1/notifications/{id}/read')
  markAllNotificationsAsRead = this.operation('POST', '/v1/notifications/read-all', query())
}
