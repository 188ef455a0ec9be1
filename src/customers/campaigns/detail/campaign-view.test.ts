/*
 * Checks the pure functions of campaign-view: which action is offered, how progress is counted and
 * which notes are shown. The tables lay a few fields over the aCampaign fixture, so what a row
 * leaves out comes from there.
 */
import { expect, test } from 'vitest'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { aCampaign } from '../record/campaign.fixture'
import {
  type CampaignAction,
  getCampaignProgress,
  getPauseNotice,
  getPhaseNoteKey,
  listCampaignActions,
  pickCampaignAction,
} from './campaign-view'

// The second column is the action with a usable audience, the third the one with an audience
// issue. An issue blocks buying and submitting, but not withdrawing or copying. The QUEUED row
// shows that canCancel isn't enough once a campaign is going out.
test.each<[Partial<SmsCampaign>, CampaignAction | null, CampaignAction | null]>([
  [{ status: 'AWAITING_CREDITS', primaryAction: 'BUY_CREDITS', canCancel: true }, 'buyCredits', 'cancelSend'],
  [{ status: 'AWAITING_CREDITS', primaryAction: 'SUBMIT' }, 'submit', null],
  [{ status: 'PENDING_REVIEW', canCancel: true }, 'cancelReview', 'cancelReview'],
  [{ status: 'QUEUED', canCancel: true }, null, null],
  [{ status: 'EXPIRED' }, 'duplicate', 'duplicate'],
])('%o offers %s, and without recipients %s', (fields, usual, withoutRecipients) => {
  // The third pick leaves out the right to write and must give null in each row, whatever the
  // campaign would offer.
  const pick = (mayWrite: boolean, hasAudienceIssue: boolean) =>
    pickCampaignAction(aCampaign(fields), { mayWrite, hasAudienceIssue })
  expect([pick(true, false), pick(true, true), pick(false, false)]).toEqual([usual, withoutRecipients, null])
})

test('a message that is too late to be sent can be withdrawn or copied', () => {
  // The same campaign is listed with and without lateness: being late drops 'submit', and
  // canCancel decides whether 'cancelSend' comes before 'duplicate'.
  const list = (canCancel: boolean, isTooLate: boolean) => {
    const campaign = aCampaign({ status: 'AWAITING_CREDITS', primaryAction: 'SUBMIT', canCancel })
    return listCampaignActions(campaign, { mayWrite: true, hasAudienceIssue: false, isTooLate })
  }
  expect(list(true, false)).toEqual(['submit'])
  expect(list(true, true)).toEqual(['cancelSend', 'duplicate'])
  expect(list(false, true)).toEqual(['duplicate'])
})

// 40 sent and 10 failed of 200 valid make 25 percent. 9 processed of 8 matched is capped at 100,
// and without `processed` there is no figure at all.
test.each<[Partial<SmsCampaign>, number | null]>([
  [{ status: 'PROCESSING', recipients: { valid: 200, sent: 40, failed: 10, uncertain: 0 } }, 25],
  [{ status: 'PROCESSING' }, null],
  [{ status: 'SNAPSHOTTING', snapshot: { state: 'building', processed: 9, totalMatched: 8 } }, 100],
  [{ status: 'SNAPSHOTTING', snapshot: { state: 'building', totalMatched: 8 } }, null],
])('the progress of %o is %s', (fields, percent) => expect(getCampaignProgress(aCampaign(fields))).toBe(percent))

// APPROVED appears twice because a set time changes its note. QUEUED has no entry in the waiting
// phase and gets that phase's fallback.
test.each<[Partial<SmsCampaign>, string | null]>([
  [{ status: 'AWAITING_CREDITS' }, null],
  [{ status: 'APPROVED' }, 'detail.approvedWillSend'],
  [{ status: 'APPROVED', scheduledAt: '2026-05-11T07:00:00Z' }, 'detail.approvedScheduled'],
  [{ status: 'QUEUED' }, 'detail.phase.waitingSend'],
])('a waiting campaign %o says %s', (fields, key) => {
  expect(getPhaseNoteKey(aCampaign({ phase: 'waiting', ...fields }))).toBe(key)
})

// A blank reason counts as none. The last case also fixes the time zone and the digits: 04:30 UTC
// has to read as 08:00 in Persian digits, three and a half hours later.
test('a pause tells its reason and its end, as far as they are known', () => {
  expect(getPauseNotice(aCampaign({ pauseReason: ' ' }))).toBeNull()
  expect(getPauseNotice(aCampaign({ pauseReason: 'اختلال' }))).toBe('اختلال')
  expect(getPauseNotice(aCampaign({ nextEligibleAt: '2026-05-11T04:30:00Z' }))).toMatch(/^ارسال موقتاً .+۰۸:۰۰/)
})
