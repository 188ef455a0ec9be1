import { type MutationKey, type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { useCallback, useState } from 'react'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useChangesUntilShown, useDoubtfulChanges } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import { findTicks, layTicksOver, type Ticks } from '@/shared/ticks'

interface TicksOptions<Answer> {
  stored: readonly string[]
  /** Sends the ticks. Its key names the set. */
  mutation: UseMutationOptions<Answer, Error, Ticks> & { mutationKey: MutationKey }
  /** Where entries can disappear: those that can still be ticked. */
  offered?: ReadonlySet<string>
}

/**
 * A stored set while a user ticks and unticks its entries: her ticks lie over those that are still being saved, and
 * these over the set as it is stored.
 */
export function useTicks<Answer>({ stored, mutation, offered }: TicksOptions<Answer>) {
  const { mutationKey } = mutation
  const { send } = useWrite(useMutation(mutation))
  /** Also what was sent before the page was left and opened again. */
  const write = usePendingWrites({ mutationKey })
  const underWay = useChangesUntilShown<Ticks>(mutationKey)
  const doubtful = useDoubtfulChanges<Ticks>(mutationKey)
  const [ticks, setTicks] = useState<Ticks>({})
  const awaited = underWay.reduce<readonly string[]>(layTicksOver, stored)
  const tick = useCallback((entries: Ticks) => setTicks((current) => ({ ...current, ...entries })), [])

  const isSetBack = ([entry, isTicked]: [string, boolean]) => doubtful?.[entry] === !isTicked
  // A tick that is stored by now is dropped: kept, it would later undo what a colleague has changed. One that is only
  // on its way stays, since its write may fail. So does one that she has set back while nobody knows what is stored.
  const isNews = ([entry, isTicked]: [string, boolean]) =>
    offered?.has(entry) !== false &&
    (isSetBack([entry, isTicked]) || [stored, awaited].some((set) => set.includes(entry) !== isTicked))
  const news = Object.entries(ticks).filter(isNews)
  if (news.length < Object.keys(ticks).length) setTicks(Object.fromEntries(news))

  const chosen = layTicksOver(awaited, Object.fromEntries(news))
  const changes = { ...findTicks(awaited, chosen), ...Object.fromEntries(news.filter(isSetBack)) }
  return {
    /** The set once everything that was sent is stored. */
    awaited,
    /** The set as the user wants it. */
    chosen,
    /** There is something to send, also while other ticks are still on their way. */
    isChanged: Object.keys(changes).length > 0,
    write,
    save: (ends: Omit<Parameters<typeof send>[1], 'inPlaceOf'>) =>
      void send({ ...findTicks(stored, chosen), ...changes }, { ...ends, inPlaceOf: write }),
    /** Stays the same function, for long lists. */
    tick,
  }
}
