/*
 * Sends requests through the refresh interceptor and `tryRefreshSession` to a fake service and
 * judges by what the caller gets, how often the refresh path is asked and which tokens end up
 * stored. `connect` builds a new instance on each call, but the token store, the two listeners and
 * the refresh under way are module state that the tests share. So every test starts from the pair
 * "old" and "refresh-1".
 */
import axios from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import { beginRevoke, clearTokens, endRevoke, getAccessToken, getRefreshToken, setTokens } from '@/shared/token-store'
import { type FakeAnswer, type FakeRequest, installFakeService, ok } from '../fake-service'
import { installRefreshInterceptor, onRefreshUnavailable, onSessionExpired, tryRefreshSession } from './token-refresh'

const REFRESH = 'POST /v1/auth/token/refresh'
const unavailable = vi.fn()
const expired = vi.fn()
onRefreshUnavailable(unavailable)
onSessionExpired(expired)

beforeEach(() => {
  vi.clearAllMocks()
  // The sign-out test leaves its revoke on; while that lasts, a 401 is never renewed and
  // `tryRefreshSession` answers "skipped".
  endRevoke()
  setTokens('old', 'refresh-1')
})

/** A service that takes only the access token "new", and hands it out for "refresh-1". */
function connect(refresh: () => FakeAnswer | Promise<FakeAnswer> = renew) {
  const instance = axios.create()
  installRefreshInterceptor({ instance })
  const list = ({ token }: FakeRequest) => (token === 'new' ? ok(token) : { status: 401 })
  const service = installFakeService(instance, {
    'GET /a': list,
    'GET /b': list,
    'GET /c': list,
    'POST /v1/auth/otp/verify?x=1': () => ({ status: 401 }),
    'POST /v1/auth/logout': () => ({ status: 401 }),
    [REFRESH]: refresh,
  })
  // Nothing else adds the header to this bare instance. Read from the store, the sent token equals
  // the stored one, which leads a 401 into a refresh and not into a plain resend.
  const get = (path: string) =>
    instance.get(path, { headers: { Authorization: `Bearer ${getAccessToken()}` } }).then(({ status }) => status)
  return { instance, service, get }
}
const renew = () => ok({ accessToken: 'new', refreshToken: 'refresh-2' })
const status = (code: number) => ({ response: { status: code } })

test('requests refused together share one refresh and are sent again', async () => {
  const { service, get } = connect()
  expect(await Promise.all([get('/a'), get('/b'), get('/c')])).toEqual([200, 200, 200])
  // Refusals that come while the refresh runs wait for the same promise; one that came later would
  // find "new" stored and be resent with it. Either way "refresh-1" is spent once.
  expect(service.count(REFRESH)).toBe(1)
  expect(service.requests.find(({ path }) => path.includes('refresh'))).toMatchObject({
    token: null,
    body: { refreshToken: 'refresh-1' },
  })
  expect(getRefreshToken()).toBe('refresh-2')
})

test('a request that carried an older token than the stored one is only sent again', async () => {
  const { instance, service } = connect()
  setTokens('new', 'refresh-2')
  await instance.get('/a', { headers: { Authorization: 'Bearer old' } })
  expect(service.count(REFRESH)).toBe(0)
})

test('a request that is refused again after the refresh fails and does not wait for ever', async () => {
  const { service, get } = connect(() => ok({ accessToken: 'useless', refreshToken: 'refresh-2' }))
  const outcomes = await Promise.allSettled([get('/a'), get('/b')])
  expect(outcomes.map((outcome) => outcome.status === 'rejected' && outcome.reason)).toMatchObject([
    status(401),
    status(401),
  ])
  // One refresh if both requests wait for it. Two if the second 401 comes after "useless" is
  // stored: that request is resent with it, refused again and only then renews, after which
  // `_retry` stops it.
  expect(service.count(REFRESH)).toBeLessThanOrEqual(2)
})

test('refusals that are not about the session pass untouched, and so does every one during a sign-out', async () => {
  const { instance, service, get } = connect()
  await expect(instance.post('/v1/auth/otp/verify?x=1')).rejects.toMatchObject(status(401))
  await expect(instance.post('/v1/auth/logout')).rejects.toMatchObject(status(401))
  beginRevoke()
  await expect(get('/a')).rejects.toMatchObject(status(401))
  expect(await tryRefreshSession(instance, { force: true })).toBe('skipped')
  expect(service.count(REFRESH)).toBe(0)
})

