import { mutationOptions } from '@tanstack/react-query'
import { QUIET, tellUntoldFailure } from '@/session/error-toasts'
import { feedbackApi } from '@/session/operations'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { getApiErrorMessage } from '@/shared/api-errors'
import { FeedbackConsent, SmsChannel } from '@/shared/lib/api/openapi/enumerations'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type { FeedbackConsentPayload, FeedbackResolution } from '@/shared/lib/api/openapi/records/feedback'
import { i18n } from '@/texts'
import { feedbackConsentQuery } from './feedback.query'
import { feedbackKeys } from './feedback-keys'

export function tellFeedbackFailure(error: unknown): void {
  tellUntoldFailure(error, getApiErrorMessage(error, i18n.t('feedback:errors.actionFailed')))
}

/** How a write ends on the screen: in the service's words where it has any. */
export const toldAs = (success: string) => ({
  success: ({ message }: ApiEnvelope) => message || success,
  onFailed: tellFeedbackFailure,
})

/** For a write that moves counts and tabs everywhere. */
function staleEverywhere<Variables>(
  businessId: string,
  name: string,
  write: (sent: Variables) => Promise<ApiEnvelope>,
) {
  const staleKeys = [feedbackKeys.all(businessId)]
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, name),
    mutationFn: write,
    onSuccess: (_, __, ___, { client }) => applyWrite(client, { staleKeys }),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, staleKeys),
  })
}

export const acknowledgeMutation = (businessId: string) =>
  staleEverywhere(businessId, 'acknowledgeFeedback', (id: string) =>
    feedbackApi.acknowledgeBusinessFeedback({ businessId, id }, QUIET),
  )

export const resolveMutation = (businessId: string) =>
  staleEverywhere(businessId, 'resolveFeedback', (sent: { feedbackId: string; payload: FeedbackResolution }) =>
    feedbackApi.resolveBusinessFeedback({ businessId, id: sent.feedbackId }, sent.payload, QUIET),
  )

export const anonymizeCustomerMutation = (businessId: string) =>
  staleEverywhere(businessId, 'eraseFeedbackComments', (customerId: string) =>
    feedbackApi.deleteBusinessFeedbackCustomerData({ businessId, customerId }, QUIET),
  )

export const toFeedbackConsentPayload = (isOn: boolean): FeedbackConsentPayload => ({
  channel: SmsChannel.Sms,
  state: isOn ? FeedbackConsent.OptedIn : FeedbackConsent.OptedOut,
})

export function consentMutation(businessId: string, customerId: string) {
  const { queryKey } = feedbackConsentQuery(businessId, customerId)
  const staleKeys = [queryKey, feedbackKeys.customerExport(businessId, customerId)]
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, 'changeFeedbackConsent'),
    mutationFn: (payload: FeedbackConsentPayload) =>
      feedbackApi.updateBusinessFeedbackCustomerConsent({ businessId, customerId }, payload, QUIET),
    onSuccess: (_, { state }, __, { client }) =>
      applyWrite(client, { staleKeys, patch: () => client.setQueryData(queryKey, { state }) }),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, staleKeys),
  })
}
