import '@/texts/payment'
import { getApiErrorMessage, isHttpRequestError } from '@/shared/lib/api/api-errors'
import { i18n } from '@/texts'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'

export type CheckoutErrorCode =
  | 'session'
  | 'forbidden'
  | 'invalid'
  | 'conflict'
  | 'rateLimit'
  | 'offline'
  | 'timeout'
  | 'server'
  | 'storage'
  | 'browser'
  | 'redirect'
  | 'changed'

const CODE_BY_REASON: Record<CheckoutFlowError['reason'], CheckoutErrorCode> = {
  browser: 'browser',
  storage: 'storage',
  redirect: 'redirect',
  invalidResponse: 'server',
  changed: 'changed',
  unsent: 'offline',
}
const TIMEOUT_CODES = ['ECONNABORTED', 'ETIMEDOUT']
const OFFLINE_CODES = ['ERR_NETWORK', 'ECONNREFUSED', 'ENOTFOUND', 'ECONNRESET', 'EAI_AGAIN']

const CODE_BY_STATUS: Record<number, CheckoutErrorCode> = {
  400: 'invalid',
  401: 'session',
  403: 'forbidden',
  404: 'invalid',
  409: 'conflict',
  410: 'invalid',
  422: 'invalid',
  429: 'rateLimit',
}

export function classifyCheckoutError(error: unknown): CheckoutErrorCode {
  if (error instanceof CheckoutFlowError) return CODE_BY_REASON[error.reason]
  if (!isHttpRequestError(error)) return 'server'
  const { code = '', response } = error
  if (TIMEOUT_CODES.includes(code)) return 'timeout'
  if (OFFLINE_CODES.includes(code) || !response) return 'offline'
  return CODE_BY_STATUS[response.status] ?? 'server'
}

/** One toast for all that is told of a purchase: what was said of one press must not stand above the outcome of the next. */
export const NEWS = { id: 'checkout' }

export const describeCheckoutErrorCode = (code: CheckoutErrorCode): string => i18n.t(`payment:checkout.errors.${code}`)

/** The service's own words where it has answered with some. */
export const checkoutErrorMessage = (error: unknown): string =>
  getApiErrorMessage(error, describeCheckoutErrorCode(classifyCheckoutError(error)))
