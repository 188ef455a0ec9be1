import type { UseQueryResult } from '@tanstack/react-query'
import { useState } from 'react'
import type { Read } from '@/session/read-state'

/**
 * For an editor that replaces a whole list, over a query with `refetchOnMount: 'always'`. The cached copy may show
 * while the new one is on its way, but nothing is saved before `isFresh`; if the new one can't be had, neither counts.
 */
export function useFreshRead<Data>(query: UseQueryResult<Data>): Read<Data> & { isFresh: boolean } {
  const { data, dataUpdatedAt, error, isFetching, isPaused, isEnabled, refetch } = query
  const [cachedAt] = useState(dataUpdatedAt)
  const isFresh = dataUpdatedAt !== cachedAt
  const isError = query.isError && !isFetching
  const isOutdated = !isFresh && (isError || isPaused)
  return { data: isOutdated ? undefined : data, error, isError, isPaused, isEnabled, refetch, isFresh }
}
