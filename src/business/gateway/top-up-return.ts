import { readPaymentReturnDestination, savePaymentReturnDestination } from './payment-return-destination'

/** `over`: paid or failed, the gateway only says that it is settled. */
export type TopUpOutcome = 'paid' | 'paidBefore' | 'over' | 'failed' | 'unknown'

/** What the address says of a top-up. One step back from the result, the gateway calls any payment failed. */
export function readTopUpOutcome(businessId: string, status: string | null, ref: string | null): TopUpOutcome {
  if (status === 'success') return 'paid'
  // The gateway has not said how it went.
  if (status !== 'failed' || ref === 'gateway_status_missing') return 'unknown'
  if (ref !== 'already_completed') return 'failed'
  const latest = readPaymentReturnDestination()
  return latest?.businessId === businessId && latest.isPaid ? 'paidBefore' : 'over'
}

/** For the step back. The next top-up begins without the note. */
export function noteTopUpPaid(businessId: string): void {
  const latest = readPaymentReturnDestination()
  if (latest?.businessId !== businessId) return
  savePaymentReturnDestination({ ...latest, summaryPath: latest.destination, isPaid: true })
}
