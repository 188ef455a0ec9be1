/*
 * Holds the rules for amounts and gift codes in the wallet's forms and turns failed requests into
 * messages. The schemas check what was typed and convert it for sending; the describing functions
 * choose a text by the error's code and turn to the error's own message when the code is unknown.
 */
import { formatNumber, normalizeDigits } from '@/shared/digits'
import { getApiErrorCode, getGiftRedeemErrorKey, WALLET_ERROR_CODES } from '@/shared/lib/api/api-error-classifiers'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import { z } from '@/shared/zod'
import { i18n, type TextKey } from '@/texts'

const MIN_TOP_UP = 1
const MAX_TOP_UP = 999_999_999_999
export const QUICK_TOP_UP_AMOUNTS = [500_000, 1_000_000, 2_000_000] as const

const t = i18n.getFixedT(null, 'wallet')

export const isPlainDigits = (text: string): boolean => /^\d+$/.test(text)

/**
 * Rounds first and caps afterwards, so 1e15 gives 999999999999. A missing, infinite or NaN amount,
 * or one below 1, gives 500000.
 */
export const proposeTopUpAmount = (wanted = 0): number =>
  Number.isFinite(wanted) && wanted >= MIN_TOP_UP ? Math.min(Math.round(wanted), MAX_TOP_UP) : QUICK_TOP_UP_AMOUNTS[0]

/**
 * The order matters: digits are checked ahead of Number, so "1.5" is refused as not whole, and the
 * limits then compare numbers. The input is a string, the output a number.
 */
export const topUpSchema = z.object({
  amount: z
    .string()
    .trim()
    .min(1, t('topUp.validation.required'))
    .refine(isPlainDigits, t('topUp.validation.integer'))
    .transform(Number)
    .refine((rials) => rials >= MIN_TOP_UP, t('topUp.validation.min', { min: formatNumber(MIN_TOP_UP) }))
    .refine((rials) => rials <= MAX_TOP_UP, t('topUp.validation.max', { max: formatNumber(MAX_TOP_UP) })),
})

/**
 * The length counts after trimming, so " ab " has two characters and fails. Persian digits come
 * out as Latin ones.
 */
export const giftCodeSchema = z.object({
  code: z
    .string()
    .trim()
    .min(1, t('gift.validation.required'))
    .min(3, t('gift.validation.min'))
    .max(32, t('gift.validation.max'))
    .transform(normalizeDigits),
})

const TOP_UP_ERROR_KEYS = new Map<string | null, TextKey<'wallet'>>([
  [WALLET_ERROR_CODES.BILLING_SUSPENDED, 'suspended.message'],
  [WALLET_ERROR_CODES.OWNER_REQUIRED, 'topUp.errors.ownerRequired'],
  [WALLET_ERROR_CODES.TOPUP_AMOUNT_TOO_LOW, 'topUp.errors.amountTooLow'],
  [WALLET_ERROR_CODES.TOPUP_AMOUNT_TOO_HIGH, 'topUp.errors.amountTooHigh'],
  [WALLET_ERROR_CODES.INSUFFICIENT_BALANCE, 'topUp.errors.insufficientBalance'],
])

export const getTopUpErrorKey = (error: unknown) =>
  TOP_UP_ERROR_KEYS.get(getApiErrorCode(error)) ?? 'topUp.errorGeneric'

/**
 * The generic text is passed along as the fallback for errors that match no known code.
 */
export function describeTopUpFailure(error: unknown): string {
  const key = getTopUpErrorKey(error)
  return key === 'topUp.errorGeneric' ? getApiErrorMessage(error, t(key)) : t(key)
}

export function describeGiftFailure(error: unknown): string {
  const key = getGiftRedeemErrorKey(error)
  return key === 'gift.errorGeneric' ? getApiErrorMessage(error, t(key)) : t(key)
}
