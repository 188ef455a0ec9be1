import { ApiOperations, json, query } from './operation'

const business = '/v1/business/{businessId}'

export class ServicesApi extends ApiOperations {
  createBusinessService = this.operation('POST', `${business}/services`, json())
  listBusinessServices = this.operation('GET', `${business}/services`, query())
  createBusinessServiceFromCatalog = this.operation('POST', `${business}/services/from-catalog`, json())
  listBusinessMaintenanceSuggestions = this.operation('GET', `${business}/services/maintenance-suggestions`, query())
  listBusinessMaintenanceDue = this.operation('GET', `${business}/services/maintenance-due`, query())
  getBusinessMaintenanceKpi = this.operation('GET', `${business}/services/maintenance-kpi`, query())
  sendBusinessMaintenanceDueBulkSms = this.operation('POST', `${business}/services/maintenance-due/bulk-sms`, json())
  getBusinessService = this.operation('GET', `${business}/services/{id}`)
  updateBusinessService = this.operation('PATCH', `${business}/services/{id}`, json())
  deleteBusinessService = this.operation('DELETE', `${business}/services/{id}`)
}

export class ServiceCatalogApi extends ApiOperations {
  listServiceCatalog = this.operation('GET', '/v1/service-catalog')
}
