import { normalizeDigits } from '../digits'

export const getPhoneLink = (phone: string): string => `tel:${normalizeDigits(phone).replace(/[^\d+*#]/g, '')}`

/** Hands the number to the phone's own dialler. */
export function callCustomer(phone: string): void {
  window.location.href = getPhoneLink(phone)
}
