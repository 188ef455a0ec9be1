/*
 * Works out what can be done with a visit, first from the visit itself and then from the member's
 * rights. An appointment is reduced to its status, source, completion source, phase and two facts
 * about the customer; status and phase choose the actions, and a permission filter removes those
 * the member may not take. Both steps return new sets and keep no state, so an answer holds only
 * for the moment it was computed for. The remaining helpers answer yes-or-no questions about such
 * a set or about a single right.
 */
import { PERMISSIONS, type PermissionCode } from '@/session/workspace/permission-catalogue'
import { AppointmentSource, AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { isAutoCompletedAppointment } from './appointment-status'
import { type AppointmentVisitPhase, getAppointmentPhase } from './visit-segments'

export type AppointmentAction =
  'confirm' | 'reject' | 'cancel' | 'complete' | 'no_show' | 'reschedule' | 'call_customer' | 'view_customer'

type HasPermission = (code: string) => boolean

/**
 * Holds everything the visit's side of the decision depends on. The clock is already folded into
 * the phase, so the same context gives the same actions.
 */
export interface AppointmentActionContext extends Pick<Appointment, 'status' | 'completionSource' | 'source'> {
  phase: AppointmentVisitPhase
  hasCustomerPhone: boolean
  hasCustomerId: boolean
}

/** What can't change by itself any more. */
export const TERMINAL_APPOINTMENT_STATUSES: readonly string[] = [
  AppointmentStatus.Completed,
  AppointmentStatus.Cancelled,
  AppointmentStatus.Rejected,
  AppointmentStatus.NoShow,
]

/** The decisions that stand in a visit's action bar. */
export const PRIMARY_APPOINTMENT_ACTIONS = [
  'confirm',
  'reject',
  'cancel',
  'no_show',
  'complete',
] as const satisfies AppointmentAction[]

/**
 * An action without an entry is open to everyone, as call_customer and view_customer are. A new
 * action that needs a right must therefore be added here, and because the record is partial, the
 * type checker won't report a missing one.
 */
export const APPOINTMENT_ACTION_PERMISSIONS: Partial<Record<AppointmentAction, PermissionCode>> = {
  confirm: PERMISSIONS.APPOINTMENT_APPROVE,
  reject: PERMISSIONS.APPOINTMENT_APPROVE,
  cancel: PERMISSIONS.APPOINTMENT_CANCEL,
  complete: PERMISSIONS.APPOINTMENT_COMPLETE,
  no_show: PERMISSIONS.APPOINTMENT_COMPLETE,
  reschedule: PERMISSIONS.APPOINTMENT_UPDATE,
}

/**
 * Rescheduling is offered only while the visit is upcoming. For scheduled and confirmed visits the
 * start is also the point where cancelling gives way to completing, and only a confirmed visit can
 * become a no-show.
 */
function getStatusActions(context: AppointmentActionContext): AppointmentAction[] {
  const isUpcoming = context.phase === 'upcoming'
  switch (context.status) {
    case AppointmentStatus.Completed:
      // A member may confirm by hand what the service completed by itself.
      return isAutoCompletedAppointment(context) ? ['complete'] : []
    case AppointmentStatus.PendingApproval: {
      // Only an online booking is rejected; any other source, or none, gets cancel instead. The
      // two never appear together.
      const refusal = context.source === AppointmentSource.Online ? 'reject' : 'cancel'
      return isUpcoming ? ['reschedule', 'confirm', refusal] : ['confirm', refusal]
    }
    case AppointmentStatus.Scheduled:
      return isUpcoming ? ['reschedule', 'cancel'] : ['complete']
    case AppointmentStatus.Confirmed:
      return isUpcoming ? ['reschedule', 'cancel'] : ['complete', 'no_show']
    // Waiting for a deposit, cancelled, rejected, no-show and any status not listed above offer
    // nothing, in every phase.
    default:
      return []
  }
}

/** What the visit itself allows, whoever asks. */
export function resolveAppointmentActions(context: AppointmentActionContext): Set<AppointmentAction> {
  // A set keeps insertion order, so the customer actions come before those of the status when a
  // caller iterates.
  const actions = new Set<AppointmentAction>()
  if (context.hasCustomerPhone) actions.add('call_customer')
  if (context.hasCustomerId) actions.add('view_customer')
  for (const action of getStatusActions(context)) actions.add(action)
  return actions
}

export function filterActionsByPermission(
  actions: ReadonlySet<AppointmentAction>,
  hasPermission: HasPermission,
): Set<AppointmentAction> {
  const isPermitted = (action: AppointmentAction) => {
    const code = APPOINTMENT_ACTION_PERMISSIONS[action]
    return !code || hasPermission(code)
  }
  return new Set([...actions].filter(isPermitted))
}

/** What this member may do with the visit at that moment: ask at every render, for the answer changes as time passes. */
export function getAllowedAppointmentActions(
  appointment: Appointment,
  { now = new Date(), hasPermission }: { now?: Date; hasPermission: HasPermission },
): Set<AppointmentAction> {
  const { status, completionSource, source, customer } = appointment
  const actions = resolveAppointmentActions({
    status,
    completionSource,
    source,
    phase: getAppointmentPhase(appointment, now),
    hasCustomerPhone: Boolean(customer?.phone?.trim()),
    hasCustomerId: Boolean(customer?.id),
  })
  return filterActionsByPermission(actions, hasPermission)
}

/**
 * Rescheduling and the customer actions don't count. An upcoming confirmed visit seen by a member
 * with only the update right can still be rescheduled, yet this returns false.
 */
export const hasPrimaryAppointmentActions = (actions: ReadonlySet<AppointmentAction>): boolean =>
  PRIMARY_APPOINTMENT_ACTIONS.some((action) => actions.has(action))

export const canCreateAppointment = (hasPermission: HasPermission): boolean =>
  hasPermission(PERMISSIONS.APPOINTMENT_CREATE)

export const canApproveAppointments = (hasPermission: HasPermission): boolean =>
  hasPermission(PERMISSIONS.APPOINTMENT_APPROVE)
