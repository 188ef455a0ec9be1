/*
 * Declares the referral calls in two classes: one for paths under `/v1/me`, which name no user,
 * and one for a public preview that is found by the `{code}` in its path.
 */
import { ApiOperations, data, page, query } from './operation'
import type { Paging } from './records/envelope'
import type { PublicReferralPreview, ReferralHistoryItem, ReferralSummary } from './records/referral'

export class ReferralApi extends ApiOperations {
  getMyReferral = this.operation('GET', '/v1/me/referral', data<ReferralSummary>())
  listMyReferralHistory = this.operation('GET', '/v1/me/referral/history', query<Paging>(), page<ReferralHistoryItem>())
}

export class PublicReferralApi extends ApiOperations {
  previewPublicReferral = this.operation('GET', '/v1/public/referral/{code}/preview', data<PublicReferralPreview>())
}
