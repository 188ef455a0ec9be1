/*
 * Reads the follow-up suggestions of one customer and caches them per business and customer. The
 * hook and the invalidation build their key through the same function, so a write refreshes the
 * entry that the screen reads.
 */
import { type QueryClient, type QueryFunctionContext, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { servicesApi } from '@/session/operations'
import { type QuerySettings, useBusinessQueryGate } from '@/session/workspace/business-query-gate'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'

const STALE_TIME_MS = 180_000

export const maintenanceSuggestionsQueryKeys = {
  all: ['business', 'services', 'maintenance-suggestions'] as const,
  // Trimming lets ' c1 ' and 'c1' share one entry, while a missing or blank id falls under 'none'.
  byCustomer: (businessId: string, customerId: string | null | undefined) =>
    [...maintenanceSuggestionsQueryKeys.all, businessId, customerId?.trim() || 'none'] as const,
}

/** Suggestions only help: where they can't be read, the screen goes without them. */
export async function fetchMaintenanceSuggestions(
  businessId: string,
  customerId: string,
  signal?: AbortSignal,
): Promise<MaintenanceSuggestion[]> {
  try {
    const fields = { businessId, customerId }
    const { data } = await servicesApi.listBusinessMaintenanceSuggestions(fields, quietly(signal))
    return Array.isArray(data) ? data : []
  } catch {
    // To the query this is a success: the empty list is cached and stays fresh for the stale time,
    // and no error state appears.
    return []
  }
}

export const maintenanceSuggestionsQuery = (businessId: string, customerId: string) => ({
  queryKey: maintenanceSuggestionsQueryKeys.byCustomer(businessId, customerId),
  queryFn: ({ signal }: Pick<QueryFunctionContext, 'signal'>) =>
    fetchMaintenanceSuggestions(businessId, customerId, signal),
  staleTime: STALE_TIME_MS,
  retry: false,
})

/** The follow-ups that one customer may need. */
export function useMaintenanceSuggestionsQuery(
  businessId: string,
  customerId: string | null | undefined,
  options: QuerySettings<MaintenanceSuggestion[]> = {},
) {
  const customer = customerId?.trim() ?? ''
  const canBook = useHasPermission(PERMISSIONS.APPOINTMENT_CREATE)
  // The gate comes after the options, so options.enabled counts only through it, together with the
  // permission and a non-blank id. Until then the key ends in 'none' and nothing is requested on
  // its own.
  return useQuery({
    ...maintenanceSuggestionsQuery(businessId, customer),
    ...options,
    enabled: useBusinessQueryGate(businessId, options.enabled, canBook && customer !== ''),
  })
}

export function invalidateMaintenanceSuggestions(
  cache: QueryClient,
  businessId: string,
  customerId: string | null | undefined,
): Promise<void> {
  return cache.invalidateQueries({ queryKey: maintenanceSuggestionsQueryKeys.byCustomer(businessId, customerId) })
}
