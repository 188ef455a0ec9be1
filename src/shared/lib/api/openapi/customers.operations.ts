/*
 * Describes the requests for a business's customers, their import and their saved segments. Paths
 * and markers are fixed when an instance is made; the values of the path fields come with each
 * call.
 */
import { ApiOperations, data, form, json, page, query } from './operation'
import type { CreateCustomerRequest, Customer, CustomerChanges, CustomerImportSummary, CustomerSavedSegment, ImportContactsRequest, ImportRun } from './records/customers'
import type { Paging } from './records/envelope'

const business = '/v1/business/{businessId}'

export class CustomersApi extends ApiOperations {
  createBusinessCustomer = this.operation('POST', `${business}/customers`, json<CreateCustomerRequest>(), data<Customer>())
  listBusinessCustomers = this.operation('GET', `${business}/customers`, query<Paging & { search?: string }>(), page<Customer>())
  /**
   * The answer has no declared type here, and a caller may choose its format: operation.test reads
   * it as text.
   */
  getCustomerImport = this.operation('GET', `${business}/customers/import/template`)
  /**
   * The file travels as a form part named file, while ImportRun goes into the URL. HttpClient
   * leaves the form's Content-Type to the transport, which knows the boundary.
   */
  createCustomerImport = this.operation('POST', `${business}/customers/import`, form<{ file: File }>(), query<ImportRun>(), data<CustomerImportSummary>())
  createCustomerImportContacts = this.operation('POST', `${business}/customers/import/contacts`, json<ImportContactsRequest>(), data<CustomerImportSummary>())
  createCustomerSelection = this.operation('POST', `${business}/customers/selection`)
  listBusinessCustomerSavedSegments = this.operation('GET', `${business}/customers/segments`, query<Paging>(), page<CustomerSavedSegment>())
  createBusinessCustomerSavedSegment = this.operation('POST', `${business}/customers/segments`, json())
  getBusinessCustomerSavedSegment = this.operation('GET', `${business}/customers/segments/{segmentId}`)
  updateBusinessCustomerSavedSegment = this.operation('PATCH', `${business}/customers/segments/{segmentId}`, json())
  deleteBusinessCustomerSavedSegment = this.operation('DELETE', `${business}/customers/segments/{segmentId}`)
  pageBusinessCustomerSavedSegmentSelection = this.operation('POST', `${business}/customers/segments/{segmentId}/selection`, json())
  /**
   * Reserved characters in the id are encoded, so '../b2?x=/#' becomes the one segment
   * '..%2Fb2%3Fx%3D%2F%23' and the request stays below this business.
   */
  getBusinessCustomer = this.operation('GET', `${business}/customers/{id}`, data<Customer>())
  updateBusinessCustomer = this.operation('PATCH', `${business}/customers/{id}`, json<CustomerChanges>(), data<Customer>())
  deleteBusinessCustomer = this.operation('DELETE', `${business}/customers/{id}`)
}
