/*
 * Reads a business's due follow-ups page by page and caches each combination of parameters
 * separately. The list keys and the invalidation both begin with maintenanceDueKey, so a single
 * call after a write reaches the business's cached pages whatever their filters.
 */
import { type QueryClient, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { servicesApi } from '@/session/operations'
import { maintenanceDueKey } from '@/session/query-keys'
import { type QuerySettings, useBusinessQueryGate } from '@/session/workspace/business-query-gate'
import type { Paging } from '@/shared/lib/api/openapi/records/envelope'
import type { MaintenanceDueRow } from '@/shared/lib/api/openapi/records/services'
import type { ListMeta } from '@/shared/lib/api/pagination-meta'

const STALE_TIME_MS = 120_000

export interface MaintenanceDueParams extends Paging {
  /** One follow-up service; empty for all. */
  serviceId?: string
  includeBooked?: boolean
}

export interface MaintenanceDuePage {
  items: MaintenanceDueRow[]
  meta: ListMeta
}

export const maintenanceDueQueryKeys = {
  list: (businessId: string, params: MaintenanceDueParams) => [...maintenanceDueKey(businessId), params] as const,
}

export async function fetchMaintenanceDuePage(
  businessId: string,
  { page = 1, limit = 10, serviceId, includeBooked }: MaintenanceDueParams,
  signal?: AbortSignal,
): Promise<MaintenanceDuePage> {
  // An empty serviceId is left out of the request, whereas includeBooked: false is sent, because
  // only undefined drops it.
  const { data, meta } = await servicesApi.listBusinessMaintenanceDue(
    { businessId, page, limit, ...(serviceId && { serviceId }), ...(includeBooked !== undefined && { includeBooked }) },
    quietly(signal),
  )
  // Data that isn't an array becomes an empty page. The fallback meta is fixed, so page 3 answered
  // without meta reports page 1 of 1.
  return {
    items: Array.isArray(data) ? data : [],
    meta: meta ?? { page: 1, limit: 10, total: 0, totalPages: 1 },
  }
}

/** Customers whose follow-up has fallen due. */
export function useMaintenanceDueQuery(
  businessId: string,
  params: MaintenanceDueParams,
  options: QuerySettings<MaintenanceDuePage> = {},
) {
  // A caller's options may replace the stale time and retry, but not the key, the read or the
  // gate, which follow them.
  return useQuery({
    staleTime: STALE_TIME_MS,
    retry: false,
    ...options,
    queryKey: maintenanceDueQueryKeys.list(businessId, params),
    queryFn: ({ signal }) => fetchMaintenanceDuePage(businessId, params, signal),
    enabled: useBusinessQueryGate(businessId, options.enabled),
  })
}

export function invalidateMaintenanceDue(cache: QueryClient, businessId: string): Promise<void> {
  return cache.invalidateQueries({ queryKey: maintenanceDueKey(businessId) })
}
