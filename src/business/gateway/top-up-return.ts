/** `over`: paid or failed, the gateway only says that it is settled. */
type TopUpOutcome = 'paid' | 'paidBefore' | 'over' | 'failed' | 'unknown'

/** What this tab has seen of its top-ups. The gateway doesn't name the one it calls settled: of several it may be any. */
type Seen = 'begun' | 'paid' | 'several'

const KEY = 'kavendo:top-up'

function readSeen(): string | null {
  try {
    return sessionStorage.getItem(KEY)
  } catch {
    return null
  }
}

function noteSeen(seen: Seen): void {
  try {
    sessionStorage.setItem(KEY, seen)
  } catch {
    // A settled payment is then called neither paid nor failed.
  }
}

export const noteTopUpBegun = (): void => noteSeen(readSeen() ? 'several' : 'begun')

/** For the step back. */
export function noteTopUpPaid(): void {
  if (readSeen() === 'begun') noteSeen('paid')
}

/** What the address says of a top-up. One step back from the result, the gateway calls any payment failed. */
export function readTopUpOutcome(status: string | null, ref: string | null): TopUpOutcome {
  if (status === 'success') return 'paid'
  // The gateway has not said how it went.
  if (status !== 'failed' || ref === 'gateway_status_missing') return 'unknown'
  if (ref !== 'already_completed') return 'failed'
  return readSeen() === 'paid' ? 'paidBefore' : 'over'
}
