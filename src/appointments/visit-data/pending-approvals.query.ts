import { useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { appointmentApprovalsApi } from '@/session/operations'
import { retryUntilRead } from '@/session/query-client'
import { approvalsQueryKeys } from '@/session/query-keys'
import { readList } from '@/session/salon/appointments-list.query'
import { type QuerySettings, useBusinessQueryGate } from '@/session/workspace/business-query-gate'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { DAY_MS, MINUTE_MS } from '@/shared/time/time-units'

/** As often as the book is read, or its rows would contradict the cards above them. */
export const APPROVALS_POLL_INTERVAL_MS = MINUTE_MS

export async function fetchPendingApprovals(businessId: string, signal?: AbortSignal): Promise<PendingApproval[]> {
  return readList(
    await appointmentApprovalsApi.listPendingBusinessAppointmentApprovals({ businessId }, quietly(signal)),
  )
}

/** Online bookings that wait for an answer. A poll that fails leaves the last list standing, and says nothing. */
export function usePendingApprovals(businessId: string, options: QuerySettings<PendingApproval[]> = {}) {
  const queryKey = approvalsQueryKeys.pending(businessId)
  return useQuery({
    ...options,
    queryKey,
    queryFn: ({ signal }) => fetchPendingApprovals(businessId, signal),
    enabled: useBusinessQueryGate(businessId, options.enabled),
    refetchInterval: APPROVALS_POLL_INTERVAL_MS,
    retry: retryUntilRead(queryKey),
    gcTime: DAY_MS,
    refetchOnWindowFocus: 'always',
  })
}
