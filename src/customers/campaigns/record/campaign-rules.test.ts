/*
 * Pins down the rules that campaigns are read, scheduled and recognised by, mostly as tables of
 * input and expected outcome. The functions are called directly, without rendering or requests.
 * The schedule checks are given the present moment as a number, so their results don't depend on
 * when they run. Many rows sit right on a limit, so a changed comparison shows up at once.
 */
import '@/texts/smsCampaigns'
import { describe, expect, test } from 'vitest'
import type { SmsCampaign, SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { aCampaign } from './campaign.fixture'
import { getAudienceSnapshotStatus, readCampaignAudience } from './campaign-audience'
import { mapCampaignError } from './campaign-errors'
import { hasNextCampaignPage, normalizeCampaignListPage } from './campaign-list-page'
import {
  checkScheduleWindow,
  formatCampaignDateTime,
  isScheduleDayDisabled,
  toTehranScheduleIso,
  toTehranWallDate,
} from './campaign-schedule'
import { isSameMessage, mayComeOf } from './earlier-try'

describe('the send time', () => {
  // Builds a moment in May 2026 by Tehran's clock. 'never' yields a string that can't be parsed,
  // which is how the unreadable case is made.
  const tehran = (dayAndTime: string) => `2026-05-${dayAndTime}:00+03:30`

  // Now is the 10th at 10:00. That same minute is already past, and exactly seven days later is
  // already too far. 08:00 is the first open minute and 20:59 the last.
  test.each([
    ['10T10:00', 'past'],
    ['10T10:01', null],
    ['10T20:59', null],
    ['10T21:00', 'quietHours'],
    ['11T07:59', 'quietHours'],
    ['11T08:00', null],
    ['17T09:59', null],
    ['17T10:00', 'tooFar'],
    ['never', 'past'],
  ])('on the 10th at ten, %s is %s', (time, issue) => {
    expect(checkScheduleWindow(tehran(time), Date.parse(tehran('10T10:00')))).toBe(issue)
  })

  // At 20:30 the full hours of the 10th are gone, but 20:59 is still ahead, so the day stays open;
  // at 20:59 nothing is left. The 17th is open at 10:00 on the 10th because its 08:00 is less than
  // seven days off, and closed at 08:00, when the lead is exactly seven.
  test.each([
    ['10T20:30', 10, false],
    ['10T20:59', 10, true],
    ['10T10:00', 17, false],
    ['10T08:00', 17, true],
  ])('at %s, is the %dth closed? %s', (now, day, isClosed) => {
    expect(isScheduleDayDisabled(new Date(2026, 4, day), Date.parse(tehran(now)))).toBe(isClosed)
  })

  // 06:00 UTC is 09:30 in Tehran, and 21:00 UTC is 00:30 on the next day there, so the shown date
  // moves on too. The expected wall dates are built from local fields, which makes them hold in
  // any device zone.
  test('is picked, sent and shown by the clock of Tehran', () => {
    expect(toTehranWallDate('2026-05-10T06:00:00Z')).toEqual(new Date(2026, 4, 10, 9, 30))
    expect(toTehranScheduleIso(new Date(2026, 4, 10, 9, 30))).toBe(tehran('10T09:30'))
    expect(formatCampaignDateTime('2026-05-10T21:00:00Z')).toBe('۲۱ اردیبهشت ۱۴۰۵، ۰۰:۳۰')
    expect(formatCampaignDateTime('soon')).toBe('')
  })
})

// A kind of 'custom' outweighs even a known preset. An unknown preset reads as copied when no kind
// is given, but as none when the kind claims to be a preset.
test.each<[SmsCampaign['audience'], string]>([
  [null, 'none'],
  [{ kind: 'custom', preset: 'vip' }, 'copied'],
  [{ preset: 'vip' }, 'preset'],
  [{ preset: 'other' }, 'copied'],
  [{ kind: 'preset', preset: 'other' }, 'none'],
])('the audience %o reads as %s', (audience, mode) => expect(readCampaignAudience(audience).mode).toBe(mode))

// Zeros in a snapshot that is still building mean nothing yet. A failed one can still show that
// nobody is eligible, but its positive count is withheld: 3 eligible gives null.
test.each([
  ['building', 0, 0, null, null],
  ['ready', 0, 0, 0, 'audienceCheck.noMatches'],
  ['failed', 5, 0, 0, 'audienceCheck.noEligible'],
  ['failed', 5, 3, null, null],
  ['ready', 5, 3, 3, null],
])('a %s snapshot of %d with %d eligible', (state, totalMatched, eligible, count, issue) => {
  expect(getAudienceSnapshotStatus({ state, totalMatched, eligible })).toEqual({ count, issue })
})

// The same code leads to different actions under 409 and 422, which shows that the status is
// looked at first.
test.each([
  [409, 'SMS_CAMPAIGN_NOT_EDITABLE', 'refetchReplaceForm'],
  [422, 'SMS_CAMPAIGN_NOT_EDITABLE', 'readOnly'],
  [429, 'SMS_CAMPAIGN_NOT_FOUND', 'keepDraft'],
  [404, 'NOT_FOUND', 'none'],
])('%d with %s leads to %s', (status, code, kind) => {
  expect(mapCampaignError({ status, error: { code } }).kind).toBe(kind)
})

/**
 * The columns are the answer, the page asked for, the rows expected and whether more follow. With
 * 25 in total, page 2 of 10 covers 20, so there is more; with 30, page 3 covers them all. The
 * answer's own page outranks the one asked for: page 2 of 5 covers 10 of 11.
 */
const rows = (length: number) => Array.from({ length }, () => aCampaign())
test.each([
  ['a total in its meta', { data: rows(10), meta: { totalItems: 25 } }, 2, 10, true],
  ['the last page', { data: rows(10), meta: { total: 30 } }, 3, 10, false],
  ['a record of its own', { data: { data: rows(5), total: 11, page: 2, limit: 5 } }, 1, 5, true],
  ['no total and a full page', { data: rows(10) }, 4, 10, true],
  ['no total and room left', { data: rows(9) }, 1, 9, false],
  ['no data', {}, 1, 0, false],
])('a list answer with %s', (_, answer, asked, count, hasMore) => {
  const page = normalizeCampaignListPage(answer, asked)
  expect([page.items.length, hasNextCampaignPage(page)]).toEqual([count, hasMore])
})

test('what the service leaves empty counts as none', () => {
  const sparse = { id: 'a', title: null, recipients: null, credits: { estimated: null, reserved: 3 } }
  const [campaign] = normalizeCampaignListPage({ data: [sparse] }, 1).items
  expect(campaign).toMatchObject({ title: '', recipients: { valid: 0 }, credits: { estimated: 0, reserved: 3 } })
})

// The titles differ and the send times are written in different zones, yet 10:30 at +03:30 is
// 07:00 UTC, so it is the same message. Each entry in `differences` changes one thing that
// customers would notice, and must break the match by itself.
test('customers get the same by the same text, audience and send time', () => {
  const content = { title: 'پاییز', body: 'سلام {{name}}', scheduledAt: '2026-05-11T10:30:00+03:30' }
  const toVips: SmsCampaignFields = { ...content, audience: { schemaVersion: 1, preset: 'vip', presetVersion: 1 } }
  const stored = aCampaign({ status: 'SNAPSHOTTING', scheduledAt: '2026-05-11T07:00:00.000Z' })
  expect(isSameMessage(stored, toVips)).toBe(true)
  expect(isSameMessage({ ...stored, audience: { kind: 'custom' } }, { ...content, savedSegmentId: 's' })).toBe(true)
  const differences: Partial<SmsCampaign>[] = [
    { body: 'سلام' },
    { scheduledAt: null },
    { audience: { kind: 'custom' } },
    { audience: { preset: 'frequent' } },
  ]
  for (const difference of differences) expect(isSameMessage({ ...stored, ...difference }, toVips)).toBe(false)
})

// The title is the same throughout. Another text rules out a draft, but not a message already
// handed in, since its writer may have corrected the text after pressing.
test.each<[string, Partial<SmsCampaign>, boolean]>([
  ['the draft that it sent', {}, true],
  ["a colleague's draft of the same title", { body: 'تخفیف' }, false],
  ['what was handed in under the same title', { body: 'سلام.', status: 'PENDING_REVIEW' }, true],
  ['what was cancelled since', { status: 'CANCELLED' }, false],
])('a press without an answer: is %s its own?', (_, stored, isOwn) => {
  const fields = { title: 'بهار', body: 'سلام', scheduledAt: null }
  expect(mayComeOf(aCampaign({ ...fields, status: 'DRAFT', ...stored }), fields)).toBe(isOwn)
})
