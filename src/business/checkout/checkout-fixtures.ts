import { vi } from 'vitest'
import type { CheckoutIntent } from './checkout-records'

/** For tests: a tab's storage, whose keys are its own properties as in a browser. */
export function stubSessionStorage(): Record<string, string> {
  const items: Record<string, string> = Object.create({
    getItem: (key: string) => items[key] ?? null,
    setItem: (key: string, value: string) => Reflect.set(items, key, value),
    removeItem: (key: string) => Reflect.deleteProperty(items, key),
  })
  vi.stubGlobal('sessionStorage', items)
  return items
}

export const INTENT: CheckoutIntent = {
  version: 1,
  userId: 'u:1',
  businessId: 'b1',
  product: { productType: 'SMS_PACKAGE', productId: 'p1' },
  useWallet: true,
  returnUrl: 'https://earlier.example/payment/checkouts/return',
  checkoutId: 'c1',
}

export const INTENT_KEY = 'kavendo:checkout:v1:u%3A1:b1:visit'
