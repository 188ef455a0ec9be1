/*
 * Declares the calls around a salon's visits: booking and listing them, finding staff and free
 * slots, approving, and moving. They share one path prefix and are split into classes by task.
 * Moving a visit draws on two of them: `getBusinessAvailableSlots` finds the new time,
 * `moveBusinessAppointment` sets it.
 */
import type { AppointmentStatus } from './enumerations'
import { ApiOperations, data, json, page, query } from './operation'
import type { Appointment, AppointmentNotification, AssignableStaff, AvailableSlot, CreateAppointmentRequest, PendingApproval } from './records/appointments'
import type { Paging } from './records/envelope'

/**
 * `{businessId}` has no dollar sign, so it stays in the string as a placeholder, like `{id}`
 * further on in the paths.
 */
const business = '/v1/business/{businessId}'

/**
 * With `from` at 08:00 and `to` at 09:00, a visit at 09:00 is left out, so adjoining ranges never
 * list one twice.
 */
interface AppointmentsQuery extends Paging {
  customerId?: string
  /** ISO instants; `to` lies outside. */
  from?: string
  to?: string
}

/**
 * The UTC day differs from the local one: at UTC+3:30, local 02:00 is 22:30 of the day before in
 * UTC. Callers that think in local days have to convert.
 */
interface SlotsQuery {
  serviceIds: string[]
  /** A day in UTC, "YYYY-MM-DD". */
  date: string
  personnelId?: string
  /** The visit that is being moved takes no time from itself. */
  excludeAppointmentId?: string
}

/**
 * Either field may be absent, so a missing `success` has to be told from `false`.
 */
interface ApprovalOutcome {
  success?: boolean
  notifications?: AppointmentNotification[]
}

export class AppointmentsApi extends ApiOperations {
  createBusinessAppointment = this.operation('POST', `${business}/appointments`, json<CreateAppointmentRequest>(), data<Appointment>())
  listBusinessAppointments = this.operation('GET', `${business}/appointments`, query<AppointmentsQuery>(), page<Appointment>())
  listBusinessAssignableStaff = this.operation('GET', `${business}/appointments/assignable-staff`, query<{ serviceIds: string[] }>(), data<AssignableStaff[]>())
  getBusinessAvailableSlots = this.operation('GET', `${business}/appointments/slots`, query<SlotsQuery>(), data<AvailableSlot[]>())
  getBusinessAppointment = this.operation('GET', `${business}/appointments/{id}`, data<Appointment>())
  /**
   * The body takes a status and nothing else; a new time goes through `moveBusinessAppointment`.
   */
  updateBusinessAppointment = this.operation('PATCH', `${business}/appointments/{id}`, json<{ status: AppointmentStatus }>(), data<Appointment>())
  deleteBusinessAppointment = this.operation('DELETE', `${business}/appointments/{id}`)
  listAppointmentAuditEvents = this.operation('GET', `${business}/appointments/{id}/audit-events`, query())
  resendBusinessAppointmentNotification = this.operation('POST', `${business}/appointments/{id}/notifications/resend`, json())
}

export class AppointmentApprovalsApi extends ApiOperations {
  listPendingBusinessAppointmentApprovals = this.operation('GET', `${business}/appointments/approvals/pending`, data<PendingApproval[]>())
  confirmBusinessAppointment = this.operation('POST', `${business}/appointments/approvals/{id}/confirm`, json(), data<ApprovalOutcome>())
  rejectBusinessAppointment = this.operation('POST', `${business}/appointments/approvals/{id}/reject`, json<{ reason?: string }>(), data<ApprovalOutcome>())
  cancelBusinessAppointmentBySalon = this.operation('POST', `${business}/appointments/approvals/{id}/cancel`)
}

export class AppointmentMovesApi extends ApiOperations {
  moveBusinessAppointment = this.operation('PATCH', `${business}/appointments/{id}/move`, json<{ newDateTime: string }>(), data<Appointment>())
  bulkShiftBusinessAppointments = this.operation('POST', `${business}/appointments/bulk-shift`, json())
}
