import { type MutationFunctionContext, mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query'
import { QUIET, tellFailure } from '@/session/error-toasts'
import { appointmentApprovalsApi, appointmentMovesApi, appointmentsApi } from '@/session/operations'
import { invalidateQueryKeys } from '@/session/query-helpers'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { isOutcomeUnknown } from '@/shared/lib/api/api-errors'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { isRecord } from '@/shared/record'
import { i18n } from '@/texts'
import type { PendingWrite } from '@/ui/press/pending-write'
import { isAppointmentCompleted, isMaintenanceAppointment } from '../visit/appointment-status'
import { parseApprovalResponse } from '../visit/approval-outcome'
import {
  applyUpdatedAppointmentToCache,
  appointmentWriteKeys,
  refreshAppointmentFromServer,
  removePendingApprovalFromCache,
} from './appointment-cache'
import { fetchAppointment, findCachedAppointment } from './appointment-detail.query'
import { invalidateMaintenanceDue } from './maintenance-due.query'
import { invalidateMaintenanceSuggestions } from './maintenance-suggestions.query'

interface Target {
  businessId: string
  appointmentId: string
}

const VISIT_WRITE_KEY = ['visit-write']
const WRITE_KEYS = { decision: [...VISIT_WRITE_KEY, 'decision'], move: [...VISIT_WRITE_KEY, 'move'] }

/**
 * What is running or waiting of this visit's writes, whichever screen has sent it. A second one is not offered
 * meanwhile: a new time could contradict a cancellation. A sheet names the `kind` that it sends, and takes back no
 * other.
 */
export function useVisitWrite(appointmentId: string, kind?: keyof typeof WRITE_KEYS): PendingWrite {
  return usePendingWrites({
    mutationKey: kind ? WRITE_KEYS[kind] : VISIT_WRITE_KEY,
    predicate: ({ state: { variables } }) => isRecord(variables) && variables.appointmentId === appointmentId,
  })
}

const toFields = ({ businessId, appointmentId }: Target) => ({
  businessId,
  id: appointmentId,
})

/** The write stands whether or not the visit can be read again; `status` is what it then has for certain. */
async function readWrittenVisit(cache: QueryClient, target: Target, status?: AppointmentStatus): Promise<void> {
  const { businessId, id } = toFields(target)
  try {
    await refreshAppointmentFromServer(cache, businessId, id)
  } catch {
    const known = findCachedAppointment(cache, businessId, id)
    if (known && status) applyUpdatedAppointmentToCache(cache, businessId, { ...known, status })
    invalidateQueryKeys(cache, appointmentWriteKeys)
  }
}

/** A refusal often means that the screen was old, and a lost answer that the write may have been carried out. */
function readAgain(_error: Error, target: Target, _result: unknown, { client }: MutationFunctionContext): void {
  invalidateQueryKeys(client, appointmentWriteKeys)
  // The past visits without an outcome are too many pages to read again: they learn of this one only.
  refreshAppointmentFromServer(client, target.businessId, target.appointmentId).catch(() => {})
}

/** Who is due again depends on the visits that were completed, and on the follow-ups that still stand. */
function refreshFollowUps(cache: QueryClient, businessId: string, appointment: Appointment): void {
  const customerId = appointment.customer?.id
  if (!customerId || !(isAppointmentCompleted(appointment) || isMaintenanceAppointment(appointment))) return
  void invalidateMaintenanceSuggestions(cache, businessId, customerId)
  void invalidateMaintenanceDue(cache, businessId)
}

export const updateAppointmentStatusMutation = mutationOptions({
  mutationKey: WRITE_KEYS.decision,
  mutationFn: async ({ status, ...target }: Target & { status: AppointmentStatus }) =>
    unwrapEnvelope(await appointmentsApi.updateBusinessAppointment(toFields(target), { status })),
  onSuccess: async (appointment, { status, ...target }, _, { client }) => {
    if (!appointment?.id) return readWrittenVisit(client, target, status)
    applyUpdatedAppointmentToCache(client, target.businessId, appointment)
    refreshFollowUps(client, target.businessId, appointment)
  },
  onError: readAgain,
})

const moveAppointmentMutation = mutationOptions({
  mutationKey: WRITE_KEYS.move,
  mutationFn: async ({ payload, ...target }: Target & { payload: { newDateTime: string } }) =>
    unwrapEnvelope(await appointmentMovesApi.moveBusinessAppointment(toFields(target), payload)),
  onSuccess: async (appointment, target, _, { client }) => {
    if (!appointment?.id) return readWrittenVisit(client, target)
    applyUpdatedAppointmentToCache(client, target.businessId, appointment)
  },
  onError: readAgain,
})

type Decision = Target & { payload?: { reason?: string } }

/** Answers an online booking; the result tells what became of the messages to the customer. */
function decisionMutation(status: AppointmentStatus, send: typeof appointmentApprovalsApi.rejectBusinessAppointment) {
  return mutationOptions({
    mutationKey: WRITE_KEYS.decision,
    mutationFn: async ({ payload = {}, ...target }: Decision) => {
      const answer = await send(toFields(target), payload, QUIET).catch(async (error: unknown) => {
        if (!isOutcomeUnknown(error)) throw error
        // Told to try again, she would press on the next customer's booking, which has taken the place of this one.
        const visit = await fetchAppointment(target.businessId, target.appointmentId, QUIET).catch(() => null)
        if (visit?.status !== status) throw error
        return { data: { notifications: visit.notifications } }
      })
      const { success, notifications } = parseApprovalResponse(answer)
      if (!success) {
        const failure = new Error('The service accepted the decision but did not carry it out')
        tellFailure(failure, i18n.t('appointments:messages.statusUpdateError'))
        throw failure
      }
      return { notifications }
    },
    onSuccess: async (_, target, __, { client }) => {
      const { businessId, id } = toFields(target)
      removePendingApprovalFromCache(client, businessId, id)
      await readWrittenVisit(client, target, status)
      const decided = findCachedAppointment(client, businessId, id)
      if (decided) refreshFollowUps(client, businessId, decided)
    },
    onError: readAgain,
  })
}

export const confirmAppointmentApprovalMutation = decisionMutation(
  AppointmentStatus.Confirmed,
  appointmentApprovalsApi.confirmBusinessAppointment,
)

const rejectAppointmentApprovalMutation = decisionMutation(
  AppointmentStatus.Rejected,
  appointmentApprovalsApi.rejectBusinessAppointment,
)

export const useUpdateAppointmentStatusMutation = () => useMutation(updateAppointmentStatusMutation)
export const useMoveAppointmentMutation = () => useMutation(moveAppointmentMutation)
export const useConfirmAppointmentApprovalMutation = () => useMutation(confirmAppointmentApprovalMutation)
export const useRejectAppointmentApprovalMutation = () => useMutation(rejectAppointmentApprovalMutation)
