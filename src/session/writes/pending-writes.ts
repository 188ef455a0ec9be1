/*
 * Counts the pending mutations that match the given filters, told apart by whether they are
 * paused, and withdraws waiting ones through the same filters.
 */
import { type MutationFilters, matchMutation, useMutationState, useQueryClient } from '@tanstack/react-query'
import type { PendingWrite } from '@/ui/press/pending-write'
import { withdrawWaiting } from './withdrawal'

/** The writes to one record, from whichever screen they were sent. */
export function usePendingWrites(filters: Pick<MutationFilters, 'mutationKey' | 'predicate'>): Required<PendingWrite> {
  const cache = useQueryClient()
  // One flag per write: [true, false, true] makes `isRunning` true and `waiting` 2.
  const waits = useMutationState({ filters: { ...filters, status: 'pending' }, select: ({ state }) => state.isPaused })
  return {
    isPending: waits.length > 0,
    isRunning: waits.includes(false),
    waiting: waits.filter(Boolean).length,
    withdraw: () => void withdrawWaiting(cache, (write) => matchMutation(filters, write)),
  }
}
