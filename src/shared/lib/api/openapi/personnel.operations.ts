/*
 * Binds the addresses for a business's personnel, invitations and permissions to functions that
 * send them. The fields are filled while an instance is built, after the base constructor has
 * stored `http`; nothing is sent until one is called. A call takes the path's fields first, then
 * the body where `json` is given, and request options last. Without `data` or `page` the answer is
 * typed as an envelope whose data is unknown.
 */
import { ApiOperations, data, json, page, query } from './operation'
import type { Paging } from './records/envelope'
import type { BusinessPersonnel, CreatedPersonnelInvite, CreatePersonnelInviteRequest, PersonnelChanges, PersonnelInvite } from './records/personnel'
import type { WeekSchedule, WorkingHoursRow } from './records/scheduling'

/**
 * Must keep its literal type: `operation` reads the field names out of the path's type, and a
 * plain `string` here would no longer fit `/v1/${string}`.
 */
const business = '/v1/business/{businessId}'

export class PersonnelApi extends ApiOperations {
  createBusinessPersonnel = this.operation('POST', `${business}/personnel`, json())
  /**
   * Path and query share the first argument: `{ businessId: 'b1', page: 2 }` becomes
   * `/v1/business/b1/personnel` with the query `{ page: 2 }`, as `businessId` is left out of it.
   */
  listBusinessPersonnel = this.operation('GET', `${business}/personnel`, query<Paging & { search?: string; isActive?: boolean }>(), page<BusinessPersonnel>())
  listPersonnelAuditEvents = this.operation('GET', `${business}/personnel/audit-events`, query())
  getBusinessPersonnel = this.operation('GET', `${business}/personnel/{id}`, data<BusinessPersonnel>())
  updateBusinessPersonnel = this.operation('PATCH', `${business}/personnel/{id}`, json<PersonnelChanges>(), data<BusinessPersonnel>())
  /**
   * Has no body part, so the second argument is already the request options.
   */
  deleteBusinessPersonnel = this.operation('DELETE', `${business}/personnel/{id}`)
  getBusinessPersonnelWorkingHours = this.operation('GET', `${business}/personnel/{id}/working-hours`, data<WorkingHoursRow[]>())
  setBusinessPersonnelWorkingHours = this.operation('PUT', `${business}/personnel/{id}/working-hours`, json<WeekSchedule>(), data<WorkingHoursRow[]>())
  getBusinessPersonnelServices = this.operation('GET', `${business}/personnel/{id}/services`)
  assignBusinessPersonnelServices = this.operation('PUT', `${business}/personnel/{id}/services`, json<{ serviceIds: string[] }>())
}

export class InviteLinksApi extends ApiOperations {
  createPersonnelSmsInvite = this.operation('POST', `${business}/invite-links`, json())
  listPersonnelInvites = this.operation('GET', `${business}/invite-links`, data<PersonnelInvite[]>())
  createPersonnelInvite = this.operation('POST', `${business}/invite-links/new`, json<CreatePersonnelInviteRequest>(), data<CreatedPersonnelInvite>())
  revokePersonnelInvite = this.operation('DELETE', `${business}/invite-links/{id}`)
}

export class MemberPermissionsApi extends ApiOperations {
  getBusinessMemberPermissions = this.operation('GET', `${business}/members/{userId}/permissions`)
  updateBusinessMemberPermissions = this.operation('PATCH', `${business}/members/{userId}/permissions`, json<{ permissionKeys: string[] }>())
}

export class BusinessPermissionsApi extends ApiOperations {
  getBusinessPermissions = this.operation('GET', `${business}/permissions`, data<string[]>())
}
