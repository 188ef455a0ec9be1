/*
 * Defines the writes on feedback as TanStack mutation options, for components to run.
 * Acknowledging, resolving and erasing share `staleEverywhere`, which passes on the whole feedback
 * prefix as stale; the consent write is narrower and also patches its own cache entry. The
 * requests go out with `QUIET`, and `toldAs` supplies the words for success and failure.
 */
import { mutationOptions } from '@tanstack/react-query'
import { QUIET, tellUntoldFailure } from '@/session/error-toasts'
import { feedbackApi } from '@/session/operations'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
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
  // An empty message falls back to the caller's text as well, because of the `||`.
  success: ({ message }: ApiEnvelope) => message || success,
  onFailed: tellFeedbackFailure,
})

/** For a write that moves counts and tabs everywhere. Its key names the record that it is about. */
function staleEverywhere<Variables>(
  businessId: string,
  [name, id]: [name: string, id: string],
  write: (sent: Variables) => Promise<ApiEnvelope>,
) {
  // One prefix covers lists, details, overview and performance, so a new key under it needs no
  // change here.
  const staleKeys = [feedbackKeys.all(businessId)]
  return mutationOptions({
    mutationKey: [...businessWriteKey(businessId, name), id],
    mutationFn: write,
    // The result is returned so that, if it is a promise, the mutation stays pending until it
    // settles.
    onSuccess: (_, __, ___, { client }) => applyWrite(client, { staleKeys }),
    // A refusal may mean that a colleague was here first.
    onError: (_, __, ___, { client }) => applyWrite(client, { staleKeys }),
  })
}

export const acknowledgeMutation = (businessId: string, id: string) =>
  staleEverywhere(businessId, ['acknowledgeFeedback', id], () =>
    feedbackApi.acknowledgeBusinessFeedback({ businessId, id }, QUIET),
  )

export const resolveMutation = (businessId: string, id: string) =>
  staleEverywhere(businessId, ['resolveFeedback', id], (resolution: FeedbackResolution) =>
    feedbackApi.resolveBusinessFeedback({ businessId, id }, resolution, QUIET),
  )

/**
 * The id in this key is a customer's, where the two writes above use that of a feedback.
 */
export const anonymizeCustomerMutation = (businessId: string, customerId: string) =>
  staleEverywhere(businessId, ['eraseFeedbackComments', customerId], () =>
    feedbackApi.deleteBusinessFeedbackCustomerData({ businessId, customerId }, QUIET),
  )

/**
 * A missing `isOn` counts as opted out, so consent is sent only for an explicit true.
 */
const toConsent = (isOn = false): FeedbackConsentPayload => ({
  channel: SmsChannel.Sms,
  state: isOn ? FeedbackConsent.OptedIn : FeedbackConsent.OptedOut,
})

export function consentMutation(businessId: string, customerId: string) {
  // Taken from the query itself, so that the patch below lands on the very entry that the screen
  // reads.
  const { queryKey } = feedbackConsentQuery(businessId, customerId)
  const staleKeys = [queryKey, feedbackKeys.customerExport(businessId, customerId)]
  // Writes with the same scope id run one after the other. Two quick switches for one customer, on
  // and then off, thus reach the service in that order, while other customers don't wait.
  return mutationOptions({
    mutationKey: [...businessWriteKey(businessId, 'changeFeedbackConsent'), customerId],
    scope: { id: `feedback-consent:${customerId}` },
    mutationFn: ({ isOn }: { isOn?: boolean }) =>
      feedbackApi.updateBusinessFeedbackCustomerConsent({ businessId, customerId }, toConsent(isOn), QUIET),
    // The patch takes the state from what was sent, not from the answer: `isOn: true` puts
    // `OptedIn` in the cache. It replaces the whole entry, which is then just `{ state }`.
    onSuccess: (_, { isOn }, __, { client }) =>
      applyWrite(client, { staleKeys, patch: () => client.setQueryData(queryKey, { state: toConsent(isOn).state }) }),
    // Nothing was patched ahead of the answer, so there is no old value to put back.
    onError: (error, _, __, { client }) => readAfterFailure(client, error, staleKeys),
  })
}
