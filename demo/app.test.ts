/*
 * Checks the rules that run through the whole demo service: who may call what, how tokens end, how
 * records and salons stay apart, and how ordered faults behave. Requests go into the app by way of
 * ask, mostly with a token that signIn fetched first. The /__demo routes set the stage: clock,
 * permissions, revoked sessions and faults. A new app comes before each test, so a test has to
 * sign in for itself and can not lean on what an earlier one wrote.
 */
import { once } from 'node:events'
import { serve } from '@hono/node-server'
import { beforeEach, describe, expect, test } from 'vitest'
import { newcomer, owner, receptionist, signInCode, specialist, unregisteredPhone } from './accounts'
import { createDemoApp, endpoints } from './app'
import { PERMISSION_CODES } from './permissions'

/**
 * This first app only gives the variable its type and value at load; beforeEach puts another in
 * its place before a test runs.
 */
let app = createDemoApp()
beforeEach(() => {
  app = createDemoApp()
})

interface Asked {
  token?: string
  body?: unknown
  salon?: string
}

/**
 * Hands the request to the app in memory, without a server. The answer is read as JSON whatever
 * its status, so a page of HTML would make this throw.
 */
async function ask(method: string, path: string, { token, body, salon }: Asked = {}) {
  const headers = new Headers({ 'content-type': 'application/json' })
  if (token) headers.set('authorization', `Bearer ${token}`)
  if (salon) headers.set('x-demo-salon', salon)
  // A request with GET may not carry a body, so a missing one has to become null and not an empty
  // object.
  const response = await app.request(path, { method, headers, body: body === undefined ? null : JSON.stringify(body) })
  return { status: response.status, body: await response.json() }
}

/**
 * Gives the data of the login's answer and does not look at its status. Tokens count only in the
 * salon that issued them, so a salon named here must be named in the later calls too.
 */
async function signIn({ phone, password }: { phone: string; password: string }, salon?: string) {
  const body = { identifier: phone, password }
  return (await ask('POST', '/v1/auth/password/login', { body, ...(salon && { salon }) })).body.data
}

const customers = '/v1/business/toranj/customers'

// Walks the same list that the app is built from, so a new endpoint is covered without a change
// here. The levels build on each other: signed in needs a token, member also a place in the
// business, and any other access a permission on top.
test('every path asks who is calling, and what they may do', async () => {
  const outsider = await signIn(newcomer)
  const member = await signIn(specialist)
  // The specialist stays a member but holds nothing, so a 403 below can only come from the missing
  // permission.
  await ask('POST', '/__demo/permissions', { body: { phone: specialist.phone, permissions: [] } })
  for (const { method, path, access } of endpoints) {
    // A path such as /v1/business/:businessId/customers/:id becomes
    // /v1/business/toranj/customers/some-id. No record has that id, so a 403 also shows that
    // permission is asked before the record is looked up.
    const address = path.replace(':businessId', 'toranj').replace(/:\w+/, 'some-id')
    const statusFor = async (token?: string) => (await ask(method, address, token ? { token } : {})).status
    if (access === 'open') continue
    // The path stands on both sides so that a failure names the endpoint.
    expect([path, await statusFor()]).toEqual([path, 401])
    if (access === 'signed in') continue
    // To an outsider the business looks as if it did not exist: 404, not 403.
    expect([path, await statusFor(outsider.accessToken)]).toEqual([path, 404])
    if (access !== 'member') expect([path, await statusFor(member.accessToken)]).toEqual([path, 403])
  }
})

