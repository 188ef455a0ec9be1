import { type QueryMeta, useQuery } from '@tanstack/react-query'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { appointmentApprovalsApi } from '../operations'
import { requireBusinessId } from '../query-helpers'
import { approvalsQueryKeys } from '../query-keys'
import { type BusinessId, type QuerySettings, useBusinessQueryGate } from '../workspace/business-query-gate'
import { readList } from './appointments-list.query'

export const APPROVALS_POLL_INTERVAL_MS = 300_000

export async function fetchPendingApprovals(
  businessId: string | null | undefined,
  signal?: AbortSignal,
  options?: QueryMeta,
): Promise<PendingApproval[]> {
  const id = requireBusinessId(businessId)
  return readList(
    await appointmentApprovalsApi.listPendingBusinessAppointmentApprovals({ businessId: id }, { signal, ...options }),
  )
}

/** Online bookings that wait for an answer. A poll that fails leaves the last list standing. */
export function usePendingApprovals(businessId: BusinessId, options: QuerySettings<PendingApproval[]> = {}) {
  return useQuery({
    ...options,
    queryKey: approvalsQueryKeys.pending(businessId),
    queryFn: ({ signal, meta }) => fetchPendingApprovals(businessId, signal, meta),
    enabled: useBusinessQueryGate(businessId, options.enabled),
    refetchInterval: APPROVALS_POLL_INTERVAL_MS,
    refetchOnWindowFocus: 'always',
  })
}
