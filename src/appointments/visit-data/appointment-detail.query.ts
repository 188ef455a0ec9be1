import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { appointmentsApi } from '@/session/operations'
import { appointmentDetailQueryKeys } from '@/session/query-keys'
import { isAppointmentPage } from '@/session/salon/appointments-list.query'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { MINUTE_MS } from '@/shared/time/time-units'
import { findAppointmentLists } from './cached-lists'

type Id = string | null | undefined

export const fetchAppointment = async (businessId: string, id: string, options?: RequestOptions) =>
  unwrapEnvelope(await appointmentsApi.getBusinessAppointment({ businessId, id }, options))

/** The visit as some screen already shows it. */
export function findCachedAppointment(
  cache: QueryClient,
  businessId: string,
  appointmentId: Id,
): Appointment | undefined {
  const isWanted = ({ id }: Appointment) => id === appointmentId
  const lists = findAppointmentLists(cache).map(({ state }) => state.data)
  return (
    cache.getQueryData<Appointment>(appointmentDetailQueryKeys.byId(businessId, appointmentId)) ??
    lists.flatMap((data) => (isAppointmentPage(data) ? data.items : [])).find(isWanted)
  )
}

export function useAppointmentDetailQuery(businessId: string, appointmentId: Id) {
  const cache = useQueryClient()
  return useQuery({
    queryKey: appointmentDetailQueryKeys.byId(businessId, appointmentId),
    queryFn: ({ signal }) => fetchAppointment(businessId, appointmentId ?? '', quietly(signal)),
    enabled: useBusinessQueryEnabled({ businessId, enabled: Boolean(appointmentId) }),
    // Who taps a row sees the visit at once, and goes on seeing it when the line is too bad to read it anew.
    initialData: () => findCachedAppointment(cache, businessId, appointmentId),
    initialDataUpdatedAt: 0,
    // Colleagues decide about the same visit: whoever opens it, comes back to it or leaves it open sees it as it is now.
    refetchOnMount: 'always',
    refetchOnWindowFocus: 'always',
    staleTime: MINUTE_MS,
    refetchInterval: MINUTE_MS,
  })
}
