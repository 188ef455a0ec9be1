import { ApiOperations, json, query } from './operation'

const business = '/v1/business/{businessId}'

export class FeedbackApi extends ApiOperations {
  getBusinessFeedbackSettings = this.operation('GET', `${business}/feedback/settings`)
  updateBusinessFeedbackSettings = this.operation('PUT', `${business}/feedback/settings`, json())
  getBusinessFeedbackOverview = this.operation('GET', `${business}/feedback/overview`, query())
  listBusinessFeedbackPersonnelRanking = this.operation('GET', `${business}/feedback/personnel`, query())
  listBusinessFeedbackPerformance = this.operation('GET', `${business}/feedback/performance`, query())
  exportBusinessFeedbackCustomerData = this.operation('GET', `${business}/feedback/customers/{customerId}/export`)
  deleteBusinessFeedbackCustomerData = this.operation('DELETE', `${business}/feedback/customers/{customerId}`)
  getBusinessFeedbackCustomerConsent = this.operation('GET', `${business}/feedback/customers/{customerId}/consent`)
  updateBusinessFeedbackCustomerConsent = this.operation('PUT', `${business}/feedback/customers/{customerId}/consent`, json())
  listBusinessFeedbackPersonnelDetail = this.operation('GET', `${business}/feedback/personnel/{personnelId}`, query())
  listBusinessFeedback = this.operation('GET', `${business}/feedback`, query())
  getBusinessFeedbackFollowUpDetail = this.operation('GET', `${business}/feedback/{id}`)
  acknowledgeBusinessFeedback = this.operation('PATCH', `${business}/feedback/{id}/acknowledge`)
  resolveBusinessFeedback = this.operation('PATCH', `${business}/feedback/{id}/resolve`, json())
  markBusinessFeedbackFollowUp = this.operation('PATCH', `${business}/feedback/{id}/follow-up`, json())
}