test.each<[string, FakeAnswer, string]>([
  ['a service that is down', { status: 503 }, 'unavailable'],
  ['a lost connection', 'lost', 'unavailable'],
  ['a refusal', { status: 403 }, 'rejected'],
  ['an answer without a token', ok({ accessToken: 'new' }), 'rejected'],
])('a refresh that meets %s', async (_, answer, outcome) => {
  const { instance, get } = connect(() => answer)
  await expect(get('/a')).rejects.toThrow()
  const isOver = outcome === 'rejected'
  expect([expired.mock.calls.length, unavailable.mock.calls.length]).toEqual(isOver ? [1, 0] : [0, 1])
  expect(getAccessToken()).toBe(isOver ? null : 'old')
  // After a refusal the tokens are gone, so this try is rejected for want of a refresh token,
  // without asking the service. After mere trouble "refresh-1" is still stored and is sent again.
  expect(await tryRefreshSession(instance, { force: true })).toBe(outcome)
})

test('every request that waited for a lost refresh fails with its error, which says so', async () => {
  const { get } = connect(() => 'lost')
  const outcomes = await Promise.allSettled([get('/a'), get('/b')])
  const lost = { status: 'rejected', reason: { code: 'ERR_NETWORK' } }
  expect(outcomes).toMatchObject([lost, lost])
})

test('a refresh that another tab was quicker with counts as done', async () => {
  // The other tab's pair is stored before the 401 comes back, so the stored refresh token differs
  // from the one sent and the failure is dropped. Taken as a refusal, it would clear that new
  // pair.
  const { service, get } = connect(() => {
    setTokens('new', 'refresh-of-other-tab')
    return { status: 401 }
  })
  expect(await get('/a')).toBe(200)
  expect(service.count(REFRESH)).toBe(1)
  expect(getRefreshToken()).toBe('refresh-of-other-tab')
})

test('the answer of a refresh never overwrites a newer sign-in, and never brings a signed-out user back', async () => {
  const signIn = connect(() => {
    setTokens('new', 'refresh-of-sign-in')
    return renew()
  })
  await signIn.get('/a')
  expect(getRefreshToken()).toBe('refresh-of-sign-in')

  setTokens('old', 'refresh-1')
  // With the store empty the received pair is not saved: "refresh-2" goes to the logout path,
  // whose 401 is swallowed, and the caller gets the revoke error, which is not reported as an
  // expiry.
  const signOut = connect(() => {
    clearTokens()
    return renew()
  })
  await expect(signOut.get('/a')).rejects.toThrow('Session revoke in progress')
  expect(getAccessToken()).toBeNull()
  expect(expired).not.toHaveBeenCalled()
})

test('a refresh that waited for another tab spends no token when that tab has renewed them', async () => {
  vi.stubGlobal('navigator', {
    locks: {
      // Changes the tokens before giving the lock. "refresh-1" was read before the lock was asked
      // for, so only the comparison made inside it can spare the request.
      request: (_: string, __: LockOptions, run: () => Promise<void>) => {
        setTokens('new', 'refresh-of-other-tab')
        return run()
      },
    },
  })
  const { service, get } = connect()
  expect(await get('/a')).toBe(200)
  expect(service.count(REFRESH)).toBe(0)
  vi.unstubAllGlobals()
})

test('a tab that was frozen with the lock holds up no other for ever', async () => {
  const waiting = new AbortController()
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(waiting.signal)
  const request = vi.fn((_: string, options: LockOptions | (() => Promise<void>)) => {
    // The first request passes options and is never given the lock, only turned away on abort. The
    // late one passes its function second and runs at once.
    if (typeof options === 'function') return options()
    const { signal } = options
    return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)))
  })
  vi.stubGlobal('navigator', { locks: { request } })
  const { service, get } = connect()
  const answer = get('/a')
  // The listener must be in place before the abort: a signal that has already aborted fires no
  // event.
  await vi.waitFor(() => expect(request).toHaveBeenCalled())
  expect(service.count(REFRESH)).toBe(0)
  waiting.abort()
  expect(await answer).toBe(200)
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('without force only a missing access token is renewed, and an aborted caller still leaves the tokens stored', async () => {
  const controller = new AbortController()
  // Aborts while the refresh is under way. The signal is not handed to the HTTP call, so the pair
  // is stored first and the caller is told "unavailable" afterwards.
  const { instance, service } = connect(() => {
    controller.abort()
    return renew()
  })
  expect(await tryRefreshSession(instance)).toBe('skipped')
  expect(service.count(REFRESH)).toBe(0)
  expect(await tryRefreshSession(instance, { force: true, signal: controller.signal })).toBe('unavailable')
  expect(getAccessToken()).toBe('new')
})
