import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { appointmentsQueryKeys, UNRESOLVED_APPOINTMENTS_QUERY_KEY } from '@/session/query-keys'
import type { BusinessId } from '@/session/workspace/business-query-gate'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { TimeWindow } from '@/shared/time/time-windows'
import { getAppointmentVisitSegments } from '../visit/visit-segments'

/** The keys of lists that span several pages, in the shape of a single page's key. */
const inWindow = (businessId: BusinessId, window: TimeWindow) =>
  appointmentsQueryKeys.list({ businessId, ...window }).slice(2)

export const appointmentListKeys = {
  whole: (businessId: BusinessId, window: TimeWindow) =>
    [...appointmentsQueryKeys.all, 'whole', ...inWindow(businessId, window)] as const,
  /** Apart from the others, which are read anew whenever the device comes back online: this one is too long for that. */
  unresolved: (businessId: BusinessId, window: TimeWindow) =>
    [...UNRESOLVED_APPOINTMENTS_QUERY_KEY, 'list', ...inWindow(businessId, window)] as const,
}

/** Everything in the cache that may hold visits. */
export const findAppointmentLists = (cache: QueryClient): Query[] =>
  [appointmentsQueryKeys.all, UNRESOLVED_APPOINTMENTS_QUERY_KEY].flatMap((queryKey) =>
    cache.getQueryCache().findAll({ queryKey }),
  )

/** Whether a visit that the list doesn't hold yet has its place on it. */
export function belongsToList(queryKey: QueryKey, businessId: string, appointment: Appointment): boolean {
  const [, , listBusinessId, page, , customerId, from, to] = queryKey
  const start = Date.parse(getAppointmentVisitSegments(appointment).displayStart)
  return (
    listBusinessId === businessId &&
    (page ?? 1) === 1 &&
    (customerId ?? appointment.customer?.id) === appointment.customer?.id &&
    (typeof from !== 'string' || start >= Date.parse(from)) &&
    (typeof to !== 'string' || start < Date.parse(to))
  )
}
