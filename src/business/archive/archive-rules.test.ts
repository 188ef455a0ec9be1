/*
 * Pins the plain rules of archiving in three tables: how a refusal is classified, when a typed
 * name counts as the business name, and which reason text is sent. Nothing is rendered or
 * requested.
 */
import { expect, test } from 'vitest'
import { classifyArchiveConflict } from './archive-conflict'
import { getArchiveReasonText, isBusinessNameConfirmed } from './archive-steps'

// The first row has both a visit and a payment word, which fixes their order of precedence.
test.each([
  [{ message: 'پرداخت', details: { upcomingAppointments: [{ id: 'a' }] } }, 'UPCOMING_APPOINTMENTS'],
  [{ code: 'OPEN_CHECKOUT', message: 'No', details: { upcomingAppointments: [] } }, 'PAYMENT_SESSION'],
  [{ message: 'A Payment Session is open' }, 'PAYMENT_SESSION'],
  [{ message: 'یک پرداخت باز است' }, 'PAYMENT_SESSION'],
  [{ message: 'نمی‌شود', details: { upcomingAppointments: 3 } }, 'UNKNOWN'],
])('the refusal %j is %s', (refusal, kind) => {
  expect(classifyArchiveConflict(refusal)).toBe(kind)
})

// Digit style, half-spaces and extra blanks are forgiven, a mere beginning of the name is not, and
// a blank name can't be confirmed even by blank input.
test.each([
  [' سالن 24 ', 'سالن ۲۴', true],
  ['ناخن سرای یاس', 'ناخن‌سرای  یاس', true],
  ['سالن', 'سالن ۲۴', false],
  ['', ' ', false],
])('"%s" confirms "%s": %s', (typed, name, isConfirmed) => {
  expect(isBusinessNameConfirmed(typed, name)).toBe(isConfirmed)
})

// Free text counts only with `other`.
test.each([
  ['salon_closure', 'چیز دیگر', 'تعطیلی سالن یا پایان فعالیت'],
  ['other', ' مهاجرت ', 'مهاجرت'],
  ['other', '  ', ''],
  [null, 'مهاجرت', ''],
] as const)('the reason %s with "%s" is sent as "%s"', (reason, otherReason, text) => {
  expect(getArchiveReasonText({ reason, otherReason })).toBe(text)
})
