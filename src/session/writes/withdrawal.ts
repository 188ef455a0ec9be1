import { type Mutation, type MutationCache, onlineManager, type QueryClient } from '@tanstack/react-query'

/** The user has given up a write while it waited; nobody needs to be told of that. */
export class WithdrawnError extends Error {
  override name = 'WithdrawnError'
}

/**
 * Takes back the writes that wait, for the connection or behind another one. What is on its way goes on. Returns whether
 * none of what was taken back can have happened: an earlier try may have lost only its answer.
 */
export function withdrawWaiting(cache: QueryClient, isGivenUp: (write: Mutation) => boolean): boolean {
  const writes = cache.getMutationCache()
  const givenUp = writes.getAll().filter((write) => write.state.isPaused && isGivenUp(write))
  for (const write of givenUp) writes.remove(write)
  const tried = givenUp.filter(({ state }) => state.failureCount > 0)
  for (const write of tried) onceOnline(() => endAsFailed(cache, write))
  return tried.length === 0
}

function onceOnline(act: () => void): void {
  if (onlineManager.isOnline()) {
    act()
    return
  }
  const stop = onlineManager.subscribe((isOnline) => {
    if (!isOnline) return
    stop()
    act()
  })
}

/** What it may have changed is read again, as after any lost answer. */
function endAsFailed(client: QueryClient, { options, state }: Mutation): void {
  const { meta, mutationKey } = options
  if (state.failureReason) {
    void options.onError?.(state.failureReason, state.variables, state.context, { client, meta, mutationKey })
  }
}

/** A write that is taken out of the cache never ends by itself, and whoever waits for it would wait for ever. */
export function waitUnlessWithdrawn<Answer>(
  writes: MutationCache,
  write: Pick<Mutation, 'mutationId'> | undefined,
  answer: Promise<Answer>,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const stop = writes.subscribe((event) => {
      if (event.type !== 'removed' || event.mutation.mutationId !== write?.mutationId) return
      stop()
      reject(new WithdrawnError('Given up'))
    })
    answer.then(resolve, reject).finally(stop)
  })
}
