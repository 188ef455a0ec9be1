/*
 * Checks the pure helpers behind notifications: the wording of their age, the page they lead to
 * and whether their business has been left.
 */
import { expect, test } from 'vitest'
import { NotificationType } from '@/shared/lib/api/openapi/enumerations'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { formatNotificationAge, getNotificationTarget, isAboutLostBusiness } from './notification-links'

const createdAt = '2026-05-10T06:30:00.000Z'

test.each([
  [-5, 'همین الان'],
  [1, '۱ دقیقه پیش'],
  [59, '۵۹ دقیقه پیش'],
  [60, '۱ ساعت پیش'],
  [1440, '۱ روز پیش'],
])('%i minutes later a message reads "%s"', (minutes, text) => {
  // Passing `now` keeps the clock out of it. A time 5 minutes ahead gives -5, which is below 1 and
  // so reads as just now.
  expect(formatNotificationAge(createdAt, Date.parse(createdAt) + minutes * 60_000)).toBe(text)
})

const about: Notification = {
  id: '1',
  title: '',
  message: '',
  createdAt,
  isRead: false,
  type: 'OTHER',
  businessId: 'b',
}
/**
 * Its metadata names no business, so the target falls back to the notification's own `b`.
 */
const review = { ...about, type: NotificationType.SMS_CAMPAIGN_REVIEW, metadata: { campaignId: '7' } }

test.each<[Notification, ReturnType<typeof getNotificationTarget>]>([
  [review, { path: '/customers/sms-campaigns/7', businessId: 'b' }],
  [
    { ...review, metadata: { campaignId: '7', businessId: 'c' } },
    { path: '/customers/sms-campaigns/7', businessId: 'c' },
  ],
  [{ ...review, metadata: { campaignId: ' ' } }, { path: '/notifications' }],
  [{ ...about, metadata: { appointmentId: '8' } }, { path: '/appointments/8' }],
  [{ ...about, metadata: null }, { path: '/notifications' }],
])('%j leads to %j', (notification, target) => {
  expect(getNotificationTarget(notification)).toEqual(target)
})

test('a bulk message is out of reach once its business is known to be left', () => {
  expect(isAboutLostBusiness(review, [{ id: 'a' }])).toBe(true)
  expect(isAboutLostBusiness(review, [{ id: 'a' }, { id: 'b' }])).toBe(false)
  // An empty list counts as not yet read, so nothing is held to be lost.
  expect(isAboutLostBusiness(review, [])).toBe(false)
  // This one carries business `b` too, but its target is the general list, which names no
  // business.
  expect(isAboutLostBusiness(about, [{ id: 'a' }])).toBe(false)
})
