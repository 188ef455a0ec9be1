/*
 * Turns a visit and the set of actions allowed on it into the flat signal that the page's tour
 * reads. describeVisitForTour copies the permission flags out of the set and sends the status
 * through getAppointmentStatusGroup. While there is no visit yet the signal is still complete,
 * with isReady false and the group 'other'.
 */
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { AppointmentStatusTourSignal } from '@/shell/tours/tour-signals'
import { isAutoCompletedAppointment } from '../visit/appointment-status'
import type { AppointmentAction } from '../visit/appointment-status-transitions'

type StatusGroup = AppointmentStatusTourSignal['statusGroup']

/** The statuses that the tour explains in words of their own. */
export function getAppointmentStatusGroup(status: string): StatusGroup {
  switch (status) {
    case AppointmentStatus.PendingApproval:
    case AppointmentStatus.Scheduled:
    case AppointmentStatus.Confirmed:
      return status
    default:
      return 'other'
  }
}

/** What the tour of the page is told about the visit and what may be done with it. */
export function describeVisitForTour(
  businessId: string,
  appointment: Appointment | undefined,
  allowed: ReadonlySet<AppointmentAction>,
): AppointmentStatusTourSignal {
  // An auto-completed visit may still allow 'complete' or 'no_show', so visitStarted is held false
  // for it while hasComplete and hasNoShow go on reporting the set as it is.
  const isAutoCompleted = appointment !== undefined && isAutoCompletedAppointment(appointment)
  return {
    businessId,
    isReady: appointment !== undefined,
    isAutoCompleted,
    statusGroup: appointment ? getAppointmentStatusGroup(appointment.status) : 'other',
    visitStarted: !isAutoCompleted && (allowed.has('complete') || allowed.has('no_show')),
    hasConfirm: allowed.has('confirm'),
    hasReject: allowed.has('reject'),
    hasCancel: allowed.has('cancel'),
    hasComplete: allowed.has('complete'),
    hasNoShow: allowed.has('no_show'),
    hasReschedule: allowed.has('reschedule'),
  }
}
