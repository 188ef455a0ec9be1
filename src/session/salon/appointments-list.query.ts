/*
 * Reads a business's visits page by page and brings the service's answers into one shape. The hook
 * hands its params to the fetch function, whose answer passes through `toAppointmentPage` and
 * `readList`, so screens get an array of items even when the answer is empty. `readList` is
 * exported because other lists come in the same two forms.
 */
import { useQuery } from '@tanstack/react-query'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { ListMeta } from '@/shared/lib/api/pagination-meta'
import { isRecord } from '@/shared/record'
import { type AppointmentListParams, normalizeAppointmentListParams } from '@/shared/time/time-windows'
import { appointmentsApi } from '../operations'
import { appointmentsQueryKeys } from '../query-keys'
import { type QuerySettings, useBusinessQueryGate } from '../workspace/business-query-gate'

export interface AppointmentPage {
  items: Appointment[]
  meta: ListMeta | null
}

/** Besides pages of visits, the cache keeps staff, customers and plain lists under the same first key part. */
export const isAppointmentPage = (data: unknown): data is AppointmentPage => isRecord(data) && Array.isArray(data.items)

/** The service answers some lists bare, others in an envelope. */
type ListAnswer<Item> = Item[] | { data?: Item[]; meta?: ListMeta | null } | null | undefined

export function readList<Item>(answer: ListAnswer<Item>): Item[] {
  // Null, undefined and an envelope whose `data` is missing or no array all end as an empty list.
  const list = Array.isArray(answer) ? answer : answer?.data
  return Array.isArray(list) ? list : []
}

export function toAppointmentPage(answer: ListAnswer<Appointment>): AppointmentPage {
  // A bare array carries no paging, so `[a, b]` becomes `{ items: [a, b], meta: null }`.
  const meta = Array.isArray(answer) ? null : answer?.meta
  return { items: readList(answer), meta: meta ?? null }
}

export async function fetchAppointmentsPage(
  params: AppointmentListParams,
  signal?: AbortSignal,
  options?: RequestOptions,
): Promise<AppointmentPage> {
  return toAppointmentPage(
    await appointmentsApi.listBusinessAppointments(normalizeAppointmentListParams(params), { signal, ...options }),
  )
}

type ListParams = Omit<AppointmentListParams, 'businessId'> & { businessId: string }

/** One page of a business's visits. */
export function useAppointmentsList(
  { businessId, ...params }: ListParams,
  options: QuerySettings<AppointmentPage> = {},
) {
  // The caller's options come first, so they cannot replace the key, the fetch function or the
  // gate; their `enabled` is passed through the gate instead.
  return useQuery({
    ...options,
    queryKey: appointmentsQueryKeys.list({ businessId, ...params }),
    // The query's `meta` doubles as request options and is spread after the signal.
    queryFn: ({ signal, meta }) => fetchAppointmentsPage({ businessId, ...params }, signal, meta),
    enabled: useBusinessQueryGate(businessId, options.enabled),
  })
}
