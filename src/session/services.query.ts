/*
 * Reads the services of a business whose id may not be known yet, with one cache entry per
 * business and filter.
 */
import { useQuery } from '@tanstack/react-query'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { type BusinessId, type QuerySettings, useBusinessQueryGate } from './business-query-gate'
import { requireBusinessId } from './query-helpers'
import { type ServicesListFilter, servicesQueryKeys } from './query-keys'
import { fetchBusinessServices } from './shared-queries'

export function useBusinessServices(
  businessId: BusinessId,
  { locationId, includeMaintenances = false, ...options }: ServicesListFilter & QuerySettings<Service[]> = {},
) {
  // The default is applied before the key is built, so leaving the flag out and passing false
  // share an entry.
  const filter = { locationId, includeMaintenances }
  return useQuery({
    ...options,
    queryKey: servicesQueryKeys.byBusiness(businessId, filter),
    // The id is required inside the fetch, so the check runs with the request and not on every
    // render.
    queryFn: ({ signal }) => fetchBusinessServices(requireBusinessId(businessId), filter, signal),
    enabled: useBusinessQueryGate(businessId, options.enabled),
  })
}
