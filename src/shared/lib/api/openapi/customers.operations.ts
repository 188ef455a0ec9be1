import { ApiOperations, form, json, query } from './operation'

const business = '/v1/business/{businessId}'

export class CustomersApi extends ApiOperations {
  createBusinessCustomer = this.operation('POST', `${business}/customers`, json())
  listBusinessCustomers = this.operation('GET', `${business}/customers`, query())
  getCustomerImport = this.operation('GET', `${business}/customers/import/template`)
  createCustomerImport = this.operation('POST', `${business}/customers/import`, form(), query())
  createCustomerImportContacts = this.operation('POST', `${business}/customers/import/contacts`, json())
  createCustomerSelection = this.operation('POST', `${business}/customers/selection`)
  listBusinessCustomerSavedSegments = this.operation('GET', `${business}/customers/segments`, query())
  createBusinessCustomerSavedSegment = this.operation('POST', `${business}/customers/segments`, json())
  getBusinessCustomerSavedSegment = this.operation('GET', `${business}/customers/segments/{segmentId}`)
  updateBusinessCustomerSavedSegment = this.operation('PATCH', `${business}/customers/segments/{segmentId}`, json())
  deleteBusinessCustomerSavedSegment = this.operation('DELETE', `${business}/customers/segments/{segmentId}`)
  pageBusinessCustomerSavedSegmentSelection = this.operation(
    'POST',
    `${business}/customers/segments/{segmentId}/selection`,
    json(),
  )
  getBusinessCustomer = this.operation('GET', `${business}/customers/{id}`)
  updateBusinessCustomer = this.operation('PATCH', `${business}/customers/{id}`, json())
  deleteBusinessCustomer = this.operation('DELETE', `${business}/customers/{id}`)
}
