import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { invalidateQueryKeys, removeFromListCache } from '@/session/query-helpers'
import {
  appointmentDetailQueryKeys,
  appointmentsQueryKeys,
  approvalsQueryKeys,
  availableSlotsQueryKeys,
  customerKeys,
  queryInvalidationSets,
  smsQueryKeys,
} from '@/session/query-keys'
import { type AppointmentPage, isAppointmentPage } from '@/session/salon/appointments-list.query'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { isRecord } from '@/shared/record'
import { fetchAppointment } from './appointment-detail.query'
import { belongsToList, findAppointmentLists } from './cached-lists'

type Place = 'front' | 'end'

function addTo({ items, meta, ...rest }: AppointmentPage, appointment: Appointment, place: Place): AppointmentPage {
  return {
    ...rest,
    items: place === 'front' ? [appointment, ...items] : [...items, appointment],
    meta: meta?.totalItems === undefined ? meta : { ...meta, totalItems: meta.totalItems + 1 },
  }
}

function writeIntoLists(cache: QueryClient, businessId: string, appointment: Appointment, place: Place): void {
  const isWritten = ({ id }: Appointment) => id === appointment.id
  for (const query of findAppointmentLists(cache)) {
    const { data, dataUpdatedAt, isInvalidated } = query.state
    if (!isAppointmentPage(data)) continue
    const isHeld = data.items.some(isWritten)
    if (!isHeld && !belongsToList(query.queryKey, businessId, appointment)) continue
    const page = isHeld
      ? { ...data, items: data.items.map((item) => (isWritten(item) ? appointment : item)) }
      : addTo(data, appointment, place)
    // The list keeps its age: one visit written into it says nothing new about the others.
    query.setData(page, { updatedAt: dataUpdatedAt, manual: true })
    if (isInvalidated) query.invalidate()
  }
}

/** The unresolved visits are gathered page by page. That read goes on, since it keeps what is written in between. */
const isGathering = (data: unknown): boolean => isRecord(data) && data.isComplete === false

/** Cancels the reads under way, whose answers may be older than the write, and returns their keys to be read again. */
function cancelOvertakenReads(cache: QueryClient, detailKey: QueryKey): QueryKey[] {
  const isOvertaken = ({ state }: Query) => state.fetchStatus === 'fetching' && !isGathering(state.data)
  const detail = cache.getQueryCache().findAll({ queryKey: detailKey })
  const queries = [...findAppointmentLists(cache), ...detail].filter(isOvertaken)
  for (const query of queries) void query.cancel({ revert: true })
  return queries.map(({ queryKey }) => queryKey)
}

/** Every screen shows the written visit at once, without reading its list again. */
function writeAppointment(cache: QueryClient, businessId: string, appointment: Appointment, place: Place): void {
  const detailKey = appointmentDetailQueryKeys.byId(businessId, appointment.id)
  const overtaken = cancelOvertakenReads(cache, detailKey)
  cache.setQueryData(detailKey, appointment)
  writeIntoLists(cache, businessId, appointment, place)
  invalidateQueryKeys(cache, overtaken)
  refreshCustomer(cache, businessId, appointment)
}

/** A customer's own lists and figures are paged and counted by the service, so they are read again. */
function refreshCustomer(cache: QueryClient, businessId: string, { customer, status }: Appointment): void {
  if (!customer?.id) return
  void cache.invalidateQueries({
    queryKey: appointmentsQueryKeys.all,
    predicate: ({ queryKey }) => queryKey.includes(customer.id),
  })
  void cache.invalidateQueries({ queryKey: customerKeys.detail(businessId, customer.id) })
  // The customers' rows count completed visits, and a missed one may have been completed automatically before.
  if (status === AppointmentStatus.Completed || status === AppointmentStatus.NoShow) {
    void cache.invalidateQueries({ queryKey: queryInvalidationSets.customers.listPrefix(businessId) })
  }
}

/** Takes the answer to a booking. */
export function applyCreatedAppointmentToCache(
  cache: QueryClient,
  businessId: string,
  answer: ApiEnvelope<Appointment>,
): void {
  const appointment = unwrapEnvelope(answer)
  if (!appointment?.id) return
  writeAppointment(cache, businessId, appointment, 'front')
  invalidateQueryKeys(cache, queryInvalidationSets.appointments.afterWrite(businessId))
}

export function applyUpdatedAppointmentToCache(cache: QueryClient, businessId: string, appointment: Appointment): void {
  writeAppointment(cache, businessId, appointment, 'end')
  invalidateQueryKeys(cache, queryInvalidationSets.appointments.afterWrite(businessId))
}

/** A visit that was read by itself may have been moved or decided on another device since the lists were read. */
export function applyReadAppointmentToCache(
  cache: QueryClient,
  businessId: string,
  appointment: Appointment,
  readAt: number,
): void {
  const differs = ({ id, status, scheduledDate }: Appointment) =>
    id === appointment.id && (status !== appointment.status || scheduledDate !== appointment.scheduledDate)
  const isBehind = ({ state: { data, dataUpdatedAt } }: Query) =>
    dataUpdatedAt <= readAt && isAppointmentPage(data) && data.items.some(differs)
  if (findAppointmentLists(cache).some(isBehind)) applyUpdatedAppointmentToCache(cache, businessId, appointment)
}

export function removePendingApprovalFromCache(cache: QueryClient, businessId: string, appointmentId: string): void {
  const queryKey = approvalsQueryKeys.pending(businessId)
  // A poll that is on its way would bring the answered booking back.
  void cache.cancelQueries({ queryKey })
  removeFromListCache(cache, queryKey, appointmentId)
}

/** Fails when the visit can't be read. */
export async function refreshAppointmentFromServer(
  cache: QueryClient,
  businessId: string,
  appointmentId: string,
): Promise<void> {
  const appointment = await fetchAppointment(businessId, appointmentId, QUIET)
  if (appointment?.id) applyUpdatedAppointmentToCache(cache, businessId, appointment)
}

/** What a write to a visit may change, to be read again when it failed or nobody knows whether it was carried out. */
export const appointmentWriteKeys = [
  appointmentsQueryKeys.all,
  appointmentDetailQueryKeys.all,
  approvalsQueryKeys.all,
  availableSlotsQueryKeys.all,
  customerKeys.all,
  smsQueryKeys.all,
]
