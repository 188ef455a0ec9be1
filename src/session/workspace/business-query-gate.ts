import type { UseQueryOptions } from '@tanstack/react-query'
import { useBusinessQueryEnabled } from './WorkspaceContext'

/** What a caller may add to a shared query. */
export type QuerySettings<Data> = Omit<UseQueryOptions<Data>, 'queryKey' | 'queryFn'>

/** The caller's `enabled`, which may look at the query, behind the gate of every question about a business. */
export function useBusinessQueryGate<Data>(
  businessId: string,
  enabled: QuerySettings<Data>['enabled'],
  isAllowed = true,
) {
  const isOpen = useBusinessQueryEnabled({ businessId, enabled: isAllowed })
  return typeof enabled === 'function'
    ? (...args: Parameters<typeof enabled>) => isOpen && enabled(...args)
    : isOpen && (enabled ?? true)
}
