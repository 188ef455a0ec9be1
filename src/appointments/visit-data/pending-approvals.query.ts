import { type QueryMeta, useQuery } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { appointmentApprovalsApi } from '@/session/operations'
import { approvalsQueryKeys } from '@/session/query-keys'
import { readList } from '@/session/salon/appointments-list.query'
import { type QuerySettings, useBusinessQueryGate } from '@/session/workspace/business-query-gate'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { HOUR_MS, MINUTE_MS } from '@/shared/time/time-units'

/** As often as the book is read, or its rows would contradict the cards above them. */
export const APPROVALS_POLL_INTERVAL_MS = MINUTE_MS

export async function fetchPendingApprovals(
  businessId: string,
  signal?: AbortSignal,
  options?: QueryMeta,
): Promise<PendingApproval[]> {
  return readList(
    await appointmentApprovalsApi.listPendingBusinessAppointmentApprovals({ businessId }, { signal, ...options }),
  )
}

/** Online bookings that wait for an answer. A poll that fails leaves the last list standing, and says nothing. */
export function usePendingApprovals(businessId: string, options: QuerySettings<PendingApproval[]> = {}) {
  return useQuery({
    ...options,
    queryKey: approvalsQueryKeys.pending(businessId),
    queryFn: ({ signal, meta, client, queryKey }) =>
      fetchPendingApprovals(businessId, signal, client.getQueryData(queryKey) ? QUIET : meta),
    enabled: useBusinessQueryGate(businessId, options.enabled),
    refetchInterval: APPROVALS_POLL_INTERVAL_MS,
    gcTime: HOUR_MS,
    refetchOnWindowFocus: 'always',
  })
}
