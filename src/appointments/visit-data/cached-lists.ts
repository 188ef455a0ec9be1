/*
 * Finds the cached visit lists and judges from a list's key and a visit's displayed start whether
 * that visit may be added to it.
 */
import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { appointmentsQueryKeys, readAppointmentListKey, UNRESOLVED_APPOINTMENTS_QUERY_KEY } from '@/session/query-keys'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { getAppointmentVisitSegments } from '../visit/visit-segments'

/** Everything in the cache that may hold visits. */
export const findAppointmentLists = (cache: QueryClient): Query[] =>
  [appointmentsQueryKeys.all, UNRESOLVED_APPOINTMENTS_QUERY_KEY].flatMap((queryKey) =>
    cache.getQueryCache().findAll({ queryKey }),
  )

/** Whether a visit that the list doesn't hold yet has its place on it. */
export function belongsToList(queryKey: QueryKey, businessId: string, appointment: Appointment): boolean {
  const list = readAppointmentListKey(queryKey)
  const start = Date.parse(getAppointmentVisitSegments(appointment).displayStart)
  // Without a customerId the list accepts a visit of any customer, and a key without a page counts
  // as page 1. The window is half-open: from 09:00 to 10:00, a start at 09:00 belongs and one at
  // 10:00 doesn't. An unreadable start is NaN and fails against either bound.
  return (
    list.businessId === businessId &&
    (list.page ?? 1) === 1 &&
    (list.customerId ?? appointment.customer?.id) === appointment.customer?.id &&
    (typeof list.from !== 'string' || start >= Date.parse(list.from)) &&
    (typeof list.to !== 'string' || start < Date.parse(list.to))
  )
}
