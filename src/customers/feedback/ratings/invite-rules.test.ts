/*
 * Fixes the rules for reading an invitation: its tone, whether it needs or allows a follow-up, its
 * labels, and what is sent when it is resolved.
 */
import { expect, test } from 'vitest'
import {
  canFollowUp,
  feedbackFailureReasonLabel,
  feedbackRatingTone,
  feedbackStatusLabel,
  formatMoment,
  isAnswered,
  needsFollowUp,
  toResolution,
} from './invite-rules'

// The first two rows hold the order of the checks: a 3 stays neutral even when marked
// dissatisfied. With no rating at all, the mark alone decides.
test.each([
  [3, true, 'neutral'],
  [5, true, 'destructive'],
  [2, false, 'destructive'],
  [4, false, 'primary'],
  [null, false, 'neutral'],
  [null, true, 'destructive'],
])('a rating of %s, dissatisfied: %s, is %s', (rating, isDissatisfied, tone) => {
  expect(feedbackRatingTone({ rating, isDissatisfied })).toBe(tone)
})

// The second row is where the two rules part: with no follow-up status there is no hint, yet the
// buttons are offered. The last shows that a rating of 1 without the dissatisfied mark brings
// neither.
test.each([
  [{ isDissatisfied: true, followUpStatus: 'open' }, true, true],
  [{ isDissatisfied: true }, false, true],
  [{ isDissatisfied: true, followUpStatus: 'handled' }, false, false],
  [{ isDissatisfied: true, followUpStatus: 'open', resolvedAt: '2026-05-10T06:30:00Z' }, false, false],
  [{ rating: 1, followUpStatus: 'open' }, false, false],
])('%o: hint in the row %s, buttons in the sheet %s', (invite, hint, buttons) => {
  expect([needsFollowUp(invite), canFollowUp(invite)]).toEqual([hint, buttons])
})

test("the service's words come first, then our own, then the bare code", () => {
  expect(feedbackStatusLabel('failed', 'نرسید')).toBe('نرسید')
  // An empty label from the service counts as none, so our own word steps in.
  expect(feedbackStatusLabel('failed', '')).toBe('ناموفق')
  expect(feedbackStatusLabel('expired')).toBe('expired')
  expect(feedbackFailureReasonLabel(null, 'خط مسدود است')).toBe('خط مسدود است')
  expect(feedbackFailureReasonLabel('no_customer_phone')).toBe('شماره تماس مشتری ثبت نشده است')
  expect(feedbackFailureReasonLabel('blocked')).toBe('blocked')
  expect(feedbackFailureReasonLabel(undefined)).toBeNull()
})

test('an invitation counts as answered by its status or by its rating', () => {
  expect(isAnswered({ status: 'pending' })).toBe(false)
  expect(isAnswered({ status: 'submitted' })).toBe(true)
  expect(isAnswered({ status: 'unresolved', rating: 1 })).toBe(true)
})

test('a note of spaces is not sent, and a missing moment is not shown', () => {
  // toStrictEqual tells `{}` from an object whose `resolutionNote` is undefined, so the key itself
  // has to be absent.
  expect([toResolution(' \n'), toResolution(' تماس گرفتیم ')]).toStrictEqual([{}, { resolutionNote: 'تماس گرفتیم' }])
  expect(formatMoment(undefined)).toBe('')
})
