/*
 * Reads a single service and the catalogue of standard services through React Query. The detail
 * key holds both ids, so each pair of business and service has its own cache entry, while the
 * catalogue has one entry for all.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { serviceCatalogApi, servicesApi } from '@/session/operations'
import type { Service, ServiceCatalog } from '@/shared/lib/api/openapi/records/services'

const serviceDetailQueryKeys = {
  all: ['business', 'services', 'detail'] as const,
  detail: (businessId: string, serviceId: string) => [...serviceDetailQueryKeys.all, businessId, serviceId] as const,
}

export async function fetchServiceDetail(businessId: string, id: string, signal?: AbortSignal): Promise<Service> {
  const { data } = await servicesApi.getBusinessService({ businessId, id }, quietly(signal))
  // An empty answer must fail here: React Query doesn't take undefined as the data of a query.
  if (!data) throw new Error('Service not found')
  return data
}

export const serviceDetailQuery = (businessId: string, serviceId: string) =>
  queryOptions({
    queryKey: serviceDetailQueryKeys.detail(businessId, serviceId),
    queryFn: ({ signal }) => fetchServiceDetail(businessId, serviceId, signal),
  })

/**
 * With 'always' each mount asks the server again, even if the cached copy still counts as fresh;
 * that copy is shown meanwhile.
 */
export const useServiceDetail = (businessId: string, serviceId: string) =>
  useQuery({ ...serviceDetailQuery(businessId, serviceId), refetchOnMount: 'always' })

const serviceCatalogQueryKeys = { all: ['service-catalog'] as const }

async function fetchServiceCatalog({ signal }: { signal: AbortSignal }): Promise<ServiceCatalog> {
  const { data } = await serviceCatalogApi.listServiceCatalog(quietly(signal))
  // Whatever isn't an array, a missing answer included, becomes an empty list.
  return { categories: Array.isArray(data?.categories) ? data.categories : [] }
}

/** The standard services, the same for every business. */
export const useServiceCatalog = (options: { retryOnMount?: boolean } = {}) =>
  useQuery({ ...options, queryKey: serviceCatalogQueryKeys.all, queryFn: fetchServiceCatalog })
