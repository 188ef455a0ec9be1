import { queryOptions } from '@tanstack/react-query'
import { serviceCatalogApi, servicesApi } from '@/session/operations'
import type { Service, ServiceCatalog } from '@/shared/lib/api/openapi/records/services'

/** The screens of the services tell of a failure themselves, once and in their own words. */
export const QUIET = { skipErrorToast: true } as const

export const serviceDetailQueryKeys = {
  all: ['business', 'services', 'detail'] as const,
  detail: (businessId: string, serviceId: string) => [...serviceDetailQueryKeys.all, businessId, serviceId] as const,
}

export async function fetchServiceDetail(businessId: string, id: string, signal?: AbortSignal): Promise<Service> {
  const { data } = await servicesApi.getBusinessService({ businessId, id }, { signal, ...QUIET })
  if (!data) throw new Error('Service not found')
  return data
}

export const serviceDetailQuery = (businessId: string, serviceId: string) =>
  queryOptions({
    queryKey: serviceDetailQueryKeys.detail(businessId, serviceId),
    queryFn: ({ signal }) => fetchServiceDetail(businessId, serviceId, signal),
  })

/** The standard services, the same for every business. */
export const serviceCatalogQuery = queryOptions({
  queryKey: ['service-catalog'],
  queryFn: async ({ signal }): Promise<ServiceCatalog> => {
    const { data } = await serviceCatalogApi.listServiceCatalog({ signal, ...QUIET })
    return { categories: Array.isArray(data?.categories) ? data.categories : [] }
  },
})
