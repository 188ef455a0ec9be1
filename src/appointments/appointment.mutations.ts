/*
 * Sends the writes on a visit (a new status, a new time, the answer to an online booking) and then
 * brings the query cache in line with the outcome. An answer that carries the visit with its id
 * goes straight into the cache; otherwise `readWrittenVisit` fetches the visit again. A write that
 * fails ends in `readAgain`, which marks the appointment queries as stale. The options are
 * constants outside React, so the callbacks take the `QueryClient` from the mutation's context,
 * and the hooks at the end only wrap these constants.
 */
import { type MutationFunctionContext, mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query'
import { unwrapEnvelope } from '@/session/account/session-state'
import { appointmentApprovalsApi, appointmentMovesApi, appointmentsApi } from '@/session/operations'
import { invalidateQueryKeys, requireBusinessId } from '@/session/query-helpers'
import { customerKeys } from '@/session/query-keys'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import { i18n } from '@/texts'
import { toast } from '@/ui/toast'
import {
  applyUpdatedAppointmentToCache,
  appointmentWriteKeys,
  refreshAppointmentFromServer,
  removePendingApprovalFromCache,
} from './appointment-cache'
import { findCachedAppointment } from './appointment-detail.query'
import { parseApprovalResponse } from './approval-outcome'
import { invalidateMaintenanceSuggestions } from './maintenance-suggestions.query'

interface Target {
  businessId: string | null
  appointmentId: string
}

/**
 * `businessId` may still be null in a `Target`, since it is checked by `requireBusinessId` only
 * when a write or a cache update needs it.
 */
const toFields = ({ businessId, appointmentId }: Target) => ({
  businessId: requireBusinessId(businessId),
  id: appointmentId,
})

/** The write stands whether or not the visit can be read again; `status` is what it then has for certain. */
async function readWrittenVisit(cache: QueryClient, target: Target, status?: AppointmentStatus): Promise<void> {
  const { businessId, id } = toFields(target)
  try {
    // Awaited inside the `try`, so that a failed read ends in the `catch` and does not make a
    // successful write look like a failure.
    await refreshAppointmentFromServer(cache, businessId, id)
  } catch {
    const known = findCachedAppointment(cache, businessId, id)
    // Only the status is replaced, the other fields stay as they were cached. A move passes no
    // `status`, so after a failed read nothing is patched and the invalidation below does the work
    // alone.
    if (known && status) applyUpdatedAppointmentToCache(cache, businessId, { ...known, status })
    invalidateQueryKeys(cache, appointmentWriteKeys)
  }
}

/** A refusal often means that the screen was old, and a lost answer that the write may have been carried out. */
function readAgain(_error: Error, _variables: unknown, _result: unknown, { client }: MutationFunctionContext): void {
  invalidateQueryKeys(client, appointmentWriteKeys)
}

export const updateAppointmentStatusMutation = mutationOptions({
  mutationFn: async ({ status, ...target }: Target & { status: AppointmentStatus }) =>
    unwrapEnvelope(await appointmentsApi.updateBusinessAppointment(toFields(target), { status })),
  onSuccess: async (appointment, { status, ...target }, _, { client }) => {
    if (!appointment?.id) return readWrittenVisit(client, target, status)
    const { businessId } = toFields(target)
    const customerId = appointment.customer?.id
    applyUpdatedAppointmentToCache(client, businessId, appointment)
    // Only a completed visit goes on to the customer's data: a `NoShow`, or a visit without a
    // customer id, stops here. The two refreshes below are not awaited, so the mutation can settle
    // before they end.
    if (status !== AppointmentStatus.Completed || !customerId) return
    void invalidateMaintenanceSuggestions(client, businessId, customerId)
    void client.invalidateQueries({ queryKey: customerKeys.detail(customerId) })
  },
  onError: readAgain,
})

export const moveAppointmentMutation = mutationOptions({
  mutationFn: async ({ payload, ...target }: Target & { payload: { newDateTime: string } }) =>
    unwrapEnvelope(await appointmentMovesApi.moveBusinessAppointment(toFields(target), payload)),
  onSuccess: async (appointment, target, _, { client }) => {
    if (!appointment?.id) return readWrittenVisit(client, target)
    applyUpdatedAppointmentToCache(client, toFields(target).businessId, appointment)
  },
  onError: readAgain,
})

type Decision = Target & { payload?: { reason?: string } }

/** Answers an online booking; the result tells what became of the messages to the customer. */
function decisionMutation(
  status: AppointmentStatus,
  send: (
    fields: ReturnType<typeof toFields>,
    payload: { reason?: string },
  ) => Promise<Parameters<typeof parseApprovalResponse>[0]>,
) {
  return mutationOptions({
    // A reply can arrive and still say that nothing was done. Throwing turns it into a failed
    // mutation, so `onError` runs and the booking is not taken off the pending list.
    mutationFn: async ({ payload = {}, ...target }: Decision) => {
      const { success, notifications } = parseApprovalResponse(await send(toFields(target), payload))
      if (!success) {
        toast.error(i18n.t('appointments:messages.statusUpdateError'))
        throw new Error('The service accepted the decision but did not carry it out')
      }
      return { notifications }
    },
    onSuccess: async (_, target, __, { client }) => {
      // Comes before the awaited read, so the booking leaves the pending list at once and not only
      // after another round trip.
      removePendingApprovalFromCache(client, toFields(target).businessId, target.appointmentId)
      await readWrittenVisit(client, target, status)
    },
    onError: readAgain,
  })
}

/**
 * The `payload` is dropped here: a confirmation is sent with an empty body, only a rejection
 * passes on its reason.
 */
export const confirmAppointmentApprovalMutation = decisionMutation(AppointmentStatus.Confirmed, (fields) =>
  appointmentApprovalsApi.confirmBusinessAppointment(fields, {}),
)

export const rejectAppointmentApprovalMutation = decisionMutation(AppointmentStatus.Rejected, (fields, payload) =>
  appointmentApprovalsApi.rejectBusinessAppointment(fields, payload),
)

export const useUpdateAppointmentStatusMutation = () => useMutation(updateAppointmentStatusMutation)
export const useMoveAppointmentMutation = () => useMutation(moveAppointmentMutation)
export const useConfirmAppointmentApprovalMutation = () => useMutation(confirmAppointmentApprovalMutation)
export const useRejectAppointmentApprovalMutation = () => useMutation(rejectAppointmentApprovalMutation)
