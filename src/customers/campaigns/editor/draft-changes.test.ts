/*
 * Checks when a writer's changes may be laid over a newer draft, and when they must be given up
 * because a colleague's text would be lost or handed in unread. Null stands for giving up.
 */
import { expect, test } from 'vitest'
import { aCampaign } from '../record/campaign.fixture'
import { campaignToEditorValues, segmentAudience } from './campaign-form'
import { layOver } from './draft.mutation'
import type { CampaignEdits } from './draft-changes'

const seen = campaignToEditorValues(aCampaign())
/**
 * `seen` holds the draft as first read and, if given, an earlier write of hers. `newer` is what
 * the colleague's version has different from it.
 */
const lay = (changes: CampaignEdits, newer: object, isForReview = false, sent: CampaignEdits = {}) =>
  layOver({ values: { ...seen, ...changes }, changes, seen: [seen, sent], isForReview }, aCampaign(newer))

test('a change goes over a newer draft unless it would undo what its writer has never seen', () => {
  const theirs = { body: 'متن همکار' }
  expect(lay({ title: 'من' }, theirs)).toMatchObject({ title: 'من', body: 'متن همکار' })
  expect(lay({ body: 'من' }, theirs)).toBeNull()
  expect(lay({ body: 'متن همکار ' }, theirs)).not.toBeNull()
  // An earlier save, whose answer got lost, is no colleague's.
  expect(lay({ body: 'من' }, theirs, false, { body: 'متن همکار' })).toMatchObject({ body: 'من' })
})

// For a review, an untouched field that has changed is enough to refuse. A saved list that comes
// back as copied counts as the same audience.
test('what is handed in is what its writer has before her', () => {
  expect(lay({ title: 'من' }, { body: 'متن همکار' }, true)).toBeNull()
  expect(lay({ title: 'من' }, { title: 'من' }, true)).toMatchObject({ title: 'من' })
  expect(lay({ audience: segmentAudience('a') }, { audience: { kind: 'custom' } }, true)).not.toBeNull()
})
