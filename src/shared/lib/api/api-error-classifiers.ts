import { isRecord } from '../../record'
import { getHttpStatus, isHttpRequestError } from './api-errors'

export const WALLET_ERROR_CODES = {
  OWNER_REQUIRED: 'WALLET_OWNER_REQUIRED',
  INSUFFICIENT_BALANCE: 'WALLET_INSUFFICIENT_BALANCE',
  INSUFFICIENT_BALANCE_DOTTED: 'wallet.insufficient_balance',
  TOPUP_AMOUNT_TOO_LOW: 'WALLET_TOPUP_AMOUNT_TOO_LOW',
  TOPUP_AMOUNT_TOO_HIGH: 'WALLET_TOPUP_AMOUNT_TOO_HIGH',
  GIFT_INVALID: 'WALLET_GIFT_INVALID',
  GIFT_EXPIRED: 'WALLET_GIFT_EXPIRED',
  GIFT_ALREADY_REDEEMED: 'WALLET_GIFT_ALREADY_REDEEMED',
  GIFT_USED: 'WALLET_GIFT_USED',
  BILLING_SUSPENDED: 'wallet.billing_suspended',
  LEGACY_SMS_PREPAID_RETIRED: 'wallet.legacy_sms_prepaid_retired',
} as const

/** The `error` object of a refusal, or of anything else that was thrown with one. */
export function readErrorDetail(error: unknown): Record<string, unknown> {
  const body = isHttpRequestError(error) ? error.response?.data : error
  return isRecord(body) && isRecord(body.error) ? body.error : {}
}

export function getApiErrorCode(error: unknown): string | null {
  const { code } = readErrorDetail(error)
  return typeof code === 'string' ? code : null
}

export function getApiErrorStatus(error: unknown): number | undefined {
  if (isHttpRequestError(error)) return getHttpStatus(error)
  return isRecord(error) && typeof error.status === 'number' ? error.status : undefined
}

/** In lower case, for looking up words in it; never for the screen. */
export function getApiErrorMessageText(error: unknown): string {
  const body = isHttpRequestError(error) ? error.response?.data : undefined
  const text = isRecord(body) && typeof body.message === 'string' ? body.message : isRecord(error) && error.message
  return typeof text === 'string' ? text.toLowerCase() : ''
}

/** Messages by the name of the form field that they are about. */
export function readApiFieldErrors(error: unknown): Record<string, string[]> {
  const { fields } = isHttpRequestError(error) ? readErrorDetail(error) : {}
  if (!isRecord(fields)) return {}
  return Object.fromEntries(
    Object.entries(fields).map(([name, messages]) => [
      name,
      [messages].flat().filter((message) => typeof message === 'string'),
    ]),
  )
}

/** The text, in the namespace `wallet`, for a gift code that was refused. */
export function getGiftRedeemErrorKey(error: unknown) {
  switch (getApiErrorCode(error)) {
    case WALLET_ERROR_CODES.OWNER_REQUIRED:
      return 'gift.errors.ownerRequired'
    case WALLET_ERROR_CODES.GIFT_INVALID:
      return 'gift.errors.invalid'
    case WALLET_ERROR_CODES.GIFT_EXPIRED:
      return 'gift.errors.expired'
    case WALLET_ERROR_CODES.GIFT_ALREADY_REDEEMED:
    case WALLET_ERROR_CODES.GIFT_USED:
      return 'gift.errors.alreadyRedeemed'
    default:
      return 'gift.errorGeneric'
  }
}

export type JoinErrorKind = 'phone_mismatch' | 'expired' | 'generic'

/** The invitation was sent to another number than the one signed in with. */
export function isInvitePhoneMismatchError(error: unknown): boolean {
  const text = getApiErrorMessageText(error)
  return (
    [403, 409].includes(getApiErrorStatus(error) ?? 0) &&
    ['phone', 'mismatch', 'شماره'].some((word) => text.includes(word))
  )
}

export const isInviteExpiredError = (error: unknown): boolean => getApiErrorStatus(error) === 410

export function classifyJoinError(error: unknown): JoinErrorKind {
  if (isInvitePhoneMismatchError(error)) return 'phone_mismatch'
  return isInviteExpiredError(error) ? 'expired' : 'generic'
}
