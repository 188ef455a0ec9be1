/*
 * Checks how a notification's raw error and status become text for the member. An error may be a
 * code, a code with a message after a colon, or plain text. Known codes read as a fixed sentence,
 * whatever their case, outer blanks or detail; otherwise the message is shown, or the code if
 * nothing follows the colon.
 */
import { expect, test } from 'vitest'
import { getNotificationErrorText, getNotificationStatusLabel, parseNotificationError } from './notification-delivery'

test.each([
  ['no_customer_phone', 'شماره موبایل مشتری ثبت نشده است.'],
  ['event_disabled: by the owner', 'این نوع اطلاع‌رسانی در تنظیمات غیرفعال است.'],
  [' SMS_PROVIDER_TIMEOUT : 30 s', 'پاسخ سامانه پیامک به‌موقع دریافت نشد.'],
  ['SMS_QUEUED_PENDING_CREDITS: در صف', 'در صف'],
  ['GATEWAY_DOWN:', 'GATEWAY_DOWN'],
  ['GATEWAY_DOWN', 'GATEWAY_DOWN'],
  [': خطا', ': خطا'],
  ['خط مشغول بود', 'خط مشغول بود'],
  [' ', null],
  [undefined, null],
])('the error "%s" reads "%s"', (error, text) => {
  expect(getNotificationErrorText(error)).toBe(text)
})

test('a code without a colon is one only when it is known', () => {
  expect(parseNotificationError('GATEWAY_DOWN')).toEqual({ code: null, message: 'GATEWAY_DOWN' })
  expect(parseNotificationError('GATEWAY_DOWN: later')).toEqual({ code: 'GATEWAY_DOWN', message: 'later' })
})

test('a delivery status that nobody knows shows as it came', () => {
  const notification = { channel: 'sms', status: 'sent' } as const
  expect(getNotificationStatusLabel(notification)).toBe('ارسال شد')
  // Parsing JSON lets a channel and status outside the declared types through.
  expect(getNotificationStatusLabel(JSON.parse('{"channel":"fax","status":"bounced"}'))).toBe('bounced')
})
