import type { Mutation, MutationCache } from '@tanstack/react-query'

/** The user has given up a write before it left the phone; nobody needs to be told of that. */
export class WithdrawnError extends Error {
  override name = 'WithdrawnError'
}

/** Takes back the writes that wait, for the connection or behind another one. What is on its way goes on. */
export function withdrawWaiting(writes: MutationCache, isGivenUp: (write: Mutation) => boolean): void {
  for (const write of writes.getAll()) if (write.state.isPaused && isGivenUp(write)) writes.remove(write)
}

/** A write that is taken out of the cache never ends by itself, and whoever waits for it would wait for ever. */
export function waitUnlessWithdrawn<Answer>(
  writes: MutationCache,
  write: Mutation | undefined,
  answer: Promise<Answer>,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const stop = writes.subscribe((event) => {
      if (event.type !== 'removed' || event.mutation !== write) return
      stop()
      reject(new WithdrawnError())
    })
    answer.then(resolve, reject).finally(stop)
  })
}
