import { hashKey, mutationOptions } from '@tanstack/react-query'
import { applyCreatedAppointmentToCache, appointmentWriteKeys } from '@/appointments/visit-data/appointment-cache'
import { invalidateMaintenanceDue } from '@/appointments/visit-data/maintenance-due.query'
import { invalidateMaintenanceSuggestions } from '@/appointments/visit-data/maintenance-suggestions.query'
import { appointmentsApi } from '@/session/operations'
import { mutationRetry } from '@/session/query-client'
import { invalidateQueryKeys } from '@/session/query-helpers'
import { fetchAppointmentsPage } from '@/session/salon/appointments-list.query'
import { findUnheard, type LookUpOptions, sendOnce } from '@/session/writes/send-once'
import { endTry, findTry, noteAnswer, noteFailure, noteTry } from '@/session/writes/tries'
import { businessWriteKey } from '@/session/writes/write-key'
import { getHttpStatus, isOutcomeUnknown } from '@/shared/lib/api/api-errors'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment, CreateAppointmentRequest } from '@/shared/lib/api/openapi/records/appointments'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { DAY_MS } from '@/shared/time/time-units'
import { getDayWindow } from '@/shared/time/time-windows'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import { BookedBeforeError } from './booking-errors'
import { takeOutWhatIsGone } from './gone-from-draft'

/** No salon books further ahead than a year. */
const BOOK_REACHES_MS = 366 * DAY_MS

const GONE: readonly AppointmentStatus[] = [AppointmentStatus.Cancelled, AppointmentStatus.Rejected]

/** Whether the visit is the one that the request asks for. Where it names no member, the service chooses one. */
function isRequestedVisit(visit: Appointment, request: CreateAppointmentRequest): boolean {
  const { scheduledDate, services = [], status, personnel } = visit
  return (
    Date.parse(scheduledDate) === Date.parse(request.scheduledDate) &&
    services.length === request.serviceIds.length &&
    services.every(({ id }) => request.serviceIds.includes(id)) &&
    (!request.personnelId || personnel?.id === request.personnelId) &&
    !GONE.includes(status)
  )
}

/**
 * After a lost answer the time, the member or the services may be corrected, and the first visit be stored all the same.
 * So a try is also known by its customer alone. One visit more is booked only once the first has been told of.
 */
async function sendUnlessBookedBefore<Answer>(
  customerTry: string,
  visits: readonly Appointment[],
  send: () => Promise<Answer>,
): Promise<Answer> {
  const earlier = await findTry(customerTry)
  const stored = earlier && visits.find(({ id, status }) => !earlier.known.includes(id) && !GONE.includes(status))
  if (stored) {
    await noteAnswer(customerTry)
    throw new BookedBeforeError(stored)
  }
  await noteTry(customerTry, { known: visits.map(({ id }) => id), sentAt: Date.now(), said: [] })
  try {
    return await send()
  } catch (error) {
    if (!earlier && !isOutcomeUnknown(error)) await endTry(customerTry)
    else noteFailure(customerTry, error)
    throw error
  }
}

const toCustomerSubject = (businessId: string, customerId: string) => ['createAppointment', businessId, customerId]

async function readVisitsAhead(businessId: string, customerId: string, { signal, ...quiet }: LookUpOptions) {
  const ahead = getDayWindow(new Date(), new Date(Date.now() + BOOK_REACHES_MS))
  return (await fetchAppointmentsPage({ businessId, customerId, ...ahead, limit: 100 }, signal, quiet)).items
}

/** A visit that nobody knows of, for one of these customers, is told of before another is booked. */
async function tellOfUnheardVisit(businessId: string, customerIds: Iterable<string>): Promise<void> {
  for (const customerId of customerIds) {
    const subject = toCustomerSubject(businessId, customerId)
    const stored = await findUnheard(subject, {
      lookUp: (options) => readVisitsAhead(businessId, customerId, options),
      isResult: ({ status }) => !GONE.includes(status),
    })
    if (!stored) continue
    await noteAnswer(hashKey(subject))
    throw new BookedBeforeError(stored)
  }
}

async function book(businessId: string, request: CreateAppointmentRequest, formerCustomers: ReadonlySet<string>) {
  const { customerId, scheduledDate, serviceIds, personnelId, notes } = request
  const customerTry = hashKey(toCustomerSubject(businessId, customerId))
  const subject = ['createAppointment', businessId, customerId, scheduledDate, [...serviceIds].sort(), personnelId]
  let visits: readonly Appointment[] = []
  const answer = await sendOnce({
    subject,
    says: notes,
    // After a lost answer the customer may be changed as well as the time. The same visit is looked for as such.
    ahead: async () => {
      const asked = new Set(formerCustomers).add(customerId)
      if (await findTry(hashKey(subject))) asked.delete(customerId)
      await tellOfUnheardVisit(businessId, asked)
    },
    send: (options) =>
      sendUnlessBookedBefore(customerTry, visits, () =>
        appointmentsApi.createBusinessAppointment({ businessId }, request, options),
      ),
    lookUp: async (options) => {
      visits = await readVisitsAhead(businessId, customerId, options)
      return visits
    },
    isResult: (visit) => isRequestedVisit(visit, request),
    // A stored visit keeps the note that it was booked with.
    adopt: async (visit, { isCorrected }) => {
      if (isCorrected) toast.warning(i18n.t('appointments:create.messages.noteCameLate'), { duration: 0 })
      return visit
    },
  })
  await noteAnswer(customerTry)
  return answer
}

/** `formerCustomers` stood in the form before: it may have been sent for one of them, also before a reload. */
export const createAppointmentMutation = (businessId: string, formerCustomers: ReadonlySet<string>) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'createAppointment'),
    // Whoever has a customer on the phone is told at once that there is no connection; nothing is booked later.
    networkMode: 'always',
    retry: (failureCount, error) => getHttpStatus(error) === 429 && mutationRetry(failureCount, error),
    meta: { connectionToast: false },
    mutationFn: async (request: CreateAppointmentRequest): Promise<ApiEnvelope<Appointment>> => {
      const answer = await book(businessId, request, formerCustomers)
      return 'id' in answer ? { success: true, data: answer } : answer
    },
    onSuccess: (answer, request, _, { client }) => {
      applyCreatedAppointmentToCache(client, businessId, answer)
      if (!unwrapEnvelope(answer)?.id) invalidateQueryKeys(client, appointmentWriteKeys)
      void invalidateMaintenanceSuggestions(client, businessId, request.customerId)
      void invalidateMaintenanceDue(client, businessId)
    },
    // A refusal often means that the times on the screen were old, and a lost answer that the visit may be stored.
    onError: async (error, _request, _result, { client }) => {
      invalidateQueryKeys(client, appointmentWriteKeys)
      if (getHttpStatus(error) === 404) await takeOutWhatIsGone(client, businessId)
    },
  })
