import type { QueryClient, QueryKey } from '@tanstack/react-query'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { mayHaveBeenCarriedOut } from './unanswered-writes'

interface WriteEffects {
  /** Everything that the write may have changed. */
  staleKeys: readonly QueryKey[]
  /** Writes what is already known into the cache. */
  patch?: () => void
  /** The record that is gone. The service would refuse to tell of it, and the screen would report a failure. */
  removedId?: string
}

/** Shows a write at once and reads again what it touched. */
export function applyWrite(cache: QueryClient, { staleKeys, patch, removedId }: WriteEffects): void {
  const touched = staleKeys.map((queryKey) => ({
    queryKey,
    predicate: (query: { queryKey: QueryKey }) => removedId === undefined || !query.queryKey.includes(removedId),
  }))
  // An answer that is on its way may be older than the write.
  for (const filters of touched) void cache.cancelQueries(filters)
  patch?.()
  if (removedId) forgetRecord(cache, removedId)
  for (const filters of touched) void cache.invalidateQueries(filters)
}

/**
 * For a write's `onError`: where nobody knows what became of it, or of an earlier try, the service is asked. So it is
 * where the record is gone: whoever still lists it would be refused again at every press.
 */
export function readAfterFailure(cache: QueryClient, error: unknown, staleKeys: readonly QueryKey[]): void {
  if (mayHaveBeenCarriedOut(error) || getHttpStatus(error) === 404) applyWrite(cache, { staleKeys })
}

/** A page that still shows the record would ask for a missing entry again; there the entry goes with the page. */
function forgetRecord(cache: QueryClient, id: string): void {
  const queries = cache.getQueryCache()
  for (const query of queries.findAll({ predicate: ({ queryKey }) => queryKey.includes(id) })) {
    if (query.getObserversCount() === 0) {
      queries.remove(query)
      continue
    }
    const stop = queries.subscribe((event) => {
      if (event.query !== query || query.getObserversCount() > 0) return
      stop()
      queries.remove(query)
    })
  }
}
