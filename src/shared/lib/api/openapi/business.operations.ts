/*
 * Describes the requests for businesses, each field being built by the inherited operation from a
 * method, a path and markers for the body and answer. Listing and creating use the bare collection
 * path; reading, changing and deleting one share a single path and differ by method.
 */
import { ApiOperations, data, json } from './operation'
import type { ArchiveBusinessRequest, BusinessArchivePrecheck, BusinessArchiveResult, BusinessSettings, BusinessSettingsPatch, BusinessSummary } from './records/business'

const business = '/v1/business/{businessId}'

export class BusinessApi extends ApiOperations {
  listMyBusinesses = this.operation('GET', '/v1/business', data<BusinessSummary[]>())
  createMyBusiness = this.operation('POST', '/v1/business', json<{ name: string; description?: string | null }>(), data<BusinessSettings>())
  getBusinessApiCatalog = this.operation('GET', '/v1/business/api-catalog')
  getBusiness = this.operation('GET', business, data<BusinessSettings>())
  updateBusiness = this.operation('PATCH', business, json<BusinessSettingsPatch>(), data<BusinessSettings>())
  /**
   * This DELETE carries a JSON body, so the path field alone does not make up the request.
   */
  deleteBusiness = this.operation('DELETE', business, json<ArchiveBusinessRequest>(), data<BusinessArchiveResult>())
  getBusinessArchivePrecheck = this.operation('GET', `${business}/archive-precheck`, data<BusinessArchivePrecheck>())
}
