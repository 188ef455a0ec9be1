/*
 * Declares the calls for a business's SMS credit and usage, for its campaigns, and for the
 * switches of its SMS events. The campaign's `version` ties the writes together: create, update
 * and the other calls typed to answer with a campaign hand back a version, and the next update,
 * cancel or revise has to send the latest one.
 */
import { ApiOperations, data, json, page, query } from './operation'
import type { Paging } from './records/envelope'
import type { SmsEvent } from './records/notifications'
import type { PendingSms, SmsBalance, SmsCampaign, SmsCampaignFields, SmsCampaignVersion, SmsPackage, SmsReportSummary, SmsUsageLog } from './records/sms'

const business = '/v1/business/{businessId}'

/**
 * The version without the id, for calls whose path already carries `{id}`.
 */
type Version = Pick<SmsCampaign, 'version'>

export class SmsApi extends ApiOperations {
  listSmsPackages = this.operation('GET', `${business}/sms/packages`, data<SmsPackage[]>())
  getSmsBalance = this.operation('GET', `${business}/sms/balance`, data<SmsBalance>())
  getBusinessSmsReportSummary = this.operation('GET', `${business}/sms/reports/summary`, data<SmsReportSummary>())
  listBusinessSmsUsageLogs = this.operation('GET', `${business}/sms/usage`, query<Paging>(), page<SmsUsageLog>())
  getBusinessPendingSms = this.operation('GET', `${business}/sms/pending`, data<PendingSms[]>())
}

export class SmsCampaignsApi extends ApiOperations {
  /**
   * Takes either a stored campaign, by `id` and `version`, or the fields of a campaign without an
   * id. The path has no `{id}`, so the id travels in the body.
   */
  submitSmsCampaign = this.operation('POST', `${business}/sms/campaigns/submit`, json<SmsCampaignVersion | SmsCampaignFields>(), data<SmsCampaign>())
  createSmsCampaign = this.operation('POST', `${business}/sms/campaigns`, json<SmsCampaignFields>(), data<SmsCampaign>())
  listSmsCampaigns = this.operation('GET', `${business}/sms/campaigns`, query<Paging>())
  /**
   * `title`, `body` and `scheduledAt` are required even though this is a PATCH, so an edit repeats
   * those that haven't changed.
   */
  updateSmsCampaign = this.operation('PATCH', `${business}/sms/campaigns/{id}`, json<SmsCampaignFields & Version>(), data<SmsCampaign>())
  getSmsCampaign = this.operation('GET', `${business}/sms/campaigns/{id}`, data<SmsCampaign>())
  duplicateSmsCampaign = this.operation('POST', `${business}/sms/campaigns/{id}/duplicate`, data<SmsCampaign>())
  cancelSmsCampaign = this.operation('POST', `${business}/sms/campaigns/{id}/cancel`, json<Version>(), data<SmsCampaign>())
  reviseSmsCampaign = this.operation('POST', `${business}/sms/campaigns/{id}/revise`, json<Version>(), data<SmsCampaign>())
}

export class SmsEventsApi extends ApiOperations {
  listBusinessSmsEvents = this.operation('GET', `${business}/sms-events`, data<SmsEvent[]>())
  updateBusinessSmsEventOverride = this.operation('PATCH', `${business}/sms-events/{eventKey}`, json<{ isEnabled: boolean }>(), data<SmsEvent>())
}
