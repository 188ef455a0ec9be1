import { ApiOperations, json, query } from './operation'

const business = '/v1/business/{businessId}'

export class AppointmentsApi extends ApiOperations {
  createBusinessAppointment = this.operation('POST', `${business}/appointments`, json())
  listBusinessAppointments = this.operation('GET', `${business}/appointments`, query())
  listBusinessAssignableStaff = this.operation('GET', `${business}/appointments/assignable-staff`, query())
  getBusinessAvailableSlots = this.operation('GET', `${business}/appointments/slots`, query())
  getBusinessAppointment = this.operation('GET', `${business}/appointments/{id}`)
  updateBusinessAppointment = this.operation('PATCH', `${business}/appointments/{id}`, json())
  deleteBusinessAppointment = this.operation('DELETE', `${business}/appointments/{id}`)
  listAppointmentAuditEvents = this.operation('GET', `${business}/appointments/{id}/audit-events`, query())
  resendBusinessAppointmentNotification = this.operation(
    'POST',
    `${business}/appointments/{id}/notifications/resend`,
    json(),
  )
}

export class AppointmentApprovalsApi extends ApiOperations {
  listPendingBusinessAppointmentApprovals = this.operation('GET', `${business}/appointments/approvals/pending`)
  confirmBusinessAppointment = this.operation('POST', `${business}/appointments/approvals/{id}/confirm`, json())
  rejectBusinessAppointment = this.operation('POST', `${business}/appointments/approvals/{id}/reject`, json())
  cancelBusinessAppointmentBySalon = this.operation('POST', `${business}/appointments/approvals/{id}/cancel`)
}

export class AppointmentMovesApi extends ApiOperations {
  moveBusinessAppointment = this.operation('PATCH', `${business}/appointments/{id}/move`, json())
  bulkShiftBusinessAppointments = this.operation('POST', `${business}/appointments/bulk-shift`, json())
}
