import { appConfig } from '@/shared/app-config'
import { isRecord } from '@/shared/record'

export const PAYMENT_RETURN_PATH = '/payment/checkouts/return'
export const PAYMENT_RESULT_PATH = '/payment/result'

/** Where the gateway sends the browser back to, after a checkout and after a top-up. */
export const buildCheckoutReturnUrl = (): string => `${appConfig.app.origin}${PAYMENT_RETURN_PATH}`

/** Where the result of a payment leads on to. It outlives the trip to the gateway in the tab's storage. */
export interface PaymentReturnDestination {
  businessId: string
  destination: string
  /** The page from which the payment was started. */
  summaryPath: string
  productType?: string
}

const KEY = 'kavendo:payment-return'

export function savePaymentReturnDestination(record: PaymentReturnDestination): void {
  try {
    sessionStorage.setItem(KEY, JSON.stringify(record))
  } catch {
    // The result page has a way on without it.
  }
}

export function readPaymentReturnDestination(): Omit<PaymentReturnDestination, 'summaryPath'> | null {
  try {
    const record: unknown = JSON.parse(sessionStorage.getItem(KEY) ?? 'null')
    const { businessId, destination } = isRecord(record) ? record : {}
    if (typeof businessId !== 'string' || typeof destination !== 'string') return null
    return { businessId, destination }
  } catch {
    return null
  }
}

export function clearPaymentReturnDestination(): void {
  try {
    sessionStorage.removeItem(KEY)
  } catch {
    // What can't be removed can't be read either.
  }
}

export function isPaymentOfOtherBusiness(businessId: string): boolean {
  const stored = readPaymentReturnDestination()
  return stored !== null && stored.businessId !== businessId
}

export function dropPaymentReturnDestinationOfOtherBusiness(businessId: string): void {
  if (isPaymentOfOtherBusiness(businessId)) clearPaymentReturnDestination()
}

export function resolvePaymentReturnDestination(businessId: string, fallback: string): string {
  const stored = readPaymentReturnDestination()
  return stored?.businessId === businessId ? stored.destination : fallback
}
