/*
 * Asks the service how many future visits the business has before it is archived. A null answer
 * leaves the count unknown, and the sheet then goes on without it.
 */
import { useQuery } from '@tanstack/react-query'
import { businessApi } from '@/session/operations'
import { archivePrecheckQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { BusinessArchivePrecheck } from '@/shared/lib/api/openapi/records/business'
import { isRecord } from '@/shared/record'

function readPrecheck(body: unknown): BusinessArchivePrecheck | null {
  // The answer may come bare or wrapped in `data`.
  const precheck = isRecord(body) && 'data' in body ? body.data : body
  // A missing or non-numeric count becomes 0 and "4" becomes 4; null is kept for a payload that is
  // no record.
  return isRecord(precheck) ? { upcomingAppointments: Number(precheck.upcomingAppointments) || 0 } : null
}

/** Nothing of it is kept: every opening of the sheet asks anew. */
export function useArchivePrecheckQuery(businessId: string) {
  return useQuery({
    queryKey: archivePrecheckQueryKeys.byBusiness(businessId),
    queryFn: async ({ signal }) =>
      readPrecheck(await businessApi.getBusinessArchivePrecheck({ businessId }, { signal })),
    enabled: useBusinessQueryEnabled({ businessId }),
    staleTime: 0,
    gcTime: 0,
  })
}
