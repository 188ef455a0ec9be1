import type { MutationKey } from '@tanstack/react-query'
import { useCallback, useState } from 'react'
import { useChangesUnderWay } from '@/session/writes/under-way'
import { findTicks, layTicksOver, type Ticks } from '@/shared/ticks'

interface TicksOptions {
  stored: readonly string[]
  /** Of the write that sends the ticks. */
  mutationKey: MutationKey
  /** Where entries can disappear: those that can still be ticked. */
  offered?: ReadonlySet<string>
}

/**
 * A stored set while a user ticks and unticks its entries: her ticks lie over those that are still being saved, and
 * these over the set as it is stored.
 */
export function useTicks({ stored, mutationKey, offered }: TicksOptions) {
  const underWay = useChangesUnderWay<Ticks>(mutationKey)
  const [ticks, setTicks] = useState<Ticks>({})
  const awaited = underWay.reduce<readonly string[]>(layTicksOver, stored)
  const tick = useCallback((entries: Ticks) => setTicks((current) => ({ ...current, ...entries })), [])

  // What is stored as she wants it is no change any more: kept, it would later undo what a colleague has changed. What
  // is only on its way stays, since it may fail.
  const isNews = ([entry, isTicked]: [string, boolean]) =>
    offered?.has(entry) !== false && [stored, awaited].some((set) => set.includes(entry) !== isTicked)
  const news = Object.entries(ticks).filter(isNews)
  if (news.length < Object.keys(ticks).length) setTicks(Object.fromEntries(news))

  const chosen = layTicksOver(awaited, Object.fromEntries(news))
  return {
    /** The set once everything that was sent is stored. */
    awaited,
    /** The set as the user wants it. */
    chosen,
    /** What is still to be sent. */
    changes: findTicks(awaited, chosen),
    /** Stays the same function, for long lists. */
    tick,
  }
}
