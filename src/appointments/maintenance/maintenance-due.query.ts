/*
 * Reads one page of due follow-ups from the services API and keeps it in the query cache. The hook
 * builds its key from business and parameters, then hands the fetch an abort signal; the
 * invalidation uses the start of that same key, so both must keep its order.
 */
import { type QueryClient, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { servicesApi } from '@/session/operations'
import { requireBusinessId } from '@/session/query-helpers'
import { useBusinessQueryEnabled } from '@/session/WorkspaceContext'
import type { Paging } from '@/shared/lib/api/openapi/records/envelope'
import type { MaintenanceDueRow } from '@/shared/lib/api/openapi/records/services'
import type { ListMeta } from '@/shared/pagination-meta'

/**
 * Two minutes.
 */
const STALE_TIME_MS = 120_000

type Id = string | null | undefined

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
  all: ['business', 'services', 'maintenance-due'] as const,
  // The parameters come last, so that a key cut off after the business matches each of its pages
  // and filters.
  list: (businessId: Id, params: MaintenanceDueParams) =>
    [...maintenanceDueQueryKeys.all, businessId || 'none', params] as const,
}

export async function fetchMaintenanceDuePage(
  businessId: string,
  { page = 1, limit = 10, serviceId, includeBooked }: MaintenanceDueParams,
  signal?: AbortSignal,
): Promise<MaintenanceDuePage> {
  // An empty service is left out of the request, while `includeBooked: false` is still sent.
  const { data, meta } = await servicesApi.listBusinessMaintenanceDue(
    { businessId, page, limit, ...(serviceId && { serviceId }), ...(includeBooked !== undefined && { includeBooked }) },
    { skipErrorToast: true, signal },
  )
  return {
    items: Array.isArray(data) ? data : [],
    meta: meta ?? { page: 1, limit: 10, total: 0, totalPages: 1 },
  }
}

type DueOptions = Omit<UseQueryOptions<MaintenanceDuePage>, 'queryKey' | 'queryFn' | 'enabled'> & { enabled?: boolean }

/** Customers whose follow-up has fallen due. */
export function useMaintenanceDueQuery(
  businessId: Id,
  params: MaintenanceDueParams,
  { enabled, ...options }: DueOptions = {},
) {
  // Caller options may replace the stale time and retry above them, but not the key, the fetch or
  // the gate below.
  return useQuery({
    staleTime: STALE_TIME_MS,
    retry: false,
    ...options,
    queryKey: maintenanceDueQueryKeys.list(businessId, params),
    queryFn: ({ signal }) => fetchMaintenanceDuePage(requireBusinessId(businessId), params, signal),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}

/**
 * Prefix match: pages of other businesses stay fresh.
 */
export function invalidateMaintenanceDue(cache: QueryClient, businessId: Id): Promise<void> {
  return cache.invalidateQueries({ queryKey: [...maintenanceDueQueryKeys.all, businessId || 'none'] })
}
