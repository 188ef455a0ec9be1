/*
 * Books an appointment through `sendOnce`, and gives it the means to find out after a lost answer
 * whether the visit was stored all the same: a lookup of the customer's visits and a test for the
 * one asked for. A success goes into the query cache and renews the maintenance queries. A failure
 * renews the appointment queries and, on a 404, clears the draft of what no longer exists.
 */
import { mutationOptions } from '@tanstack/react-query'
import { applyCreatedAppointmentToCache, appointmentWriteKeys } from '@/appointments/visit-data/appointment-cache'
import { invalidateMaintenanceDue } from '@/appointments/visit-data/maintenance-due.query'
import { invalidateMaintenanceSuggestions } from '@/appointments/visit-data/maintenance-suggestions.query'
import { appointmentsApi } from '@/session/operations'
import { mutationRetry } from '@/session/query-client'
import { invalidateQueryKeys } from '@/session/query-helpers'
import { fetchAppointmentsPage } from '@/session/salon/appointments-list.query'
import { sendOnce } from '@/session/writes/send-once'
import { businessWriteKey } from '@/session/writes/write-key'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment, CreateAppointmentRequest } from '@/shared/lib/api/openapi/records/appointments'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { DAY_MS } from '@/shared/time/time-units'
import { getDayWindow } from '@/shared/time/time-windows'
import { takeOutWhatIsGone } from './gone-from-draft'

/** No salon books further ahead than a year. */
const BOOK_REACHES_MS = 366 * DAY_MS

/**
 * A visit in one of these states doesn't count as the outcome of a booking, so the lookup leaves
 * it out.
 */
const GONE: readonly AppointmentStatus[] = [AppointmentStatus.Cancelled, AppointmentStatus.Rejected]

/** Whether the visit is the one that the request asks for. Where it names no member, the service chooses one. */
function isRequestedVisit(visit: Appointment, request: CreateAppointmentRequest): boolean {
  // Times are compared as instants, since one moment can be written in several ways; an unreadable
  // date gives NaN and matches nothing. The order of the services is irrelevant: two ids on each
  // side, each of them found in the request, make colour and cut equal to cut and colour.
  const { scheduledDate, services = [], personnel } = visit
  return (
    Date.parse(scheduledDate) === Date.parse(request.scheduledDate) &&
    services.length === request.serviceIds.length &&
    services.every(({ id }) => request.serviceIds.includes(id)) &&
    (!request.personnelId || personnel?.id === request.personnelId)
  )
}

async function book(businessId: string, asks: CreateAppointmentRequest): Promise<ApiEnvelope<Appointment>> {
  const { customerId } = asks
  // The subject names the salon and the customer but not the time. A booking sent again with a
  // corrected time therefore still meets the unanswered one before it.
  const answer = await sendOnce({
    subject: ['createAppointment', businessId, customerId],
    asks,
    send: (options) => appointmentsApi.createBusinessAppointment({ businessId }, asks, options),
    lookUp: async ({ signal, ...options }) => {
      const ahead = getDayWindow(new Date(), new Date(Date.now() + BOOK_REACHES_MS))
      const { items } = await fetchAppointmentsPage({ businessId, customerId, ...ahead, limit: 100 }, signal, options)
      return items.filter(({ status }) => !GONE.includes(status))
    },
    isResult: (visit) => isRequestedVisit(visit, asks),
  })
  // A visit found by the lookup comes back bare, with its `id` at the top; it is wrapped so that
  // the handlers below deal with one shape.
  return 'id' in answer ? { success: true, data: answer } : answer
}

export const createAppointmentMutation = (businessId: string) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'createAppointment'),
    // Whoever has a customer on the phone is told at once that there is no connection; nothing is booked later.
    networkMode: 'always',
    // A 429 may be repeated, as far as `mutationRetry` allows. Other failures, a lost answer among
    // them, go straight to `onError`.
    retry: (failureCount, error) => getHttpStatus(error) === 429 && mutationRetry(failureCount, error),
    meta: { connectionToast: false },
    mutationFn: (asks: CreateAppointmentRequest) => book(businessId, asks),
    onSuccess: (answer, request, _, { client }) => {
      applyCreatedAppointmentToCache(client, businessId, answer)
      if (!unwrapEnvelope(answer)?.id) invalidateQueryKeys(client, appointmentWriteKeys)
      void invalidateMaintenanceSuggestions(client, businessId, request.customerId)
      void invalidateMaintenanceDue(client, businessId)
    },
    // A refusal often means that the times on the screen were old, and a lost answer that the visit may be stored.
    onError: async (error, _request, _result, { client }) => {
      invalidateQueryKeys(client, appointmentWriteKeys)
      // React Query waits for this promise before the mutation settles as failed, so the draft has
      // been cleared by then.
      if (getHttpStatus(error) === 404) await takeOutWhatIsGone(client, businessId)
    },
  })
