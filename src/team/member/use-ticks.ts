import type { MutationKey } from '@tanstack/react-query'
import { useCallback, useState } from 'react'
import { useChangesUnderWay } from '@/session/writes/under-way'
import { findTicks, layTicksOver, type Ticks } from '@/shared/ticks'

/**
 * A stored set while a user ticks and unticks its entries: her ticks lie over those that are still being saved, and
 * these over the set as it is stored. `mutationKey` is that of the write that sends them.
 */
export function useTicks(stored: readonly string[], mutationKey: MutationKey) {
  const underWay = useChangesUnderWay<Ticks>(mutationKey)
  const [ticks, setTicks] = useState<Ticks>({})
  const awaited = underWay.reduce<readonly string[]>(layTicksOver, stored)
  const chosen = layTicksOver(awaited, ticks)
  const tick = useCallback((entries: Ticks) => setTicks((current) => ({ ...current, ...entries })), [])
  return {
    /** The set once everything that was sent is stored. */
    awaited,
    /** The set as the user wants it. */
    chosen,
    /** What is still to be sent. */
    changes: findTicks(awaited, chosen),
    /** Stays the same function, for long lists. */
    tick,
    /** After a success. What was ticked since is still to be saved. */
    settle: (sent: Ticks) =>
      setTicks((current) =>
        Object.fromEntries(Object.entries(current).filter(([entry, isTicked]) => sent[entry] !== isTicked)),
      ),
  }
}
