import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { queryClient } from '@/session/query-client'
import type { Read } from '@/session/read-state'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { useWorkspaceStore } from '@/session/workspace.store'

export const financeQueryKey = (businessId: string, ...suffix: readonly unknown[]) =>
  ['finance', businessId, ...suffix] as const

// What was read of a business goes when another one is chosen. No hook can see to it: its page starts anew by then.
useWorkspaceStore.subscribe(({ currentBusinessId }, { currentBusinessId: left }) => {
  if (!left || left === currentBusinessId) return
  const queryKey = financeQueryKey(left)
  void queryClient.cancelQueries({ queryKey })
  queryClient.removeQueries({ queryKey })
})

/** A read of the page's business. Colleagues and customers move money too, so it is read afresh whenever it shows. */
export function useFinanceQuery<Data>(
  suffix: readonly unknown[],
  read: (businessId: string) => Promise<Data>,
  enabled = true,
): UseQueryResult<Data> {
  const businessId = useBusinessId()
  return useQuery({
    queryKey: financeQueryKey(businessId, ...suffix),
    queryFn: () => read(businessId),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
    staleTime: 0,
  })
}

/** Hides what the cache held before the screen opened: money must not be taken by an old figure. */
export function useNewFigures<Data>(query: UseQueryResult<Data>): Read<Data> {
  const [cachedAt] = useState(query.dataUpdatedAt)
  if (query.dataUpdatedAt !== cachedAt) return query
  return { ...query, data: undefined, isError: query.isError && !query.isFetching }
}
