import { ApiOperations, data, json, query } from './operation'
import type { SmsBalance, SmsPackage } from './records/sms'

const business = '/v1/business/{businessId}'

export class SmsApi extends ApiOperations {
  listSmsPackages = this.operation('GET', `${business}/sms/packages`, data<SmsPackage[]>())
  getSmsBalance = this.operation('GET', `${business}/sms/balance`, data<SmsBalance>())
  getBusinessSmsReportSummary = this.operation('GET', `${business}/sms/reports/summary`)
  listBusinessSmsUsageLogs = this.operation('GET', `${business}/sms/usage`, query())
  getBusinessPendingSms = this.operation('GET', `${business}/sms/pending`)
}

export class SmsCampaignsApi extends ApiOperations {
  submitSmsCampaign = this.operation('POST', `${business}/sms/campaigns/submit`, json())
  createSmsCampaign = this.operation('POST', `${business}/sms/campaigns`, json())
  listSmsCampaigns = this.operation('GET', `${business}/sms/campaigns`, query())
  updateSmsCampaign = this.operation('PATCH', `${business}/sms/campaigns/{id}`, json())
  getSmsCampaign = this.operation('GET', `${business}/sms/campaigns/{id}`)
  duplicateSmsCampaign = this.operation('POST', `${business}/sms/campaigns/{id}/duplicate`)
  cancelSmsCampaign = this.operation('POST', `${business}/sms/campaigns/{id}/cancel`, json())
  reviseSmsCampaign = this.operation('POST', `${business}/sms/campaigns/{id}/revise`, json())
}

export class SmsEventsApi extends ApiOperations {
  listBusinessSmsEvents = this.operation('GET', `${business}/sms-events`)
  updateBusinessSmsEventOverride = this.operation('PATCH', `${business}/sms-events/{eventKey}`, json())
}
