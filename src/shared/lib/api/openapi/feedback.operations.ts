/*
 * Describes the feedback requests of one business: settings, figures, the data and consent of a
 * customer, and the handling of single entries. Each field hands the inherited operation a method,
 * a path and markers for what travels. The imported records and the grouping list serve as types
 * only and vanish at run time.
 */
import type { FeedbackGroupBy } from './enumerations'
import { ApiOperations, data, json, page, query } from './operation'
import type { Paging } from './records/envelope'
import type {
  FeedbackConsentPayload,
  FeedbackCustomerExport,
  FeedbackInvite,
  FeedbackInviteDetail,
  FeedbackListFilters,
  FeedbackOverview,
  FeedbackPerformanceRow,
  FeedbackResolution,
  FeedbackSettings,
  FeedbackSettingsChange,
} from './records/feedback'

const business = '/v1/business/{businessId}'

export class FeedbackApi extends ApiOperations {
  getBusinessFeedbackSettings = this.operation('GET', `${business}/feedback/settings`, data<FeedbackSettings>())
  updateBusinessFeedbackSettings = this.operation('PUT', `${business}/feedback/settings`, json<FeedbackSettingsChange>(), data<FeedbackSettings>())
  getBusinessFeedbackOverview = this.operation('GET', `${business}/feedback/overview`, query(), data<FeedbackOverview>())
  listBusinessFeedbackPersonnelRanking = this.operation('GET', `${business}/feedback/personnel`, query())
  /**
   * The type makes groupBy compulsory, as 'staff' or 'branch', and the rows are declared as a
   * plain array, not as a page.
   */
  listBusinessFeedbackPerformance = this.operation('GET', `${business}/feedback/performance`, query<{ groupBy: FeedbackGroupBy }>(), data<FeedbackPerformanceRow[]>())
  exportBusinessFeedbackCustomerData = this.operation('GET', `${business}/feedback/customers/{customerId}/export`, data<FeedbackCustomerExport>())
  /**
   * Shares its customerId with the export and the consent requests, but has its own path: the
   * export ends in /export, this one ends at the customer.
   */
  deleteBusinessFeedbackCustomerData = this.operation('DELETE', `${business}/feedback/customers/{customerId}`)
  getBusinessFeedbackCustomerConsent = this.operation('GET', `${business}/feedback/customers/{customerId}/consent`)
  updateBusinessFeedbackCustomerConsent = this.operation('PUT', `${business}/feedback/customers/{customerId}/consent`, json<FeedbackConsentPayload>())
  /**
   * Goes below the ranking's path by personnelId and is declared with the same FeedbackInvite rows
   * as the general list.
   */
  listBusinessFeedbackPersonnelDetail = this.operation('GET', `${business}/feedback/personnel/{personnelId}`, query<Paging>(), page<FeedbackInvite>())
  listBusinessFeedback = this.operation('GET', `${business}/feedback`, query<FeedbackListFilters>(), page<FeedbackInvite>())
  getBusinessFeedbackFollowUpDetail = this.operation('GET', `${business}/feedback/{id}`, data<FeedbackInviteDetail>())
  /**
   * Has no body marker, unlike resolving, which sends a FeedbackResolution, and the follow-up,
   * whose JSON body has no declared shape.
   */
  acknowledgeBusinessFeedback = this.operation('PATCH', `${business}/feedback/{id}/acknowledge`)
  resolveBusinessFeedback = this.operation('PATCH', `${business}/feedback/{id}/resolve`, json<FeedbackResolution>())
  markBusinessFeedbackFollowUp = this.operation('PATCH', `${business}/feedback/{id}/follow-up`, json())
}
