import { normalizeDigits } from '@/shared/digits'

/** Hands the number to the phone's own dialler. */
export function callCustomer(phone: string): void {
  window.location.href = `tel:${normalizeDigits(phone).replace(/[^\d+*#]/g, '')}`
}
