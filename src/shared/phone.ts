import { normalizeDigits } from './digits'

/**
 * A typed, pasted or picked phone number as bare digits; empty when it holds none.
 * A mobile number takes its home form (09…) however its country code was written; others keep their digits.
 */
export function sanitizePhoneNumber(typed: string): string {
  const digits = normalizeDigits(typed).replace(/[^0-9]/g, '')
  // Without any prefix "98…" may be a country code still being typed; no mobile number begins so.
  return digits.replace(/^(?:(?:0098|98|0)0?(?=9\d{9}$)|(?=9[^8]\d{8}$))/, '0')
}

export const isValidMobileNumber = (typed: string): boolean => /^09\d{9}$/.test(sanitizePhoneNumber(typed))

/** A home number has eleven digits, with its zero; a foreign one has up to fifteen, perhaps after "00". */
const WHOLE_NUMBER = /^(0[1-9]\d{9}|\d{17})\d+/

/** A pasted number is cleaned before it is cut, else its country code would cost it the last digits. */
export const readPhone = (typed: string): string => sanitizePhoneNumber(typed).replace(WHOLE_NUMBER, '$1')
