/*
 * Checks that saving one part of the feedback settings leaves the other part alone in the cache.
 */
import { MutationObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { feedbackApi } from '@/session/operations'
import { createQueryClient } from '@/session/query-client'
import { updateSettingsMutation } from './feedback.mutations'
import { feedbackKeys } from './feedback-keys'

/**
 * The two parts of the settings, each saved on its own.
 */
const survey = { isEnabled: true, apologyMessage: '', smsDelayMinutes: 0, managerAlertSmsEnabled: false }
const reviews = { publicReviewEnabled: false, publicReviews: [] }

test('of two saves at once, neither answer undoes the other', async () => {
  const stored = { ...survey, ...reviews, publicReviewCatalog: [] }
  const cache = createQueryClient()
  cache.setQueryData(feedbackKeys.settings('b'), stored)
  // Each answer knows only of its own change.
  vi.spyOn(feedbackApi, 'updateBusinessFeedbackSettings').mockImplementation(async (_, change) => ({
    success: true,
    data: { ...stored, ...change },
  }))
  // Runs the mutation without a component around it.
  const write = new MutationObserver(cache, updateSettingsMutation('b'))
  const read = () => cache.getQueryData(feedbackKeys.settings('b'))

  await write.mutate({ ...survey, isEnabled: false })
  await write.mutate({ ...reviews, publicReviewEnabled: true })
  // The second answer was built from `stored` and says `isEnabled: true`. The cache must still
  // hold the false of the first save, so an answer can't simply replace the entry.
  expect(read()).toEqual({ ...stored, isEnabled: false, publicReviewEnabled: true })
  // The same the other way round: this answer carries `publicReviewEnabled: false`, yet the true
  // saved before it has to stay.
  await write.mutate(survey)
  expect(read()).toEqual({ ...stored, publicReviewEnabled: true })
})
