import { z } from 'zod'
import { MINUTE_MS } from '../clock'
import { defineTable, newId, type Salon } from '../salon'

export const PAYMENT_TIME_MS = 15 * MINUTE_MS

/** One visit to the gateway, under an address of its own. */
export interface PaymentAttempt {
  id: string
  businessId: string
  /** Null for a top-up. */
  checkoutId: string | null
  amount: number
  returnUrl: string
  expiresAt: number
  isUsed: boolean
  /** Why nothing was paid, told again whenever it is asked for. */
  failure?: string
}

export const attempts = defineTable<PaymentAttempt>()

export const returnUrlSchema = z.url({ protocol: /^https?$/ })

export const isPayable = (salon: Salon, { isUsed, expiresAt }: PaymentAttempt): boolean =>
  !isUsed && expiresAt > salon.clock.now()

export const beginAttempt = (salon: Salon, payment: Omit<PaymentAttempt, 'id' | 'expiresAt' | 'isUsed'>) =>
  attempts(salon).put({ ...payment, id: newId(), expiresAt: salon.clock.now() + PAYMENT_TIME_MS, isUsed: false })

/** As a real service would give it; the demo build leads it to the gateway page instead. */
export const toPaymentUrl = ({ id }: PaymentAttempt): string => `https://pay.salon.example/v1/payment/redirect/${id}`
