import { useQuery } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { keepPagedData } from '@/session/query-helpers'
import { appointmentsQueryKeys } from '@/session/query-keys'
import { fetchAppointmentsPage, useAppointmentsList } from '@/session/salon/appointments-list.query'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { CUSTOMER_APPOINTMENTS_PAGE_SIZE } from './customer-appointments'

/** The most that the service puts on one page. */
const LARGEST_PAGE = 100

/** All of them or a failure: a history with a hole would look complete. */
export async function fetchAllCustomerAppointments(
  businessId: string,
  customerId: string,
  signal?: AbortSignal,
): Promise<Appointment[]> {
  const found = new Map<string, Appointment>()
  for (let page = 1; ; page += 1) {
    signal?.throwIfAborted()
    const question = { businessId, customerId, page, limit: LARGEST_PAGE }
    const { items, meta } = await fetchAppointmentsPage(question, signal, QUIET)
    const countBefore = found.size
    for (const item of items) if (!found.has(item.id)) found.set(item.id, item)
    if ((items.length > 0 && found.size === countBefore) || (meta && meta.page !== page)) {
      throw new Error('Repeated appointment page')
    }
    const isLast = meta && Number.isFinite(meta.totalPages) ? page >= meta.totalPages : items.length < LARGEST_PAGE
    if (isLast) return [...found.values()]
    if (items.length === 0) throw new Error('Missing appointment page')
  }
}

/** She rings up to ask for her hour, and a colleague may have moved it a moment ago. */
const ALWAYS_READ = { staleTime: 0, refetchOnWindowFocus: true } as const

export function useCustomerAllAppointmentsQuery(businessId: string, customerId: string, enabled: boolean) {
  return useQuery({
    queryKey: [...appointmentsQueryKeys.all, 'customer-all', businessId, customerId],
    queryFn: ({ signal }) => fetchAllCustomerAppointments(businessId, customerId, signal),
    enabled,
    ...ALWAYS_READ,
  })
}

export function useCustomerAppointmentsPage(businessId: string, customerId: string, page: number, enabled: boolean) {
  return useAppointmentsList(
    { businessId, customerId, page, limit: CUSTOMER_APPOINTMENTS_PAGE_SIZE },
    { enabled, meta: QUIET, placeholderData: keepPagedData(businessId, customerId), ...ALWAYS_READ },
  )
}
