/*
 * Tests the feedback area through the demo app's HTTP interface, from seeded figures to the
 * sending of an invitation. The tests share one app and one token, so each starts with a reset to
 * the same moment. Time passes only when `setClock` moves it, which is how a test steps to just
 * before and just after an invitation is due. Expected totals are mostly compared between
 * endpoints and not written down as numbers.
 */
import { beforeEach, expect, test } from 'vitest'
import type { FeedbackInvite, FeedbackPerformanceRow } from '@/shared/lib/api/openapi/records/feedback'
import { owner } from '../accounts'
import { createDemoApp } from '../app'

const app = createDemoApp()
/**
 * Set by `setClock` and read by `send` on each call, so helpers created before a clock change
 * still use the newest token.
 */
let token = ''

async function send(method: string, path: string, body?: object) {
  // The header names the salon whose data the requests work on; reset, settings and ordinary calls
  // must all carry the same one.
  const headers = { authorization: `Bearer ${token}`, 'x-demo-salon': 'feedback' }
  return (await app.request(path, { method, headers, body: body && JSON.stringify(body) })).json()
}
const ask = (method: string, path: string, body?: object) => send(method, `/v1/business/toranj${path}`, body)
const read = async (path: string) => (await ask('GET', path)).data
const total = async (status: string) => (await ask('GET', `/feedback?status=${status}`)).meta.totalItems

async function setClock(now: string) {
  await send('POST', '/__demo/settings', { now })
  // Signs in anew at the new time, and the later requests use that token.
  token = (await send('POST', '/v1/auth/password/login', { identifier: owner.phone, password: owner.password })).data
    .accessToken
}

beforeEach(async () => {
  // The reset undoes what the previous test stored. The moment is 10:00 in Tehran.
  await send('POST', '/__demo/reset', { now: '2026-05-10T06:30:00Z' })
  await setClock('2026-05-10T06:30:00Z')
})

test('overview, lists and members count the same invitations', async () => {
  const overview = await read('/feedback/overview')
  const members: FeedbackPerformanceRow[] = await read('/feedback/performance?groupBy=staff')
  const rated = members.reduce((sum, { reviewCount = 0 }) => sum + reviewCount, 0)
  // An answered invitation is either `submitted` or `unresolved`, so the two lists together must
  // match the members' review counts.
  expect(rated).toBe((await total('submitted')) + (await total('unresolved')))
  // The four unresolved ones are the places in `OPEN_COMPLAINTS` of the seed. Pending, failed and
  // skipped invitations don't enter the response rate.
  expect(overview).toMatchObject({
    responseRate: (rated / (rated + (await total('unanswered')))) * 100,
    unresolvedNegativeCount: 4,
    failedCount: await total('failed'),
    skippedCount: await total('skipped'),
  })
  // Guards the comparisons above, which would also hold if both sides were zero.
  for (const status of ['failed', 'skipped', 'pending']) expect(await total(status)).toBeGreaterThan(0)
  expect((await send('GET', '/v1/business/yas/feedback')).data).toEqual([])
})

test('a second follow-up is refused; erasing keeps the rating; removing the customer keeps nothing', async () => {
  const [{ id, customerId, rating }] = await read('/feedback?status=unresolved')
  await ask('PATCH', `/feedback/${id}/resolve`, { resolutionNote: 'اول' })
  // The second note must not replace the first, which the check after the erasure confirms by
  // still reading it.
  expect((await ask('PATCH', `/feedback/${id}/resolve`, { resolutionNote: 'دوم' })).error.code).toBe(
    'FEEDBACK_RESOLVED',
  )
  // Erasing clears the comment alone. The rating and the follow-up stay, so the averages don't
  // move.
  await ask('DELETE', `/feedback/customers/${customerId}`)
  expect(await read(`/feedback/${id}`)).toMatchObject({
    status: 'submitted',
    followUpStatus: 'handled',
    resolutionNote: 'اول',
    comment: null,
    rating,
  })
  // Removing the customer herself takes her invitations along, so the same address now finds
  // nothing.
  await ask('DELETE', `/customers/${customerId}`)
  expect((await ask('GET', `/feedback/${id}`)).error.code).toBe('NOT_FOUND')
})

