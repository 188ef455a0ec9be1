/*
 * Reads which staff members can be assigned to a set of services. useAssignableStaff tidies the
 * ids, uses them both for the cache key and for the request, and leaves the reading to
 * fetchAssignableStaff.
 */
import { useQuery } from '@tanstack/react-query'
import { appointmentsApi } from '@/session/operations'
import { assignableStaffQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { AssignableStaff } from '@/shared/lib/api/openapi/records/appointments'

const STALE_TIME_MS = 60_000

/** The members who can do every one of the services. */
export async function fetchAssignableStaff(
  businessId: string,
  serviceIds: string[],
  signal?: AbortSignal,
): Promise<AssignableStaff[]> {
  // No services means no request; an answer whose data is not a list also comes back as an empty
  // one.
  if (serviceIds.length === 0) return []
  const { data } = await appointmentsApi.listBusinessAssignableStaff({ businessId, serviceIds }, { signal })
  return Array.isArray(data) ? data : []
}

interface Cart {
  serviceIds: readonly string[]
  enabled?: boolean
}

export function useAssignableStaff(businessId: string, { serviceIds, enabled = true }: Cart) {
  // Sorting lets the same services picked in another order share one cache entry. filter returns a
  // new array, so the caller's readonly list is not reordered by sort.
  const cart = serviceIds.filter(Boolean).sort()
  return useQuery({
    queryKey: assignableStaffQueryKeys.byCart(businessId, cart),
    queryFn: ({ signal }) => fetchAssignableStaff(businessId, cart, signal),
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && cart.length > 0 }),
    staleTime: STALE_TIME_MS,
  })
}
