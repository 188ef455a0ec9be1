/*
 * Runs campaigns through the demo app by its HTTP requests, with the clock moved by hand instead
 * of waiting. Each test starts from a reset at the same moment and a fresh login, and all requests
 * share the token from that login. They check that credit, statuses and reports agree, and that
 * refused submissions are not stored.
 */
import { beforeEach, expect, test } from 'vitest'
import { owner } from '../accounts'
import { createDemoApp } from '../app'
import { toIso } from '../clock'

/**
 * 10:00 in Tehran, which is 3:30 ahead of UTC, and so inside the hours in which sending is
 * allowed.
 */
const SUNDAY_AT_TEN = Date.parse('2026-05-10T06:30:00.000Z')
const app = createDemoApp()
let token = ''

/**
 * A path with a leading slash is used as it is, any other is taken under the SMS routes of the
 * business. Without a body JSON.stringify gives undefined, so GET requests carry none.
 */
async function ask(method: string, path: string, body?: unknown) {
  const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}`, 'x-demo-salon': 'sms' }
  const address = path.startsWith('/') ? path : `/v1/business/toranj/sms/${path}`
  const response = await app.request(address, { method, headers, body: JSON.stringify(body) })
  return { status: response.status, ...(await response.json()) }
}
const read = async (path: string) => (await ask('GET', path)).data
const credits = async () => (await read('balance')).availableCredits
/**
 * Seconds count from SUNDAY_AT_TEN, not from the previous jump.
 */
const goTo = (seconds: number) => ask('POST', '/__demo/settings', { now: toIso(SUNDAY_AT_TEN + seconds * 1000) })
const submit = (fields: object) =>
  ask('POST', 'campaigns/submit', {
    title: 'بهار',
    body: 'سلام {{name}}',
    scheduledAt: null,
    audience: { schemaVersion: 1, preset: 'vip', presetVersion: 1 },
    ...fields,
  })

beforeEach(async () => {
  await ask('POST', '/__demo/reset', { now: toIso(SUNDAY_AT_TEN) })
  token = (await ask('POST', '/v1/auth/password/login', { identifier: owner.phone, password: owner.password })).data
    .accessToken
})

test('a scheduled campaign holds its credit, goes out at its time, and every figure agrees', async () => {
  const { totalSent } = await read('reports/summary')
  // 71 letters are two parts, so every valid recipient costs two credits. The send time is 300
  // seconds after the start: at 200 the review is over and the campaign waits, at 400 it has been
  // sent.
  const { id, recipients } = (await submit({ body: 'ا'.repeat(71), scheduledAt: '2026-05-10T10:05:00+03:30' })).data
  const left = 240 - 2 * recipients.valid
  await goTo(200)
  expect(await read(`campaigns/${id}`)).toMatchObject({ status: 'SCHEDULED', credits: { reserved: 240 - left } })
  await goTo(400)
  expect(await read(`campaigns/${id}`)).toMatchObject({
    status: 'SENT',
    recipients: { sent: recipients.valid },
    credits: { reserved: 0 },
  })
  expect(await credits()).toBe(left)
  expect(await read('reports/summary')).toEqual({ totalSent: totalSent + recipients.valid })
})

test('support sends a link back, with the credit', async () => {
  const { id } = (await submit({ body: 'https://example.test' })).data
  await goTo(200)
  expect(await read(`campaigns/${id}`)).toMatchObject({
    status: 'CHANGES_REQUESTED',
    lastReviewReason: expect.any(String),
  })
  expect(await credits()).toBe(240)
})

test.each([
  [{ body: '{{}}' }, 'SMS_CAMPAIGN_UNKNOWN_TOKEN'],
  [{ scheduledAt: '2026-05-10T21:00:00+03:30' }, 'SMS_CAMPAIGN_SCHEDULE_QUIET_HOURS'],
  [{ audience: undefined }, 'SMS_CAMPAIGN_SEGMENT_REQUIRED'],
  [{ audience: undefined, savedSegmentId: 'gone' }, 'CUSTOMER_SELECTION_INVALID'],
])('%o is refused with %s and leaves nothing behind', async (fields, code) => {
  expect(await submit(fields)).toMatchObject({ status: 422, error: { code } })
  // The same count as after a reset, which shows that the refused draft was not kept.
  expect((await ask('GET', 'campaigns')).meta.totalItems).toBe(12)
})