test.each(['example.com', 'http://example.com', 'javascript:alert(1)', 'https://'])(
  '%s is no review address',
  async (url) => {
    // The null address comes first to show that it is accepted: the one reported field has index
    // 1.
    const publicReviews = [null, url].map((one) => ({ platform: 'custom', url: one, isPrimary: false }))
    const { error } = await ask('PUT', '/feedback/settings', { publicReviews })
    expect(Object.keys(error.fields)).toEqual(['publicReviews.1.url'])
  },
)

/** Completes a new customer's visit at 20:30 in Tehran, so her invitation is due at 21:30. Returns how to read it. */
async function completeVisit(phone = '09121110020') {
  // Booked while the clock still stands on the day before, so that the slots of 11 May lie ahead.
  const customerId = (await ask('POST', '/customers', { name: 'شهلا', phone })).data.id
  const slots: { startTime: string; isAvailable: boolean }[] = await read(
    '/appointments/slots?date=2026-05-11&serviceIds=toranj-haircut',
  )
  const scheduledDate = slots.find(({ isAvailable }) => isAvailable)?.startTime
  const visit = (await ask('POST', '/appointments', { customerId, serviceIds: ['toranj-haircut'], scheduledDate })).data
  // The clock must move before the status changes, because the hour's delay is expected to count
  // from here: 17:00 UTC plus 60 minutes is 18:00 UTC.
  await setClock('2026-05-11T17:00:00Z')
  await ask('PATCH', `/appointments/${visit.id}`, { status: 'completed' })
  // Returns a function and not the list, so a test can read the invitations again after each move
  // of the clock.
  return async (): Promise<FeedbackInvite[]> => (await read(`/feedback/customers/${customerId}/export`)).invites
}

// Each case changes one condition and names the outcome. The first differs in the phone alone and
// expects a rating of 1, which counts as an open complaint.
test.each([
  ['is answered', { phone: '09121110021' }, { status: 'unresolved', rating: 1 }],
  ['finds no credit', { credits: 0 }, { status: 'skipped', failureReason: 'insufficient_wallet_balance' }],
  ['finds the survey off', { isEnabled: false }, { status: 'skipped', failureReason: 'feature_disabled' }],
  ['finds its SMS off', { isSmsOn: false }, { status: 'skipped', failureReason: 'feature_disabled' }],
])('the invitation to a completed visit waits for its hour, and %s', async (_, given, outcome) => {
  // An undefined phone makes `completeVisit` fall back to its default number.
  const { phone, credits, isEnabled, isSmsOn } = {
    phone: undefined,
    credits: 5,
    isEnabled: true,
    isSmsOn: true,
    ...given,
  }
  const hers = await completeVisit(phone)
  // The switches and the credit are set after the visit is completed. The invitation must
  // therefore exist already, and the reason for skipping is found when it is due.
  await ask('PUT', '/feedback/settings', { isEnabled })
  await ask('PATCH', '/sms-events/feedback', { isEnabled: isSmsOn })
  await send('POST', '/__demo/settings', { smsCredits: { credits } })

  // One minute before it is due, even an invitation that can't be sent is still pending.
  await setClock('2026-05-11T17:59:00Z')
  expect(await hers()).toMatchObject([{ status: 'pending' }])
  await setClock('2026-05-11T18:02:00Z')
  expect(await hers()).toMatchObject([outcome])
})

test('an invitation that is due in the silence goes out in the morning', async () => {
  const hers = await completeVisit()
  // The window runs over midnight, and 21:30 falls inside it.
  await ask('PATCH', '', {
    smsSilenceWindowEnabled: true,
    smsSilenceWindowStart: '21:00',
    smsSilenceWindowEnd: '08:00',
  })
  // This is 21:32 in Tehran: past the due time, but within the silence.
  await setClock('2026-05-11T18:02:00Z')
  expect(await hers()).toMatchObject([{ status: 'pending' }])
  // Now it is 08:02. The invitation carries 08:00, the end of the window, as its time of sending
  // and not the moment the clock was moved to.
  await setClock('2026-05-12T04:32:00Z')
  expect(await hers()).toMatchObject([{ status: 'submitted', sentAt: '2026-05-12T04:30:00.000Z' }])
})
