/*
 * Serves the signed-in user's notifications: the list, the unread count, a single one, and marking
 * one or all as read. The list, the count and read-all share one selection, so the businessId in
 * the query narrows them alike. Access to a single notification goes through an ownership check
 * first.
 */
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { type Endpoint, signedIn, type UserCall } from '../http/endpoint'
import { notFound } from '../http/refusal'
import type { StoredNotification } from '../salon'

/**
 * Drops userId, which is stored to find the owner but is not part of the answer.
 */
const toNotification = ({ userId, ...notification }: StoredNotification): Notification => notification

/** The user's own, newest first: of the asked business and of none. */
const listOwn = ({ salon, user, query }: UserCall) =>
  salon.notifications
    .where('userId', user.id)
    .filter(({ businessId }) => !businessId || !query.get('businessId') || businessId === query.get('businessId'))
    .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1))

function findOwn({ salon, user, id }: UserCall): StoredNotification {
  const notification = salon.notifications.get(id)
  // A missing notification and one of another user get the same answer, so the reply does not
  // reveal that the id exists.
  if (notification?.userId !== user.id) throw notFound()
  return notification
}

export const notificationEndpoints: readonly Endpoint[] = [
  signedIn('GET /notifications', (call) => listOwn(call).map(toNotification)),

  signedIn('GET /notifications/unread-count', (call) => ({
    count: listOwn(call).filter(({ isRead }) => !isRead).length,
  })),

  signedIn('GET /notifications/:id', (call) => toNotification(findOwn(call))),

  signedIn('POST /notifications/:id/read', (call) =>
    toNotification(call.salon.notifications.put({ ...findOwn(call), isRead: true })),
  ),

  signedIn('POST /notifications/read-all', (call) => {
    // The selection is a new array, so replacing records in the loop does not disturb it. With a
    // businessId in the query, the news of other businesses stays as it was.
    for (const notification of listOwn(call)) call.salon.notifications.put({ ...notification, isRead: true })
  }),
]