test('a refresh token works once, and access tokens run out', async () => {
  // Tokens issued at 10:00:00 run out after five seconds, so the step to 10:00:06 further down is
  // just past their end.
  await ask('POST', '/__demo/settings', { body: { accessTokenSeconds: 5, now: '2026-03-01T10:00:00+03:30' } })
  const first = await signIn(owner)
  const refresh = (refreshToken: string) => ask('POST', '/v1/auth/token/refresh', { body: { refreshToken } })
  const second = await refresh(first.refreshToken)
  // The second use of the first refresh token is refused, and the next line shows that the pair it
  // was exchanged for still works.
  expect((await refresh(first.refreshToken)).status).toBe(401)
  expect((await ask('GET', '/v1/users/me', { token: second.body.data.accessToken })).body.data.name).toBe(owner.name)

  await ask('POST', '/__demo/settings', { body: { now: '2026-03-01T10:00:06+03:30' } })
  expect((await ask('GET', '/v1/users/me', { token: second.body.data.accessToken })).status).toBe(401)
  // The refresh token outlives the access token that came with it, which is what lets a client go
  // on after the 401 above.
  const third = (await refresh(second.body.data.refreshToken)).body.data
  // Revoking ends both tokens at once, though neither has run out by the clock.
  await ask('POST', '/__demo/revoke', { body: { phone: owner.phone } })
  expect((await ask('GET', '/v1/users/me', { token: third.accessToken })).status).toBe(401)
  expect((await refresh(third.refreshToken)).status).toBe(401)
})

test('a new number becomes an account with a business of its own', async () => {
  const identifier = unregisteredPhone
  const verify = (code: string) => ask('POST', '/v1/auth/otp/verify', { body: { identifier, code } })
  await ask('POST', '/v1/auth/otp/request', { body: { identifier } })
  // A wrong code does not use up the request: the right one is still accepted afterwards.
  expect((await verify('000000')).status).toBe(401)
  const token = (await verify(signInCode)).body.data.accessToken
  const next = async () => (await ask('GET', '/v1/auth/session', { token })).body.data.next
  expect(await next()).toBe('complete_profile')
  await ask('POST', '/v1/auth/complete-profile', { token, body: { name: 'رویا راد', password: 'Roya-1234' } })
  expect(await next()).toBe('none')
  const { id } = (await ask('POST', '/v1/business', { token, body: { name: 'سالن رویا' } })).body.data
  // Whoever creates a business holds every permission in it, and toEqual also compares their
  // order.
  expect((await ask('GET', `/v1/business/${id}/permissions`, { token })).body.data).toEqual(PERMISSION_CODES)
  expect((await ask('GET', `/v1/business/${id}/customers`, { token })).body.meta.totalItems).toBe(0)
})

test('lists count what was written, and a business keeps its records to itself', async () => {
  const token = (await signIn(owner)).accessToken
  const total = async (query = '') => (await ask('GET', `${customers}${query}`, { token })).body.meta.totalItems
  const before = await total()
  // The name is typed with the Arabic kaf and yeh and the number with Persian digits. The searches
  // below use Persian letters and Latin digits and must still find it, so both spellings have to
  // meet in one form.
  const added = await ask('POST', customers, { token, body: { name: 'ژاله كاظمي', phone: '۰۹۳۵۱۱۱۲۲۳۳' } })
  expect(added.status).toBe(201)
  expect([await total(), await total('?search=09351112233'), await total('?search=ژاله کاظمی')]).toEqual([
    before + 1,
    1,
    1,
  ])
  // The same number in Latin digits is a duplicate, because it is compared after its digits are
  // brought into one form.
  expect((await ask('POST', customers, { token, body: { name: 'دیگری', phone: '09351112233' } })).status).toBe(409)
  expect((await ask('POST', customers, { token, body: { name: '' } })).body.error.fields).toHaveProperty('name')

  const { id } = added.body.data
  // The id exists, but under toranj; asked for through another business it is not found.
  expect((await ask('GET', `/v1/business/yas/customers/${id}`, { token })).status).toBe(404)
  expect((await ask('DELETE', `${customers}/${id}`, { token })).status).toBe(200)
  expect(await total()).toBe(before)
})

