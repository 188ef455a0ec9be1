/*
 * Declares the calls for a business's services, for the follow-up visits tied to them, and for the
 * catalog from which a service can be made. The id of an item from `listServiceCatalog` goes into
 * `createBusinessServiceFromCatalog` as `catalogItemId`. The catalog's own path names no business.
 */
import { ApiOperations, data, json, page, query } from './operation'
import type { Paging } from './records/envelope'
import type { MaintenanceDueRow, MaintenanceSuggestion, Service, ServiceCatalog, ServiceFields } from './records/services'

const business = '/v1/business/{businessId}'

interface MaintenanceDueQuery extends Paging {
  serviceId?: string
  includeBooked?: boolean
}

export class ServicesApi extends ApiOperations {
  /**
   * `baseServiceId` is accepted here but is not among the fields of the update below, so the link
   * to a base service is given at creation.
   */
  createBusinessService = this.operation('POST', `${business}/services`, json<ServiceFields & { baseServiceId?: string }>(), data<Service>())
  listBusinessServices = this.operation('GET', `${business}/services`, query<{ locationId?: string; includeMaintenances?: boolean }>(), data<Service[]>())
  /**
   * Besides the item's id only a price can be sent, and `Pick` keeps it optional and nullable.
   */
  createBusinessServiceFromCatalog = this.operation('POST', `${business}/services/from-catalog`, json<{ catalogItemId: string } & Pick<Service, 'price'>>(), data<Service>())
  /**
   * Asks about one customer, whose id is required; the due list below spans customers and comes in
   * pages.
   */
  listBusinessMaintenanceSuggestions = this.operation('GET', `${business}/services/maintenance-suggestions`, query<{ customerId: string }>(), data<MaintenanceSuggestion[]>())
  listBusinessMaintenanceDue = this.operation('GET', `${business}/services/maintenance-due`, query<MaintenanceDueQuery>(), page<MaintenanceDueRow>())
  getBusinessMaintenanceKpi = this.operation('GET', `${business}/services/maintenance-kpi`, query())
  sendBusinessMaintenanceDueBulkSms = this.operation('POST', `${business}/services/maintenance-due/bulk-sms`, json())
  getBusinessService = this.operation('GET', `${business}/services/{id}`, data<Service>())
  updateBusinessService = this.operation('PATCH', `${business}/services/{id}`, json<ServiceFields>(), data<Service>())
  deleteBusinessService = this.operation('DELETE', `${business}/services/{id}`)
}

export class ServiceCatalogApi extends ApiOperations {
  listServiceCatalog = this.operation('GET', '/v1/service-catalog', data<ServiceCatalog>())
}
