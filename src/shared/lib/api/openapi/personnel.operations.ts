import { ApiOperations, json, query } from './operation'

const business = '/v1/business/{businessId}'

export class PersonnelApi extends ApiOperations {
  createBusinessPersonnel = this.operation('POST', `${business}/personnel`, json())
  listBusinessPersonnel = this.operation('GET', `${business}/personnel`, query())
  listPersonnelAuditEvents = this.operation('GET', `${business}/personnel/audit-events`, query())
  getBusinessPersonnel = this.operation('GET', `${business}/personnel/{id}`)
  updateBusinessPersonnel = this.operation('PATCH', `${business}/personnel/{id}`, json())
  deleteBusinessPersonnel = this.operation('DELETE', `${business}/personnel/{id}`)
  getBusinessPersonnelWorkingHours = this.operation('GET', `${business}/personnel/{id}/working-hours`)
  setBusinessPersonnelWorkingHours = this.operation('PUT', `${business}/personnel/{id}/working-hours`, json())
  getBusinessPersonnelServices = this.operation('GET', `${business}/personnel/{id}/services`)
  assignBusinessPersonnelServices = this.operation('PUT', `${business}/personnel/{id}/services`, json())
}

export class InviteLinksApi extends ApiOperations {
  createPersonnelSmsInvite = this.operation('POST', `${business}/invite-links`, json())
  listPersonnelInvites = this.operation('GET', `${business}/invite-links`)
  createPersonnelInvite = this.operation('POST', `${business}/invite-links/new`, json())
  revokePersonnelInvite = this.operation('DELETE', `${business}/invite-links/{id}`)
}

export class MemberPermissionsApi extends ApiOperations {
  getBusinessMemberPermissions = this.operation('GET', `${business}/members/{userId}/permissions`)
  updateBusinessMemberPermissions = this.operation('PATCH', `${business}/members/{userId}/permissions`, json())
}

export class BusinessPermissionsApi extends ApiOperations {
  getBusinessPermissions = this.operation('GET', `${business}/permissions`)
}
