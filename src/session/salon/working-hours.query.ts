/*
 * Reads the opening hours of a business, through a plain fetcher, a reusable query definition and
 * a hook on top. An answer that isn't a list becomes an empty one, so callers can iterate without
 * a check.
 */
import { type QueryMeta, queryOptions, useQuery } from '@tanstack/react-query'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { workingHoursApi } from '../operations'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'

export const businessWorkingHoursQueryKeys = {
  // This root is separate from the personnel keys; invalidating the team leaves these hours
  // untouched.
  byBusiness: (businessId: string) => ['business-working-hours', businessId] as const,
}

export async function readBusinessWorkingHours(
  businessId: string,
  options: RequestOptions,
): Promise<WorkingHoursRow[]> {
  const { data } = await workingHoursApi.getBusinessWorkingHours({ businessId }, options)
  return Array.isArray(data) ? data : []
}

export const businessWorkingHoursQuery = (businessId: string) =>
  queryOptions({
    queryKey: businessWorkingHoursQueryKeys.byBusiness(businessId),
    // `meta` is spread into the request options, which lets a caller's query settings reach the
    // request.
    queryFn: ({ signal, meta }) => readBusinessWorkingHours(businessId, { signal, ...meta }),
  })

interface WeekQuestion {
  businessId: string
  enabled?: boolean
  meta?: QueryMeta
  refetchOnMount?: 'always'
}

/** The week in which the business is open. */
export function useBusinessWorkingHours({ businessId, enabled, ...options }: WeekQuestion) {
  // The shared definition follows the options, so key and fetch stay fixed.
  return useQuery({
    ...options,
    ...businessWorkingHoursQuery(businessId),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}
