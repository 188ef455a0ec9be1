/*
 * Checks the way from a stored campaign to the form and back to the payload, and the faults which
 * the schema reports for empty, outdated and valid values.
 */
import { expect, test } from 'vitest'
import { aCampaign } from '../record/campaign.fixture'
import {
  buildCampaignWritePayload,
  campaignToEditorValues,
  createCampaignEditorSchema,
  emptyCampaignEditorValues,
  segmentAudience,
} from './campaign-form'

// 07:00 UTC comes back as 10:30+03:30, the same instant on Tehran's clock.
test('a stored campaign goes back as it came; of a copied list nothing is said', () => {
  const values = campaignToEditorValues(
    aCampaign({ body: '{{name}} ', audience: { kind: 'custom' }, scheduledAt: '2026-05-11T07:00:00.000Z' }),
  )
  expect(values.body).toBe('{{نام مشتری}} ')
  expect(buildCampaignWritePayload(values)).toStrictEqual({
    title: 'بهار',
    body: '{{name}} ',
    scheduledAt: '2026-05-11T10:30:00+03:30',
  })
  // Choosing a saved list ends the copied case: the body is trimmed now, and the id keeps its own
  // colon. The switch turned off sends null although the values still hold a date.
  expect(
    buildCampaignWritePayload({ ...values, audience: segmentAudience('a:1'), scheduleEnabled: false }),
  ).toStrictEqual({ title: 'بهار', body: '{{name}}', scheduledAt: null, savedSegmentId: 'a:1' })
})

test('every fault is told at once, under its field', () => {
  const faultsOf = (values: object) =>
    createCampaignEditorSchema()
      .safeParse(values)
      .error?.issues.map(({ path }) => path[0])
  expect(faultsOf({ ...emptyCampaignEditorValues(), scheduleEnabled: true })).toEqual([
    'audience',
    'title',
    'body',
    'scheduledAt',
  ])
  // Only the schedule is at fault here: a stored time that has passed since is refused like a
  // newly picked one.
  expect(faultsOf(campaignToEditorValues(aCampaign({ scheduledAt: '2020-01-01T07:00:00Z' })))).toEqual(['scheduledAt'])
  expect(faultsOf(campaignToEditorValues(aCampaign()))).toBeUndefined()
})
