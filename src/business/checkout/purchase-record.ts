import { CheckoutProductType } from '@/shared/lib/api/openapi/enumerations'
import { jsonLocalStorage } from '@/shared/storage'
import { DAY_MS, MINUTE_MS } from '@/shared/time/time-units'
import { z } from '@/shared/zod'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { snapshotSchema } from './checkout-answers'

/** Who buys for which business. Each pair has one record, which all tabs share. */
export interface Buyer {
  userId: string
  businessId: string
}

const purchaseSchema = z.object({
  userId: z.string(),
  businessId: z.string(),
  product: z.object({ productType: z.enum(CheckoutProductType), productId: z.string() }),
  useWallet: z.boolean(),
  /** The service's last answer; null before the first. */
  snapshot: snapshotSchema.nullable(),
  /**
   * `sent`: posted, and not answered yet.
   * `atGateway`: she may have paid since the last answer.
   * `told`: it stands as the service has said.
   * `doubtful`: nobody can say how it has ended, so she decides.
   */
  state: z.enum(['sent', 'atGateway', 'told', 'doubtful']),
  /** The salon's SMS credit just before the press, less the messages that wait for it. Null if it could not be read. */
  creditBefore: z.int().nullable(),
  notedAt: z.int(),
})

/** All that is known of the last purchase. It is noted before anything is sent, since the page may be gone by the answer. */
export type Purchase = z.infer<typeof purchaseSchema>

const keyOf = ({ userId, businessId }: Buyer) =>
  `kavendo:purchase:${encodeURIComponent(userId)}:${encodeURIComponent(businessId)}`

/** What the service has settled is soon old news; what it hasn't is kept for longer than any gateway takes money. */
export function isOver({ state, snapshot, notedAt }: Purchase): boolean {
  const isOpen = state !== 'told' || snapshot?.nextAction === 'WAIT' || snapshot?.nextAction === 'CONTACT_SUPPORT'
  return Date.now() - notedAt > (isOpen ? DAY_MS : 15 * MINUTE_MS)
}

export function readPurchase(buyer: Buyer): Purchase | null {
  const { data } = purchaseSchema.safeParse(jsonLocalStorage.get(keyOf(buyer)))
  return data && !isOver(data) ? data : null
}

/** A purchase that could not be remembered is better not begun. */
export function notePurchase(purchase: Omit<Purchase, 'notedAt'>): Purchase {
  const noted = { ...purchase, notedAt: Date.now() }
  try {
    localStorage.setItem(keyOf(purchase), JSON.stringify(noted))
  } catch {
    throw new CheckoutFlowError('storage')
  }
  return noted
}

/** Unless another tab has begun one since. */
export function forgetPurchase(purchase: Purchase): void {
  if (readPurchase(purchase)?.notedAt === purchase.notedAt) jsonLocalStorage.remove(keyOf(purchase))
}

/** One at a time, across all tabs. */
export async function withCheckoutLock<Result>(name: string, task: () => Promise<Result>): Promise<Result> {
  if (!navigator.locks) throw new CheckoutFlowError('browser')
  return navigator.locks.request(`kavendo:checkout:v1:${name}`, task)
}
