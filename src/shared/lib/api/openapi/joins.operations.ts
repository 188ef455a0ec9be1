import { ApiOperations } from './operation'

export class PersonnelJoinApi extends ApiOperations {
  completePersonnelJoin = this.operation('POST', '/v1/me/join/{token}')
}

export class PublicPersonnelJoinApi extends ApiOperations {
  getPublicPersonnelJoinPreview = this.operation('GET', '/v1/public/personnel/join/{token}')
}
