/*
 * Checks that a failed request becomes the right Persian sentence, both for sign-in in general and
 * for a password that was refused. Each case builds an error, gives it to one classifier and
 * compares the whole text, so a reworded translation must be changed here too.
 */
import { AxiosError, AxiosHeaders, type AxiosResponse } from 'axios'
import { expect, it } from 'vitest'
import { classifyAuthError, classifyPasswordError } from './auth-errors'

function refusal(status: number, message = ''): AxiosError {
  const config = { headers: new AxiosHeaders() }
  const response: AxiosResponse = { status, statusText: '', headers: {}, config, data: { message } }
  // The error code stays undefined, which leaves the status and the service's message as the only
  // things that tell these cases apart.
  return new AxiosError('Request failed', undefined, config, undefined, response)
}

const WRONG = 'رمز یا کد نادرست است.'
const GENERIC = 'خطایی رخ داد. دوباره تلاش کنید.'
const NO_PASSWORD = 'رمز عبور تنظیم نشده است. از کد یک‌بارمصرف یا بازیابی استفاده کنید.'

it.each([
  [refusal(401), WRONG],
  [refusal(403), 'حساب شما مسدود است. با پشتیبانی تماس بگیرید.'],
  [refusal(429), 'درخواست‌ها بیش از حد مجاز است. کمی بعد دوباره تلاش کنید.'],
  [refusal(500), GENERIC],
  [new AxiosError('Network Error', 'ERR_NETWORK'), GENERIC],
  [new Error('Identity check response was missing registered flag.'), GENERIC],
])('%o says %s', (error, message) => {
  expect(classifyAuthError(error)).toBe(message)
})

it.each([
  [refusal(401, 'Password is not set for this account'), NO_PASSWORD],
  [refusal(404, 'No password, sign in with OTP'), NO_PASSWORD],
  [refusal(401, 'password: برای این حساب تنظیم نشده است'), NO_PASSWORD],
  [refusal(401, 'Wrong password'), WRONG],
  [refusal(422, 'Password is not set'), GENERIC],
])('an account without a password is told from a wrong one: %o', (error, message) => {
  // Only 401 and 404 have their message read, so 422 stays generic although its text fits. "Wrong
  // password" names the password but holds no hint, so its 401 decides.
  expect(classifyPasswordError(error)).toBe(message)
})
