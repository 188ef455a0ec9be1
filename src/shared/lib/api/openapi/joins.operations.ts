/*
 * Both requests carry the join token in the path: the public GET answers with a preview, the POST
 * with the personnel record.
 */
import { ApiOperations, data } from './operation'
import type { BusinessPersonnel, PersonnelJoinPreview } from './records/personnel'

export class PersonnelJoinApi extends ApiOperations {
  completePersonnelJoin = this.operation('POST', '/v1/me/join/{token}', data<BusinessPersonnel>())
}

export class PublicPersonnelJoinApi extends ApiOperations {
  getPublicPersonnelJoinPreview = this.operation('GET', '/v1/public/personnel/join/{token}', data<PersonnelJoinPreview>())
}
