import { mutationOptions } from '@tanstack/react-query'
import { applyCreatedAppointmentToCache, appointmentWriteKeys } from '@/appointments/visit-data/appointment-cache'
import { invalidateMaintenanceDue } from '@/appointments/visit-data/maintenance-due.query'
import { invalidateMaintenanceSuggestions } from '@/appointments/visit-data/maintenance-suggestions.query'
import { appointmentsApi } from '@/session/operations'
import { mutationRetry } from '@/session/query-client'
import { invalidateQueryKeys, requireBusinessId } from '@/session/query-helpers'
import { fetchAppointmentsPage } from '@/session/salon/appointments-list.query'
import type { BusinessId } from '@/session/workspace/business-query-gate'
import { businessWriteKey } from '@/session/write-key'
import { getHttpStatus, isRetryableNetworkError } from '@/shared/api-errors'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment, CreateAppointmentRequest } from '@/shared/lib/api/openapi/records/appointments'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { getDayWindow } from '@/shared/time-windows'
import { unwrapEnvelope } from '@/shared/unwrap-envelope'

const GONE: readonly AppointmentStatus[] = [AppointmentStatus.Cancelled, AppointmentStatus.Rejected]

/** Whoever waits for the answer to a booking has waited long already. */
const LAST_QUESTION_MS = 8000

/** The visit that a booking without an answer has left behind, if the service got as far as storing it. */
async function findStoredVisit(
  businessId: string,
  { customerId, scheduledDate, serviceIds }: CreateAppointmentRequest,
  signal?: AbortSignal,
): Promise<Appointment | undefined> {
  const question = { businessId, customerId, ...getDayWindow(new Date(scheduledDate)), limit: 100 }
  const { items } = await fetchAppointmentsPage(question, signal, { skipErrorToast: true }).catch((error) => {
    // Some members may book visits and not read them. Any other failure leaves open whether the visit is there.
    if (getHttpStatus(error) !== 403) throw error
    return { items: [] }
  })
  return items.find(
    ({ scheduledDate: startAt, services = [], status }) =>
      Date.parse(startAt) === Date.parse(scheduledDate) &&
      services.length === serviceIds.length &&
      services.every(({ id }) => serviceIds.includes(id)) &&
      !GONE.includes(status),
  )
}

interface Booking {
  request: CreateAppointmentRequest
  /** A booking was sent from this page before, and no answer came. */
  wasUnanswered: boolean
}

export const createAppointmentMutation = (businessId: BusinessId) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'createAppointment'),
    // Whoever has a customer on the phone is told at once that there is no connection; nothing is booked later.
    networkMode: 'always',
    retry: (failureCount, error) => getHttpStatus(error) === 429 && mutationRetry(failureCount, error),
    meta: { connectionToast: false },
    mutationFn: async ({ request, wasUnanswered }: Booking): Promise<ApiEnvelope<Appointment>> => {
      const id = requireBusinessId(businessId)
      const stored = wasUnanswered && (await findStoredVisit(id, request))
      if (stored) return { success: true, data: stored }
      try {
        return await appointmentsApi.createBusinessAppointment({ businessId: id }, request)
      } catch (error) {
        if (!isRetryableNetworkError(error) || getHttpStatus(error) === 429) throw error
        // Only the answer may have been lost. The book knows, and is asked before anybody books a second time.
        const found = await findStoredVisit(id, request, AbortSignal.timeout(LAST_QUESTION_MS)).catch(() => undefined)
        if (!found) throw error
        return { success: true, data: found }
      }
    },
    onSuccess: (answer, { request }, _, { client }) => {
      applyCreatedAppointmentToCache(client, requireBusinessId(businessId), answer)
      if (!unwrapEnvelope(answer)?.id) invalidateQueryKeys(client, appointmentWriteKeys)
      void invalidateMaintenanceSuggestions(client, businessId, request.customerId)
      void invalidateMaintenanceDue(client, businessId)
    },
    // A refusal often means that the times on the screen were old, and a lost answer that the visit may be stored.
    onError: (_error, _booking, _result, { client }) => invalidateQueryKeys(client, appointmentWriteKeys),
  })
