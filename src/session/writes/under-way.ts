import {
  type Mutation,
  type MutationFilters,
  type MutationKey,
  notifyManager,
  type QueryClient,
  useMutationState,
} from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { isRefusedForSure, mayHaveBeenCarriedOut } from './unanswered-writes'

type Predicate = MutationFilters['predicate']

const toFilters = (mutationKey: MutationKey) => ({ mutationKey, exact: true, status: 'pending' }) as const

/**
 * What the writes of one kind were sent with that are on their way or wait for the connection, the oldest first. They
 * belong to the record that their key names, not to a page: a form laid over them shows what its user entered before
 * she left it.
 */
export function useChangesUnderWay<Changes>(
  mutationKey: MutationKey,
  filters: { predicate?: Predicate } = {},
): Changes[] {
  return useMutationState({
    filters: { ...toFilters(mutationKey), ...filters },
    select: ({ state }) => state.variables as Changes,
  })
}

/**
 * The same for a screen that compares the user's entries with the record. The record is drawn with a write's answer a
 * moment after the write has ended; until then it counts as under way, or what she has set back since would pass for
 * what is stored.
 */
export function useChangesUntilShown<Changes>(mutationKey: MutationKey): Changes[] {
  // With those that have ended: on a slow phone a write may begin and end between two drawings.
  const writes = useMutationState({
    filters: { mutationKey, exact: true },
    select: (write) => ({ write, status: write.state.status }),
  })
  const [drawn, setDrawn] = useState(writes)
  useEffect(() => {
    // Comes after the turn of whoever reads the record.
    if (drawn !== writes) notifyManager.schedule(() => setDrawn(writes))
  }, [drawn, writes])
  const isShown = (answered: Mutation) => drawn.some(({ write, status }) => write === answered && status === 'success')
  return writes
    .filter(({ write, status }) => status === 'pending' || (status === 'success' && !isShown(write)))
    .map(({ write }) => write.state.variables as Changes)
}

function useLastFailed<Changes>(mutationKey: MutationKey, isMeant: (error: Error) => boolean): Changes | undefined {
  const last = useMutationState({ filters: { mutationKey, exact: true }, select: ({ state }) => state }).at(-1)
  return last?.error && isMeant(last.error) ? (last.variables as Changes) : undefined
}

/** What the last write was sent with, if it has failed and may have been carried out all the same. */
export const useDoubtfulChanges = <Changes>(mutationKey: MutationKey) =>
  useLastFailed<Changes>(mutationKey, mayHaveBeenCarriedOut)

/**
 * For `useRecordForm`: the record as it is stored, as it is awaited, and as the last write would have made it that the
 * service has refused. `lay` tells how it looks with these changes, the oldest first.
 */
export function useRecordVersions<Changes, Values>(mutationKey: MutationKey, lay: (changes: Changes[]) => Values) {
  const refused = useLastFailed<Changes>(mutationKey, isRefusedForSure)
  return {
    stored: lay([]),
    awaited: lay(useChangesUnderWay<Changes>(mutationKey)),
    refused: lay(refused === undefined ? [] : [refused]),
  }
}

/** Without those that wait. */
export const useRunningChanges = <Changes>(mutationKey: MutationKey): Changes[] =>
  useChangesUnderWay(mutationKey, { predicate: ({ state }) => !state.isPaused })

/** The same at this moment, which may be newer than what is drawn. */
export function readChangesUnderWay<Changes>(cache: QueryClient, mutationKey: MutationKey): Changes[] {
  const writes = cache.getMutationCache().findAll(toFilters(mutationKey))
  return writes.map(({ state }) => state.variables as Changes)
}

/** The writes that still wait and that a newer one makes needless: it changes all that they would. */
export function findReplaced(cache: QueryClient, mutationKey: MutationKey, changes: object): Mutation[] {
  const isReplaced = ({ state }: Mutation) =>
    state.isPaused && Object.keys(state.variables as object).every((name) => name in changes)
  return cache.getMutationCache().findAll({ ...toFilters(mutationKey), predicate: isReplaced })
}

/** Finds those writes to a record that change one of its fields. */
export const findFieldWrites = (mutationKey: MutationKey, field: string) => ({
  mutationKey,
  predicate: ({ state }: Mutation) => field in (state.variables as object),
})
