/*
 * Keeps a business's list of pending approvals up to date by polling. The answer is read with the
 * `readList` that visits use, so a bare list, an envelope and an empty answer all give an array.
 */
import { type QueryMeta, useQuery } from '@tanstack/react-query'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { appointmentApprovalsApi } from '../operations'
import { approvalsQueryKeys } from '../query-keys'
import { type QuerySettings, useBusinessQueryGate } from '../workspace/business-query-gate'
import { readList } from './appointments-list.query'

/**
 * Five minutes.
 */
export const APPROVALS_POLL_INTERVAL_MS = 300_000

export async function fetchPendingApprovals(
  businessId: string,
  signal?: AbortSignal,
  options?: QueryMeta,
): Promise<PendingApproval[]> {
  return readList(
    await appointmentApprovalsApi.listPendingBusinessAppointmentApprovals({ businessId }, { signal, ...options }),
  )
}

/** Online bookings that wait for an answer. A poll that fails leaves the last list standing. */
export function usePendingApprovals(businessId: string, options: QuerySettings<PendingApproval[]> = {}) {
  // Both refetch settings come after the caller's options and cannot be changed by them. Returning
  // to the window reads the list even if it is still fresh, which covers the time in which polling
  // rests in the background.
  return useQuery({
    ...options,
    queryKey: approvalsQueryKeys.pending(businessId),
    queryFn: ({ signal, meta }) => fetchPendingApprovals(businessId, signal, meta),
    enabled: useBusinessQueryGate(businessId, options.enabled),
    refetchInterval: APPROVALS_POLL_INTERVAL_MS,
    refetchOnWindowFocus: 'always',
  })
}
