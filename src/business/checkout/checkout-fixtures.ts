/*
 * Gives checkout tests an in-memory browser storage and a sample purchase. Each call of
 * stubStorage replaces both globals with fresh, empty stores and returns the one behind
 * localStorage, so a test can inspect or seed its records directly. PURCHASE holds SNAPSHOT
 * itself, not a copy: spread them to vary a field.
 */
import { vi } from 'vitest'
import type { CheckoutSnapshot } from './checkout-answers'
import type { Purchase } from './purchase-record'

/** Its keys are its own properties, as in a browser. */
function createStorage(): Record<string, string> {
  // The methods sit on the prototype, so Object.keys lists stored items alone, as the cleanup by
  // key prefix needs.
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

/**
 * The amounts agree: 10 from the wallet and 20 through the gateway make 30.
 */
export const SNAPSHOT: CheckoutSnapshot = {
  productType: 'SMS_PACKAGE',
  productId: 'p1',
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

/** She has left for the gateway. */
export const PURCHASE: Purchase = {
  userId: 'u:1',
  businessId: 'b1',
  product: { productType: 'SMS_PACKAGE', productId: 'p1' },
  useWallet: true,
  snapshot: SNAPSHOT,
  state: 'atGateway',
  creditBefore: 240,
  notedAt: 0,
}
