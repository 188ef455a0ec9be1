/*
 * Pairs the cache key of a business's services with their fetch, and offers a hook that runs the
 * pair. The filter goes into both, so differently filtered lists don't overwrite each other.
 */
import { type QueryFunctionContext, useQuery } from '@tanstack/react-query'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { type ServicesListFilter, servicesQueryKeys } from '../query-keys'
import { fetchBusinessServices } from '../shared-queries'
import { type QuerySettings, useBusinessQueryGate } from '../workspace/business-query-gate'

export const businessServicesQuery = (businessId: string, filter: ServicesListFilter = {}) => ({
  queryKey: servicesQueryKeys.byBusiness(businessId, filter),
  // The query's `meta` travels on as request options.
  queryFn: ({ signal, meta }: Pick<QueryFunctionContext, 'signal' | 'meta'>) =>
    fetchBusinessServices(businessId, filter, signal, meta),
})

export function useBusinessServices(
  businessId: string,
  { locationId, includeMaintenances, ...options }: ServicesListFilter & QuerySettings<Service[]> = {},
) {
  // The shared key and fetch follow the caller's options and therefore win over them.
  return useQuery({
    ...options,
    ...businessServicesQuery(businessId, { locationId, includeMaintenances }),
    enabled: useBusinessQueryGate(businessId, options.enabled),
  })
}
