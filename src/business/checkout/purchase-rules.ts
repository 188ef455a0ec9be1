import type { SmsBalance } from '@/shared/lib/api/openapi/records/sms'
import type { CheckoutSnapshot } from './checkout-answers'
import type { Purchase } from './purchase-record'

export type PurchaseStage = 'order' | 'asking' | 'waiting' | 'ended' | 'doubt'

const TOLD_STAGES = {
  OPEN_GATEWAY: 'order',
  FAILED: 'order',
  WAIT: 'waiting',
  DONE: 'ended',
  CONTACT_SUPPORT: 'ended',
} as const

/** What the page shows. */
export function getPurchaseStage(purchase: Purchase | null): PurchaseStage {
  if (!purchase) return 'order'
  if (purchase.state === 'doubtful') return 'doubt'
  return purchase.state === 'told' && purchase.snapshot ? TOLD_STAGES[purchase.snapshot.nextAction] : 'asking'
}

/** How long to wait before the service is asked again: 0 when it is time, null where it hasn't said so. */
export function getWaitMs({ snapshot, notedAt }: Purchase): number | null {
  const wait = snapshot?.nextAction === 'WAIT' ? snapshot.retryAfterMs : null
  return wait ? Math.max(notedAt + wait - Date.now(), 0) : null
}

/** Whether the page has to ask by itself. */
export function needsAnswer(purchase: Purchase): boolean {
  const stage = getPurchaseStage(purchase)
  return stage === 'asking' || (stage === 'waiting' && !getWaitMs(purchase))
}

/** Without the messages that wait for it, which take their share of what is bought at once: it may be below zero. */
export const getFreeCredit = ({ availableCredits = 0, inQueueSms = 0 }: SmsBalance): number =>
  availableCredits - inQueueSms

/** What has been paid brings the salon its SMS. Null where nobody can say. */
export const hasNewSms = ({ creditBefore }: Purchase, credit: number | null): boolean | null =>
  creditBefore === null || credit === null ? null : credit > creditBefore

/**
 * The service knows one question only: posting the purchase again. If it is over, that begins another. So nothing is
 * posted unless a gateway stands between, or the service has said to wait and the SMS have not come.
 */
export const mayAsk = (purchase: Purchase, needsGateway: boolean, credit: number | null): boolean =>
  needsGateway || (purchase.snapshot?.nextAction === 'WAIT' && hasNewSms(purchase, credit) === false)

/**
 * What the answer says of the purchase. Null is none: the purchase is over, or could not be asked about. An answer about
 * another purchase leaves open whether this one was paid, and only the salon's credit tells.
 */
export function judgePurchase(
  purchase: Purchase,
  answer: CheckoutSnapshot | null,
  credit: number | null,
): Purchase | null {
  const { snapshot } = purchase
  const told = answer && ({ ...purchase, snapshot: answer, state: 'told' } as const)
  if (told && (answer.nextAction === 'DONE' || answer.checkoutId === snapshot?.checkoutId)) return told
  const wasForGateway = snapshot ? snapshot.gatewayAmount > 0 : answer !== null
  return wasForGateway && hasNewSms(purchase, credit) === false ? told : { ...purchase, state: 'doubtful' }
}
