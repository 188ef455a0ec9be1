import { type AxiosError, isAxiosError, isCancel } from 'axios'
import { isRecord } from '../../record'

export const FORBIDDEN_MESSAGE = 'شما اجازه این کار را ندارید.'
export const CONNECTION_ERROR_MESSAGE = 'خطا در ارتباط با سرور. لطفاً دوباره تلاش کنید.'

/** A request that failed, with or without an answer. One that the app itself gave up is no failure. */
export function isHttpRequestError(error: unknown): error is AxiosError {
  return isAxiosError(error) && !isCancel(error)
}

export const getHttpStatus = (error: unknown): number | undefined =>
  isHttpRequestError(error) ? error.response?.status : undefined

const hasStatus = (error: unknown, statuses: number[]) => statuses.includes(getHttpStatus(error) ?? 0)

export const isNetworkError = (error: unknown): boolean =>
  isHttpRequestError(error) && (error.code === 'ERR_NETWORK' || !error.response)

export const isTimeoutError = (error: unknown): boolean =>
  isHttpRequestError(error) && error.code === 'ECONNABORTED' && error.message.toLowerCase().includes('timeout')

export const isRetryableStatus = (error: unknown): boolean => hasStatus(error, [408, 429, 502, 503, 504])

/** The line or the service is down for the moment; asking again may help. */
export const isRetryableNetworkError = (error: unknown): boolean =>
  isNetworkError(error) || isTimeoutError(error) || isRetryableStatus(error)

/** No answer, a time-out or a fault of the service: the write may have been carried out, or not. */
export const isOutcomeUnknown = (error: unknown): boolean =>
  isNetworkError(error) || hasStatus(error, [408]) || (getHttpStatus(error) ?? 0) >= 500

/** The service has said no. What was sent would be refused again as it stands. */
export const isRefusal = (error: unknown): boolean => {
  const status = getHttpStatus(error) ?? 0
  return status >= 400 && status < 500 && !isRetryableStatus(error)
}

/** Asking again would get the same refusal. */
export const isNonRetryableQueryStatus = (error: unknown): boolean => hasStatus(error, [401, 403, 404, 422])

const readText = (value: unknown): string | undefined => (typeof value === 'string' && value.trim()) || undefined

/** The service writes its message in one of two places, and some answers fill both. */
function readMessages(error: AxiosError): { top?: string; inner?: string } {
  const body = error.response?.data
  if (!isRecord(body)) return {}
  return { top: readText(body.message), inner: isRecord(body.error) ? readText(body.error.message) : undefined }
}

function extractApiErrorText(error: AxiosError): string | undefined {
  const { top, inner } = readMessages(error)
  return top ?? inner
}

/** A refusal that isn't written in Persian was written for developers. */
const toForbiddenText = (text: string | undefined): string =>
  text && /[\u0600-\u06ff]/.test(text) ? text : FORBIDDEN_MESSAGE

/** What a screen shows for a failed call; `fallback` says it in the screen's own words. */
export function getApiErrorMessage(error: unknown, fallback: string): string {
  if (!isHttpRequestError(error)) return fallback
  const text = extractApiErrorText(error)
  return getHttpStatus(error) === 403 ? toForbiddenText(text) : (text ?? fallback)
}

export function getErrorToastText(error: AxiosError): string {
  const { top, inner } = readMessages(error)
  if (getHttpStatus(error) === 403) return toForbiddenText(inner ?? top)
  return inner ?? top ?? readText(error.message) ?? CONNECTION_ERROR_MESSAGE
}

export class SessionRevokeInProgressError extends Error {
  override name = 'SessionRevokeInProgressError'
  override message = 'Session revoke in progress'
}

/** What one user began is not carried on in the name of the next. */
export class SessionOverError extends Error {
  override name = 'SessionOverError'
  override message = 'The session in which this began is over'
}

export class RefreshAccessTokenMissingError extends Error {
  override name = 'RefreshAccessTokenMissingError'
  override message = 'Refresh token response did not include access and refresh tokens'
}

export class RefreshTokenMissingError extends Error {
  override name = 'RefreshTokenMissingError'
  override message = 'No refresh token is stored'
}

export class RefreshAbortedError extends Error {
  override name = 'RefreshAbortedError'
  override message = 'Access token refresh aborted'
}

export class SessionBootstrapConnectionError extends Error {
  override name = 'SessionBootstrapConnectionError'
  override message = 'Session bootstrap connection issue'
}
