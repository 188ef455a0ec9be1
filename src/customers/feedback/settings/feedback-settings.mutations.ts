/*
 * Builds the two mutations that save feedback settings, one for the survey and one for the public
 * reviews. Both come from blockWrite: it reads the stored settings, lays the changes over them,
 * sends the block whole, and copies only that block of the answer into the cached settings. The
 * overview is marked stale after a success.
 */
import { mutationOptions, type QueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { feedbackApi } from '@/session/operations'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import type {
  FeedbackSettings,
  FeedbackSettingsChange,
  SurveySettings,
} from '@/shared/lib/api/openapi/records/feedback'
import { feedbackSettingsQuery } from '../data/feedback.query'
import { feedbackKeys } from '../data/feedback-keys'
import { type PublicReviewValues, toPublicReviewPayload, toPublicReviewValues } from './public-reviews'
import { toSurveyValues } from './survey'

/** The key of a write to either block starts with this. */
export const settingsWriteKey = (businessId: string) => businessWriteKey(businessId, 'updateFeedbackSettings')

/** Both blocks may be saved at once, and either answer may then be out of date about the other. */
function keepSavedBlock(cache: QueryClient, businessId: string, block: Block, answer: FeedbackSettings) {
  // The survey is whatever remains once the review fields are taken out, so a new review field
  // must be named here and in the next line, or it will be treated as part of the survey.
  const { publicReviewEnabled, publicReviews, publicReviewCatalog, ...survey } = answer
  const saved = block === 'reviews' ? { publicReviewEnabled, publicReviews, publicReviewCatalog } : survey
  // With nothing cached the updater returns undefined and the cache stays empty, rather than
  // holding half of the settings.
  cache.setQueryData(feedbackSettingsQuery(businessId).queryKey, (old) => old && { ...old, ...saved })
}

type Block = 'survey' | 'reviews'

/** The service wants a block whole, so the changes are laid over what is stored by then: a colleague may set it too. */
function blockWrite<Changes>(
  businessId: string,
  block: Block,
  toBody: (stored: FeedbackSettings, changes: Changes) => FeedbackSettingsChange,
) {
  const { queryKey } = feedbackSettingsQuery(businessId)
  const overviewKey = feedbackKeys.overview(businessId)
  // Writes that share a scope id run one after another, so a second survey save reads the settings
  // after the first has finished. The blocks have different scopes and may overlap.
  return mutationOptions({
    mutationKey: [...settingsWriteKey(businessId), block],
    scope: { id: `feedback-${block}:${businessId}` },
    mutationFn: async (changes: Changes) => {
      const { data: stored } = await feedbackApi.getBusinessFeedbackSettings({ businessId }, QUIET)
      // Sending without stored values would mean guessing the rest of the block, so the write
      // fails and goes to `onError`.
      if (!stored) throw new Error('Feedback settings unavailable')
      const body = toBody(stored, changes)
      const { data } = await feedbackApi.updateBusinessFeedbackSettings({ businessId }, body, QUIET)
      // An answer without data is replaced by what was read plus what was sent.
      return data ?? { ...stored, ...body }
    },
    onSuccess: (answer, _, __, { client }) => {
      // A read already under way could arrive after the patch and put the old values back.
      void client.cancelQueries({ queryKey })
      applyWrite(client, {
        staleKeys: [overviewKey],
        patch: () => keepSavedBlock(client, businessId, block, answer),
      })
    },
    // The settings are read again here, unlike after a success, because there is no answer to
    // patch them from.
    onError: (error, _, __, { client }) => readAfterFailure(client, error, [overviewKey, queryKey]),
  })
}

/**
 * The changes are spread last so that they win; each field left out keeps its stored value.
 */
export const changeSurveyMutation = (businessId: string) =>
  blockWrite(businessId, 'survey', (stored, changes: Partial<SurveySettings>) => ({
    ...toSurveyValues(stored),
    ...changes,
  }))

/**
 * The changes are in form values, so the stored settings are brought into that shape first and the
 * merged result is then turned into the payload.
 */
export const changePublicReviewsMutation = (businessId: string) =>
  blockWrite(businessId, 'reviews', (stored, changes: Partial<PublicReviewValues>) =>
    toPublicReviewPayload(stored, { ...toPublicReviewValues(stored), ...changes }),
  )