test('a field that the service does not know is refused and named, also deep inside, and nothing is stored', async () => {
  const { accessToken: token } = await signIn(owner)
  const customer = `${customers}/toranj-customer-1`
  const before = (await ask('GET', customer, { token })).body.data
  // The field notes is known and nickname is not. One unknown field refuses the whole change, so
  // the new notes may not be stored either.
  const refused = await ask('PATCH', customer, { token, body: { notes: 'تازه', nickname: 'گلی' } })
  expect([refused.status, Object.keys(refused.body.error.fields)]).toEqual([422, ['nickname']])
  expect((await ask('GET', customer, { token })).body.data).toEqual(before)

  const schedule = [{ dayOfWeek: 'friday', isOpen: false, note: 'تعطیل' }]
  const week = await ask('PUT', '/v1/business/toranj/working-hours', { token, body: { schedule } })
  // The name of a nested field is its path with the index in the list: the first day's note is
  // schedule.0.note.
  expect(Object.keys(week.body.error.fields)).toEqual(['schedule.0.note'])
})

test('what happens in one salon stays there', async () => {
  const here = (await signIn(owner, 'here')).accessToken
  await ask('PATCH', '/v1/business/toranj', { token: here, salon: 'here', body: { name: 'نام تازه' } })
  const there = (await signIn(owner, 'there')).accessToken
  const nameIn = async (token: string, salon: string) =>
    (await ask('GET', '/v1/business', { token, salon })).body.data[0].name
  expect([await nameIn(here, 'here'), await nameIn(there, 'there')]).toEqual(['نام تازه', 'سالن زیبایی ترنج'])
  // The same owner exists in both salons, but a token from one is unknown in the other.
  expect((await ask('GET', '/v1/users/me', { token: here, salon: 'there' })).status).toBe(401)
})

test('nobody grants more than they hold, nor changes their own rights', async () => {
  const token = (await signIn(receptionist)).accessToken
  // She needs staff.manage to reach the endpoint at all; customer.read is the one other right she
  // can pass on.
  const permissions = ['staff.manage', 'customer.read']
  await ask('POST', '/__demo/permissions', { body: { phone: receptionist.phone, permissions } })
  const grant = async (userId: string, ...permissionKeys: string[]) =>
    (await ask('PATCH', `/v1/business/toranj/members/${userId}/permissions`, { token, body: { permissionKeys } }))
      .status
  expect(await grant('user-shiva', 'customer.read')).toBe(200)
  expect(await grant('user-shiva', 'accounting.view')).toBe(403)
  // Here she aims at herself and below at the owner. Both are refused although she holds
  // customer.read, so holding a right is not enough.
  expect(await grant('user-elham', 'customer.read')).toBe(403)
  expect(await grant('user-negar', 'customer.read')).toBe(403)
})

describe('faults', () => {
  const fail = (fault: object) => ask('POST', '/__demo/faults', { body: { path: '/v1/health', ...fault } })
  const status = async () => (await ask('GET', '/v1/health')).status

  test('refuse as often as asked, on every path below a star', async () => {
    // The star covers /v1/health, and the third call gets through because two refusals use the
    // fault up.
    await fail({ path: '/v1/*', times: 2, refuse: { status: 503 } })
    expect([await status(), await status(), await status()]).toEqual([503, 503, 200])
  })

  test('do the work and lose the answer', async () => {
    // A connection can only be cut where there is one, so this test needs a real server; port 0
    // lets the system choose a free port. It serves the same app, so faults ordered through ask
    // reach it.
    const server = serve({ fetch: app.fetch, port: 0, hostname: '127.0.0.1' })
    await once(server, 'listening')
    const address = server.address()
    const port = typeof address === 'object' && address?.port
    const token = (await signIn(owner)).accessToken
    const add = (phone: string) =>
      fetch(`http://127.0.0.1:${port}${customers}`, {
        method: 'POST',
        headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
        body: JSON.stringify({ name: 'لاله راد', phone }),
      }).then((response) => response.json())
    await fail({ path: customers, method: 'POST', hangUp: 'after' })
    await expect(add('09350000001')).rejects.toThrow()
    await fail({ path: customers, method: 'POST', hangUp: 'before' })
    await expect(add('09350000002')).rejects.toThrow()
    server.close()
    const found = (await ask('GET', `${customers}?search=لاله راد`, { token })).body.data
    // The caller sees the same broken connection both times, but only the number cut off after the
    // work was stored. The filter leaves out customers of the same name with other numbers.
    expect(found.filter(({ phone }: { phone: string }) => phone.startsWith('0935000000'))).toHaveLength(1)
  })
})
