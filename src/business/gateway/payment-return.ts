import { isRecord } from '@/shared/record'

/** What the gateway says in the address. Anybody can write that, so it proves nothing. */
export interface PaymentReturn {
  status: string | null
  ref: string | null
  checkoutId: string | null
}

const REASONS = [
  'invalid_bridge',
  'already_completed',
  'session_expired',
  'payment_busy',
  'rate_limited',
  'gateway_status_missing',
  'payment_failed',
  'invalid_authority',
] as const

export type PaymentReturnReason = (typeof REASONS)[number]

export const toPaymentReturnReason = (ref: unknown): PaymentReturnReason =>
  REASONS.find((reason) => reason === ref) ?? 'payment_failed'

/** The return as it goes along to the page that asks the service; a reload keeps it. */
export function readReturnState(state: unknown): { checkoutId?: unknown; failure?: PaymentReturnReason } {
  if (!isRecord(state)) return {}
  const { checkoutId, status, ref } = state
  // One step back from its success, the gateway calls any payment failed.
  const hasFailed = status === 'failed' && ref !== 'already_completed'
  return { checkoutId, failure: hasFailed ? toPaymentReturnReason(ref) : undefined }
}
