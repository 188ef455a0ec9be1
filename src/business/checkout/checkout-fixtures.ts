import { vi } from 'vitest'
import type { CheckoutSnapshot } from './checkout-answers'
import type { CheckoutIntent } from './checkout-records'

/** Its keys are its own properties, as in a browser. */
function createStorage(): Record<string, string> {
  const items: Record<string, string> = Object.create({
    getItem: (key: string) => items[key] ?? null,
    setItem: (key: string, value: string) => Reflect.set(items, key, value),
    removeItem: (key: string) => Reflect.deleteProperty(items, key),
  })
  return items
}

/** For tests: gives what all tabs share. */
export function stubStorage(): Record<string, string> {
  const shared = createStorage()
  vi.stubGlobal('localStorage', shared)
  vi.stubGlobal('sessionStorage', createStorage())
  return shared
}

export const INTENT: CheckoutIntent = {
  version: 1,
  userId: 'u:1',
  businessId: 'b1',
  product: { productType: 'SMS_PACKAGE', productId: 'p1' },
  useWallet: true,
  returnUrl: 'https://earlier.example/payment/checkouts/return',
  checkoutId: 'c1',
  walletAmount: 10,
  gatewayAmount: 20,
  expiresAt: '',
  standing: 'atGateway',
}

export const INTENT_KEY = 'kavendo:checkout:v1:u%3A1:b1:visit'

export const SNAPSHOT: CheckoutSnapshot = {
  ...INTENT.product,
  checkoutId: 'c1',
  checkoutNumber: 1041,
  nextAction: 'OPEN_GATEWAY',
  status: 'OPEN',
  paymentState: 'PENDING',
  walletReservationStatus: null,
  fulfillmentStatus: 'PENDING',
  currency: 'IRR',
  totalAmount: 30,
  walletAmount: 10,
  gatewayAmount: 20,
  paymentRequired: true,
  paymentUrl: 'https://pay.example/v1/payment/redirect/a',
  paymentReference: null,
  expiresAt: '',
  reconciliationInProgress: false,
  userActionRequired: true,
  statusMessage: 'پیام',
  retryAfterMs: null,
}
