import { ApiOperations, query } from './operation'

export class ReferralApi extends ApiOperations {
  getMyReferral = this.operation('GET', '/v1/me/referral')
  listMyReferralHistory = this.operation('GET', '/v1/me/referral/history', query())
}

export class PublicReferralApi extends ApiOperations {
  previewPublicReferral = this.operation('GET', '/v1/public/referral/{code}/preview')
}
