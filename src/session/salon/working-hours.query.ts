import { type QueryMeta, queryOptions, useQuery } from '@tanstack/react-query'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { workingHoursApi } from '../operations'
import { requireBusinessId } from '../query-helpers'
import type { BusinessId } from '../workspace/business-query-gate'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'

export const businessWorkingHoursQueryKeys = {
  byBusiness: (businessId: BusinessId) => ['business-working-hours', businessId || 'none'] as const,
}

export async function readBusinessWorkingHours(
  businessId: string,
  options: RequestOptions,
): Promise<WorkingHoursRow[]> {
  const { data } = await workingHoursApi.getBusinessWorkingHours({ businessId }, options)
  return Array.isArray(data) ? data : []
}

export const businessWorkingHoursQuery = (businessId: BusinessId) =>
  queryOptions({
    queryKey: businessWorkingHoursQueryKeys.byBusiness(businessId),
    queryFn: ({ signal, meta }) => readBusinessWorkingHours(requireBusinessId(businessId), { signal, ...meta }),
  })

interface WeekQuestion {
  businessId: BusinessId
  enabled?: boolean
  meta?: QueryMeta
  refetchOnMount?: 'always'
}

/** The week in which the business is open. */
export function useBusinessWorkingHours({ businessId, enabled, ...options }: WeekQuestion) {
  return useQuery({
    ...options,
    ...businessWorkingHoursQuery(businessId),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}
