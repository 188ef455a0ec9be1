/*
 * Pins down how the API error helpers read failures, with no request sent. `refusal` builds the
 * axios errors that carry an answer; the cases hand them to the helpers for texts, retries, codes,
 * field messages and invitations.
 */
import { AxiosError, AxiosHeaders, CanceledError } from 'axios'
import { expect, test } from 'vitest'
import { classifyJoinError, getApiErrorCode, getGiftRedeemErrorKey, readApiFieldErrors } from './api-error-classifiers'
import { FORBIDDEN_MESSAGE, getApiErrorMessage, getErrorToastText, isRetryableNetworkError } from './api-errors'

/**
 * The code ERR_BAD_RESPONSE counts neither as a lost line nor as a time-out, so the status on
 * `response` decides.
 */
function refusal(status: number, data?: unknown): AxiosError {
  const response = { status, data, statusText: '', headers: {}, config: { headers: new AxiosHeaders() } }
  return new AxiosError('Request failed', 'ERR_BAD_RESPONSE', undefined, undefined, response)
}

// Of two messages the screen takes the outer and the toast the inner. A blank one is trimmed to
// nothing and passed over.
test.each([
  ['a 403 without a Persian word', refusal(403, { message: 'Forbidden' }), FORBIDDEN_MESSAGE, FORBIDDEN_MESSAGE],
  ['a Persian 403', refusal(403, { message: ' دسترسی ندارید ' }), 'دسترسی ندارید', 'دسترسی ندارید'],
  ['two messages', refusal(400, { message: 'بیرونی', error: { message: 'درونی' } }), 'بیرونی', 'درونی'],
  ['a blank message', refusal(500, { message: '  ' }), 'نشد', 'Request failed'],
  ['no body', refusal(500), 'نشد', 'Request failed'],
])('reads the message of %s', (_, error, onScreen, inToast) => {
  expect(getApiErrorMessage(error, 'نشد')).toBe(onScreen)
  expect(getErrorToastText(error)).toBe(inToast)
})

test('tells a line that is down from a refusal and from a request given up', () => {
  const down = [new AxiosError('Network Error', 'ERR_NETWORK'), refusal(503), refusal(429), refusal(408)]
  expect(down.every(isRetryableNetworkError)).toBe(true)
  // A cancelled request has no response either, so without the `isCancel` check it would pass for
  // a lost line.
  expect([new CanceledError(), refusal(500), refusal(404), new Error('bug')].some(isRetryableNetworkError)).toBe(false)
})

test('reads codes and field messages only where they are what they should be', () => {
  expect(getApiErrorCode(refusal(409, { error: { code: 'TAKEN' } }))).toBe('TAKEN')
  expect(getApiErrorCode({ error: { code: 'TAKEN' } })).toBe('TAKEN')
  for (const error of [refusal(409, { error: { code: 7 } }), new AxiosError('Network Error'), 'TAKEN', null]) {
    expect(getApiErrorCode(error)).toBeNull()
  }
  expect(readApiFieldErrors(refusal(422, { error: { fields: { phone: ['تکراری است'] } } }))).toEqual({
    phone: ['تکراری است'],
  })
  // A string has entries too, one per character, so `fields` must be a record before it is walked.
  expect(readApiFieldErrors(refusal(422, { error: { fields: 'phone' } }))).toEqual({})
  expect(getGiftRedeemErrorKey(refusal(409, { error: { code: 'WALLET_GIFT_USED' } }))).toBe(
    'gift.errors.alreadyRedeemed',
  )
})

// A mismatch needs both status and wording: 410 with "phone" is still expired, and 409 without a
// telling word is generic.
test.each([
  [refusal(403, { message: 'Phone does not match' }), 'phone_mismatch'],
  [refusal(409, { message: 'شماره دیگری دعوت شده' }), 'phone_mismatch'],
  [refusal(410, { message: 'phone' }), 'expired'],
  [refusal(409, { message: 'Already a member' }), 'generic'],
  [new AxiosError('Network Error', 'ERR_NETWORK'), 'generic'],
])('classifies a refused invitation (%#)', (error, kind) => {
  expect(classifyJoinError(error)).toBe(kind)
})
