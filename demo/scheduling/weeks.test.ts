/*
 * Sends weeks to the demo app, for the business and for one member, and checks the status of the
 * answer. The cases share one app and the token that beforeAll gets by logging the owner in. The
 * member cases lean on the seeded business week, open from 9 to 20 and closed on Friday.
 */
import { beforeAll, expect, test } from 'vitest'
import { owner } from '../accounts'
import { createDemoApp } from '../app'
import { timeOfDay } from '../clock'

const app = createDemoApp()
const BUSINESS = '/v1/business/toranj/working-hours'
const MEMBER = '/v1/business/toranj/personnel/member-shiva/working-hours'
let token = ''

const send = (method: string, path: string, body: object) =>
  app.request(path, { method, headers: { authorization: `Bearer ${token}` }, body: JSON.stringify(body) })

const open = (dayOfWeek: string, from: number, to: number) => ({
  dayOfWeek,
  isOpen: true,
  openTime: timeOfDay(from),
  closeTime: timeOfDay(to),
})

beforeAll(async () => {
  const login = await send('POST', '/v1/auth/password/login', { identifier: owner.phone, password: owner.password })
  token = (await login.json()).data.accessToken
})

// 8 is too early and 21 too late, while 9 to 20 just fits. Refusals are thrown before anything is
// stored, so no case disturbs the next.
test.each([
  ['a weekday twice', BUSINESS, [open('monday', 9, 12), open('monday', 14, 18)], 422],
  ['an open day without times', BUSINESS, [{ dayOfWeek: 'monday', isOpen: true }], 422],
  ['a day that does not close after it opens', MEMBER, [open('monday', 12, 12)], 422],
  ['a member before the opening', MEMBER, [open('monday', 8, 12)], 422],
  ['a member after the closing', MEMBER, [open('monday', 12, 21)], 422],
  ['a member on a closed day', MEMBER, [open('friday', 10, 12)], 422],
  ["a member with the business's hours", MEMBER, [open('monday', 9, 20), { dayOfWeek: 'friday', isOpen: false }], 200],
])('a week with %s', async (_, path, schedule, status) => {
  expect((await send('PUT', path, { schedule })).status).toBe(status)
})
