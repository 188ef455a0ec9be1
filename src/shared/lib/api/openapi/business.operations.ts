import { ApiOperations, json } from './operation'

const business = '/v1/business/{businessId}'

export class BusinessApi extends ApiOperations {
  listMyBusinesses = this.operation('GET', '/v1/business')
  createMyBusiness = this.operation('POST', '/v1/business', json())
  getBusinessApiCatalog = this.operation('GET', '/v1/business/api-catalog')
  getBusiness = this.operation('GET', business)
  updateBusiness = this.operation('PATCH', business, json())
  deleteBusiness = this.operation('DELETE', business, json())
  getBusinessArchivePrecheck = this.operation('GET', `${business}/archive-precheck`)
}
