import { formatNumber, normalizeDigits } from '@/shared/digits'

/**
 * The bare digits of an amount as it was typed or pasted. The money fields know whole numbers only: the fraction of a
 * pasted "1,250.50" is dropped, whatever unit follows it, or the amount would grow a hundredfold.
 */
export function readAmountDigits(text: string): string {
  return normalizeDigits(text)
    .replace(/[.٫]\d{1,2}(?=\D*$)/, '')
    .replace(/\D/g, '')
}

/** The amount in Persian digits, grouped by thousands; a text without digits stays as it is. */
export function formatAmountText(text: string): string {
  const digits = readAmountDigits(text)
  return digits === '' ? text : formatNumber(BigInt(digits))
}
