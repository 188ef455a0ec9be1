/*
 * Runs both settings writes in turn against a real query client and a stubbed service, checking
 * the bodies sent and the cache left behind.
 */
import { MutationObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { feedbackApi } from '@/session/operations'
import { createQueryClient } from '@/session/query-client'
import type { FeedbackSettings } from '@/shared/lib/api/openapi/records/feedback'
import { feedbackKeys } from '../data/feedback-keys'
import { changePublicReviewsMutation, changeSurveyMutation } from './feedback-settings.mutations'

const opened: FeedbackSettings = {
  isEnabled: true,
  apologyMessage: 'ببخشید',
  smsDelayMinutes: 45,
  managerAlertSmsEnabled: false,
  publicReviewEnabled: false,
  publicReviews: [],
  publicReviewCatalog: [],
}

test('changes are laid over what is stored by then, and an answer counts only for the block that it is about', async () => {
  const cache = createQueryClient()
  const settingsKey = feedbackKeys.settings('b')
  cache.setQueryData(settingsKey, opened)
  // A colleague has changed both blocks since.
  const neshan = { platform: 'neshan', url: 'https://n.example', isPrimary: true }
  // What the service holds now; the cache still has `opened`. The difference shows which of the
  // two a write builds on.
  const stored = { ...opened, isEnabled: false, publicReviews: [neshan] }
  vi.spyOn(feedbackApi, 'getBusinessFeedbackSettings').mockResolvedValue({ success: true, data: stored })
  const send = vi
    .spyOn(feedbackApi, 'updateBusinessFeedbackSettings')
    .mockImplementation(async (_, change) => ({ success: true, data: { ...stored, ...change } }))

  // MutationObserver runs the mutation without rendering a component.
  await new MutationObserver(cache, changeSurveyMutation('b')).mutate({ managerAlertSmsEnabled: true })
  // `isEnabled: false` is the colleague's change, not the cached true. The stored delay of 45 goes
  // out as 30, as toSurveyValues puts it into the body.
  const survey = { isEnabled: false, apologyMessage: 'ببخشید', smsDelayMinutes: 30, managerAlertSmsEnabled: true }
  expect(send).toHaveBeenLastCalledWith(expect.anything(), survey, expect.anything())

  await new MutationObserver(cache, changePublicReviewsMutation('b')).mutate({ google: 'https://g.example' })
  // The new address joins the stored one, which stays primary; platforms without an address are
  // sent with a null url.
  const publicReviews = [
    { platform: 'google', url: 'https://g.example', isPrimary: false },
    neshan,
    { platform: 'balad', url: null, isPrimary: false },
    { platform: 'custom', url: null, isPrimary: false },
  ]
  const reviews = { publicReviewEnabled: false, publicReviews }
  expect(send).toHaveBeenLastCalledWith(expect.anything(), reviews, expect.anything())
  // The second answer still carries the old survey, with a delay of 45 and the manager alert off.
  // Taken whole, it would undo the first write, so 30 and true here prove that only the reviews
  // were taken from it.
  expect(cache.getQueryData(settingsKey)).toEqual({ ...opened, ...survey, ...reviews })
})
