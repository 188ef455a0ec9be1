import { expect, test, vi } from 'vitest'
import { useWorkspaceStore } from '@/session/workspace.store'
import { NotificationType } from '@/shared/lib/api/openapi/enumerations'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { formatNotificationAge, isAboutLostBusiness, openNotificationDeepLink } from './notification-links'

const createdAt = '2026-05-10T06:30:00.000Z'

test.each([
  [-5, 'همین الان'],
  [1, '۱ دقیقه پیش'],
  [59, '۵۹ دقیقه پیش'],
  [60, '۱ ساعت پیش'],
  [1440, '۱ روز پیش'],
])('%i minutes later a message reads "%s"', (minutes, text) => {
  expect(formatNotificationAge(createdAt, Date.parse(createdAt) + minutes * 60_000)).toBe(text)
})

test('a bulk message opens in its own business; without one named, nothing opens', () => {
  const type = NotificationType.SMS_CAMPAIGN_REVIEW
  const review: Notification = { id: '1', type, title: '', message: '', createdAt, isRead: false, businessId: 'b' }
  const navigate = vi.fn()
  expect(openNotificationDeepLink({ ...review, metadata: { campaignId: ' ' } }, navigate, 'a')).toBe(false)
  expect(openNotificationDeepLink({ ...review, metadata: { campaignId: '7' } }, navigate, 'a')).toBe(true)
  expect(navigate.mock.calls).toEqual([['/customers/sms-campaigns/7']])
  expect(useWorkspaceStore.getState().currentBusinessId).toBe('b')
})

test('a bulk message is out of reach once its business is known to be left', () => {
  const about: Notification = {
    id: '1',
    title: '',
    message: '',
    createdAt,
    isRead: false,
    type: 'OTHER',
    businessId: 'b',
  }
  const review = { ...about, type: NotificationType.SMS_CAMPAIGN_REVIEW, metadata: { campaignId: '7' } }
  expect(isAboutLostBusiness(review, [{ id: 'a' }])).toBe(true)
  expect(isAboutLostBusiness(review, [{ id: 'a' }, { id: 'b' }])).toBe(false)
  expect(isAboutLostBusiness(review, [])).toBe(false)
  expect(isAboutLostBusiness(about, [{ id: 'a' }])).toBe(false)
})
