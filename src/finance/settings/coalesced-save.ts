import type { FinanceFailure } from '../books/failure'

/**
 * Saves one value at a time, and of those that come meanwhile only the last. `send` promises its failure, or null.
 * `stored` is what the service is known to hold: that is not sent again.
 */
export function createCoalescedSave<Value>(
  send: (value: Value) => Promise<FinanceFailure | null>,
  isEqual: (a: Value, b: Value) => boolean,
  stored: Value | null,
): (value: Value) => Promise<void> {
  let lastSaved = stored
  let isRunning = false
  let pending: Value | null = null

  return async function save(value) {
    // Before the comparison: a value that equals the last saved one has to undo the save that is running.
    if (isRunning) {
      pending = value
      return
    }
    if (lastSaved !== null && isEqual(lastSaved, value)) return
    isRunning = true
    const failure = await send(value)
    isRunning = false
    if (!failure) lastSaved = value
    else if (failure.unknown) lastSaved = null
    const next = pending
    pending = null
    if (next !== null) await save(next)
  }
}
