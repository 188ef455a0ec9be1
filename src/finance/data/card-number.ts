/**
 * Strips typed text down to the digits 0 to 9, which the other helpers then count, group or mask.
 */
export const digitsOnly = (text: string): string => text.replace(/\D/g, '')

export const isCardNumber = (text: string): boolean => digitsOnly(text).length === 16

/**
 * A space needs a digit after it: 12345678 becomes "1234 5678", without a trailing one.
 */
export const formatCardNumber = (text: string): string => digitsOnly(text).replace(/\d{4}(?=\d)/g, '$& ')

export const maskCardNumber = (text: string): string => `•••• ${digitsOnly(text).slice(-4)}`.trim()

export function maskMiddleDigits(text: string | null | undefined): string | null {
  if (!text) return null
  const digits = digitsOnly(text)
  return digits.length < 7 ? '•••' : `${digits.slice(0, 4)}•••${digits.slice(-4)}`
}
