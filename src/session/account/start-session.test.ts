/*
 * Drives the session from its start through sign-in, renewal and sign-out against a fake service,
 * with storage in memory and a clock that moves only when a test moves it. A test replaces entries
 * of answers, opens the session and lets settle run what is due; hold keeps an answer back, so
 * that two actions can cross. Another tab is played by changing the storage and dispatching the
 * event that a browser would send. Stores, tokens and the query cache live outside the tests, so
 * the hooks before and after must set them back.
 */
import { MutationObserver, onlineManager, QueryObserver } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SessionNext, UserStatus } from '@/shared/lib/api/openapi/enumerations'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
import {
  clearLogoutPending,
  clearTokens,
  getAccessToken,
  isLogoutPending,
  markLogoutPending,
  setTokens,
} from '@/shared/token-store'
import { toast } from '@/ui/toasts/toast'
import { apiClient } from '../api-client'
import { type FakeAnswer, installFakeService, ok } from '../fake-service'
import { installOnlineRefetch, queryClient } from '../query-client'
import { PROFILE_QUERY_KEY } from '../query-keys'
import { SIGNED_OUT, useSessionStore } from '../session.store'
import { installWaitingWriteNotice } from '../writes/waiting-writes'
import { useAuthFlowStore } from './auth-flow.store'
import { applyAuthenticatedSession, retryBootstrap } from './session-bootstrap'
import { loadSessionSnapshot } from './session-snapshot'
import { logout } from './sign-out'
import { startSession } from './start-session'
import { tryRefreshSession } from './token-refresh'

// Toasts are only recorded, so a test can compare what was told, how often and with which options.
vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn(), warning: vi.fn(), dismiss: vi.fn() } }))

const REAUTH_TEXT = 'برای ادامه، دوباره وارد شوید.'
const DROPPED_TEXT = 'با خروج از حساب، تغییری که منتظر اتصال بود دیگر ارسال نمی‌شود.'
const user = { id: 'u', name: 'Sara', status: UserStatus.Active, isActive: true }
const signedIn = ok({ authenticated: true, next: SessionNext.None, user })
const renewed = ok({ accessToken: 'access-2', refreshToken: 'refresh-2' })

/**
 * Gives null for a missing key, as the browser's storage does. It sends no storage events;
 * fromOtherTab dispatches them.
 */
function createStorage() {
  const items = new Map<string, string>()
  return {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => void items.set(key, value),
    removeItem: (key: string) => void items.delete(key),
  }
}

/** A service whose answers a test may replace at any time. */
const answers: Record<string, () => FakeAnswer | Promise<FakeAnswer>> = {}
let service: ReturnType<typeof installFakeService>
/**
 * Does nothing until open replaces it, so the clean-up can also call it after a test that opens no
 * session.
 */
let stop = () => {}

const SESSION = 'GET /v1/auth/session'
const REFRESH = 'POST /v1/auth/token/refresh'
const LOGOUT = 'POST /v1/auth/logout'
const PROFILE = 'GET /v1/users/me'
const READ = 'GET /visits'
const WRITE = 'PATCH /visits'

beforeEach(() => {
  vi.useFakeTimers()
  // Bare event targets are enough here: the tests dispatch on them and the session listens.
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('navigator', { onLine: true })
  vi.stubGlobal('document', Object.assign(new EventTarget(), { visibilityState: 'visible' }))
  vi.stubGlobal('localStorage', createStorage())
  vi.stubGlobal('sessionStorage', createStorage())
  Object.assign(answers, {
    [SESSION]: () => signedIn,
    [REFRESH]: () => renewed,
    [LOGOUT]: () => ok(),
    [PROFILE]: () => ok(user),
    'GET /v1/me/referral': () => ok(null),
    // Refuses the first access token, so a read with it has to pass through a renewal before it
    // succeeds. The token is looked up when the request is answered.
    [READ]: () => (getAccessToken() === 'access-1' ? { status: 401 } : ok()),
    [WRITE]: () => 'lost',
  })
  // Each handler looks its answer up at the time of the request, so a test may replace one in the
  // middle of its run. The names are fixed at this point: one that is added to answers later would
  // not be served.
  service = installFakeService(
    apiClient.instance,
    Object.fromEntries(Object.keys(answers).map((name) => [name, () => answers[name]?.() ?? 'lost'])),
  )
  useSessionStore.setState({ ...SIGNED_OUT, isLoading: true })
  setTokens('access-1', 'refresh-1')
})

// The session is stopped while its tokens, storage and fake clock are still in place; the stubs
// and the clock go last.
afterEach(() => {
  stop()
  stop = () => {}
  clearTokens()
  clearLogoutPending()
  queryClient.clear()
  onlineManager.setOnline(true)
  vi.clearAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/**
 * Even with 0 it runs the timers that are due and the promise callbacks between them, so a chain
 * of answers can come to its end.
 */
const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
async function open() {
  stop = startSession()
  await settle()
}
const session = () => useSessionStore.getState()
/**
 * A browser sends the storage event only to the other tabs, so the tests must dispatch it by hand.
 * It carries the new value but writes nothing; a test that needs the stored value sets it first.
 */
const fromOtherTab = (newValue: string, key = 'kavendo.auth.session') =>
  window.dispatchEvent(Object.assign(new Event('storage'), { key, newValue }))

/** Keeps the next request of that name waiting; the returned function answers it. */
function hold(name: string) {
  const usual = answers[name] ?? (() => 'lost')
  let answer: (value: FakeAnswer) => void = () => {}
  answers[name] = () => {
    // Puts the usual answer back as soon as the request arrives, so just one request waits and a
    // repeat of it is answered normally.
    answers[name] = usual
    return new Promise((resolve) => (answer = resolve))
  }
  // The request must have arrived before this is called: until then answer is an empty function,
  // the value would be lost and the later request would wait for good. Hence the settle between
  // the action and the answer in the tests.
  return async (value: FakeAnswer) => {
    answer(value)
    await settle()
  }
}
/**
 * Lists the bodies of the sign-outs in the order in which they were sent. The recorded path has no
 * method, so it is compared with the end of the name.
 */
const revokedTokens = () => service.requests.filter(({ path }) => LOGOUT.endsWith(path)).map(({ body }) => body)

test('a page opens the session of its tokens with one question each', async () => {
  await open()
  expect(session()).toMatchObject({ isLoading: false, isAuthenticated: true, isDegraded: false, sessionUser: user })
  expect(loadSessionSnapshot()).toMatchObject({ authenticated: true, next: 'none', user })
  expect(queryClient.getQueryData(PROFILE_QUERY_KEY)).toEqual(user)
  // One question for the session and one for the profile: a token that is accepted must cause
  // neither a renewal nor a second read.
  expect([service.count(SESSION), service.count(PROFILE), service.count(REFRESH)]).toEqual([1, 1, 0])
  expect(toast.error).not.toHaveBeenCalled()
})

test('a visitor who waits for a code keeps the progress of the sign-in, and nothing is asked', async () => {
  clearTokens()
  // The sign-in is begun before the session opens, because it is the opening without tokens that
  // must leave its progress alone.
  useAuthFlowStore.getState().startOtpFlow('login', '09120000000')
  await open()
  expect(session()).toMatchObject({ isLoading: false, isAuthenticated: false, isDegraded: false })
  expect(useAuthFlowStore.getState()).toMatchObject({ step: 'otp', identifier: '09120000000' })
  expect(service.requests).toEqual([])
})

test.each<[string, () => FakeAnswer | Promise<FakeAnswer>, number]>([
  ['answers with a fault', () => ({ status: 500 }), 0],
  ['is out of reach', () => 'lost', 0],
  ['does not answer in time', () => new Promise(() => {}), 10_000],
])('a service that %s signs nobody out; back online, the session opens by itself', async (_, answer, wait) => {
  answers[SESSION] = answer
  await open()
  // The first two rows fail at once; the third needs ten seconds of the clock before the opening
  // gives up on its answer.
  await settle(wait)
  expect(session()).toMatchObject({ isLoading: false, isAuthenticated: true, hasBootstrapConnectionIssue: true })
  expect(getAccessToken()).toBe('access-1')
  answers[SESSION] = () => signedIn
  // The online manager tells its listeners only of a change, and it is online already, so it has
  // to go offline first.
  onlineManager.setOnline(false)
  onlineManager.setOnline(true)
  await settle()
  expect(session()).toMatchObject({ isDegraded: false, hasBootstrapConnectionIssue: false, sessionNext: 'none' })
})

test('a line that goes while the app opens is told, and the session opens by itself once it is back', async () => {
  // The session read has been answered well by now; the line goes only with the second question,
  // that for the profile.
  answers[PROFILE] = () => {
    onlineManager.setOnline(false)
    return 'lost'
  }
  await open()
  await settle(10_000)
  expect(session()).toMatchObject({ isLoading: false, hasBootstrapConnectionIssue: true })
  answers[PROFILE] = () => ok(user)
  onlineManager.setOnline(true)
  await settle()
  expect(session()).toMatchObject({ isLoading: false, hasBootstrapConnectionIssue: false })
})

test('a refused session read is tried once more with new tokens; when these are refused too, the user is signed out', async () => {
  // The first token gets 400 and the renewed one gets 200, so the opening succeeds only if it
  // renews after the refusal and asks again.
  answers[SESSION] = () => ({ status: getAccessToken() === 'access-2' ? 200 : 400, data: signedInBody })
  await open()
  expect(session().isAuthenticated).toBe(true)
  answers[SESSION] = () => ({ status: 400 })
  // Now the renewal is refused as well, which leaves no way to open the session: the tokens go,
  // without a word to the user.
  answers[REFRESH] = () => ({ status: 401 })
  await retryBootstrap()
  expect(session()).toEqual(SIGNED_OUT)
  expect(getAccessToken()).toBeNull()
  expect(toast.error).not.toHaveBeenCalled()
})
/**
 * May stand below the test that uses it, since the tests run only after the whole module has been
 * evaluated. The same goes for MINUTE and tokenFor.
 */
const signedInBody = { data: { authenticated: true, next: SessionNext.None, user } }

test('a service that calls nobody signed in for an expired token signs nobody out', async () => {
  // The service answers 200 here, but says that nobody is signed in. With an expired token that
  // proves nothing, so a renewal has to decide.
  answers[SESSION] = () => (getAccessToken() === 'access-2' ? signedIn : ok({ authenticated: false }))
  // With the renewal lost the question stays open: the user remains signed in, marked as degraded,
  // and keeps the tokens for the next run.
  answers[REFRESH] = () => 'lost'
  await open()
  expect(session()).toMatchObject({ isAuthenticated: true, isDegraded: true })
  expect(getAccessToken()).toBe('access-1')
  answers[REFRESH] = () => renewed
  await retryBootstrap()
  expect(session()).toMatchObject({ isAuthenticated: true, isDegraded: false, sessionUser: user })
  expect(service.count(LOGOUT)).toBe(0)
})

test('a session that the service has ended is revoked, and the user is told to sign in again', async () => {
  // Here the renewal works and the answer stays the same for the new token, so the session has
  // really ended. That is the difference from the test before.
  answers[SESSION] = () => ok({ authenticated: false })
  await open()
  expect(service.count(LOGOUT)).toBe(1)
  expect(session()).toEqual(SIGNED_OUT)
  expect(vi.mocked(toast.error).mock.calls).toEqual([[REAUTH_TEXT]])
})

test('a sign-out that the service does not hear of is owed, and sent first by the next run', async () => {
  await open()
  // A trace of the user outside the query cache. It must be gone even though the service did not
  // hear of the sign-out.
  jsonLocalStorage.set(STORAGE_KEYS.oldestOpenDays, {})
  // A 503 counts as unavailable in sendLogout, so the mark and the tokens stay for a later try.
  answers[LOGOUT] = () => ({ status: 503 })
  await logout()
  expect(jsonLocalStorage.get(STORAGE_KEYS.oldestOpenDays)).toBeNull()
  expect(session()).toMatchObject({ isAuthenticated: false, isDegraded: true })
  expect([isLogoutPending(), getAccessToken()]).toEqual([true, 'access-1'])
  // A 404 counts as cleared: the service knows no such session, so nothing is owed any more.
  answers[LOGOUT] = () => ({ status: 404 })
  await retryBootstrap()
  // The one read is that of the opening. The second run sends the owed sign-out and must not ask
  // for the session that it ends.
  expect(service.count(SESSION)).toBe(1)
  expect(session()).toEqual(SIGNED_OUT)
  expect([isLogoutPending(), getAccessToken()]).toEqual([false, null])
})

test('a sign-out beside a running session read wins', async () => {
  const answer = hold(SESSION)
  await open()
  await logout()
  expect(session()).toEqual(SIGNED_OUT)
  // The answer comes after the sign-out and must change neither the store nor the snapshot, or a
  // reload would bring the user back.
  await answer(signedIn)
  expect(session()).toEqual(SIGNED_OUT)
  expect(loadSessionSnapshot()).toBeNull()
})

test.each<FakeAnswer>([ok(), 'lost'])(
  'signing out drops a write that waits for the connection (%o)',
  async (answer) => {
    await open()
    const write = vi.fn(async () => 'written')
    // Offline, the library pauses the write before its function is called, so nothing has left
    // when the user signs out.
    onlineManager.setOnline(false)
    void new MutationObserver(queryClient, { mutationFn: write }).mutate()
    answers[LOGOUT] = () => answer
    await logout()
    onlineManager.setOnline(true)
    await queryClient.resumePausedMutations()
    // A minute covers a resumed write as well as one that would be tried again later.
    await settle(60_000)
    expect(write).not.toHaveBeenCalled()
    // Told once in both rows. When the sign-out is lost, forgetUserData drops the writes a second
    // time, but finds the cache empty by then.
    expect(vi.mocked(toast.warning).mock.calls).toEqual([[DROPPED_TEXT, expect.anything()]])
  },
)

test('a write that had waited for the connection is told of until she has seen it when the service has ended the session meanwhile', async () => {
  await open()
  // Has to be installed before the write begins to wait, so that the notice sees it wait.
  // forgetUserData asks isPromised about such writes.
  const stopNotice = installWaitingWriteNotice(queryClient)
  onlineManager.setOnline(false)
  new MutationObserver(queryClient, { mutationFn: () => apiClient.instance.patch('/visits') }).mutate().catch(() => {})
  await settle()
  // The resumed write is refused and so is the renewal, which means that the service has ended the
  // session.
  Object.assign(answers, { [WRITE]: () => ({ status: 401 }), [REFRESH]: () => ({ status: 401 }) })
  onlineManager.setOnline(true)
  await queryClient.resumePausedMutations()
  await settle()
  stopNotice()
  expect(session()).toEqual(SIGNED_OUT)
  // The duration of 0 comes from forgetUserData; the notice at her own sign-out is given no
  // duration.
  expect(vi.mocked(toast.warning).mock.calls).toEqual([[DROPPED_TEXT, expect.objectContaining({ duration: 0 })]])
})

/**
 * A write that reads first: while the read is held, the mutation is under way although nothing has
 * been written yet.
 */
const readThenWrite = async () => {
  await apiClient.instance.get('/visits')
  return apiClient.instance.patch('/visits')
}

/**
 * The tokens and the stored value change before the event is dispatched, which is the order in
 * which another tab's work reaches this one.
 */
const signOutElsewhere = () => {
  clearTokens()
  localStorage.setItem('kavendo.auth.session-number', '99')
  fromOtherTab('99', 'kavendo.auth.session-number')
}

test.each<[string, () => unknown]>([
  ['here', logout],
  ['in another tab', signOutElsewhere],
])('a write that still reads when its user signs out %s ends there, and only she is told', async (_, signOut) => {
  await open()
  const answer = hold(READ)
  new MutationObserver(queryClient, { mutationFn: readThenWrite }).mutate().catch(() => {})
  await settle()
  await signOut()
  expect(vi.mocked(toast.warning).mock.calls).toEqual([[DROPPED_TEXT, expect.anything()]])
  // Forgets earlier calls, so that the dismissal checked below is that of the sign-in.
  vi.mocked(toast.dismiss).mockClear()
  await applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })
  expect(toast.dismiss).toHaveBeenCalledWith('write-dropped')
  // Replacing the mutation's function doesn't stop a call that already runs. It goes on once the
  // read is answered, and its write must then be held back, although somebody else is signed in.
  await answer(ok())
  await settle(60_000)
  expect(service.count(WRITE)).toBe(0)
  expect(toast.warning).toHaveBeenCalledOnce()
})

test('who signs out in another tab is told there of what this one, which nobody sees, had yet to send', async () => {
  Object.assign(document, { visibilityState: 'hidden' })
  await open()
  hold(READ)
  new MutationObserver(queryClient, { mutationFn: readThenWrite }).mutate().catch(() => {})
  await settle()
  // Watches the storage before the sign-out, to catch the word that this tab writes for the
  // others. The helper writes there too, so the word is found by its key.
  const told = vi.spyOn(localStorage, 'setItem')
  signOutElsewhere()
  expect(toast.warning).not.toHaveBeenCalled()
  const [, word = ''] = told.mock.calls.find(([key]) => key === 'kavendo.auth.session') ?? []

  Object.assign(document, { visibilityState: 'visible' })
  // The same tab now plays the visible one and hears the word that it wrote itself while hidden.
  fromOtherTab(word)
  expect(vi.mocked(toast.warning).mock.calls).toEqual([[DROPPED_TEXT, expect.anything()]])
  // With tokens in the store somebody is signed in again, and tellForOtherTab keeps silent: the
  // notice is not meant for the next user.
  setTokens('of-the-next', 'refresh-3')
  fromOtherTab(word)
  expect(toast.warning).toHaveBeenCalledOnce()
})

test('nothing goes out with the token of somebody who has signed in through another tab', async () => {
  await open()
  const answer = hold(WRITE)
  // Its read is refused, renews the token and succeeds, so it is the write that waits when the
  // other user signs in.
  const begun = readThenWrite().catch(({ name }) => name)
  await settle()
  // The other tab's word has not come yet.
  localStorage.setItem('kavendo.auth.session-number', '99')
  setTokens('of-the-next', 'refresh-3')
  // This one starts after the change, while the tab does not know of it yet. Its very first
  // request must fail.
  const next = readThenWrite().catch(({ name }) => name)
  // A refused write would normally be sent again with the current token, which by now belongs to
  // somebody else.
  await answer({ status: 401 })
  expect(await Promise.all([begun, next])).toEqual(['SessionOverError', 'SessionOverError'])
  expect(service.requests.filter(({ token }) => token === 'of-the-next')).toEqual([])

  // Only now does the tab hear of the change and join the new session; from here on its requests
  // may use the new token.
  fromOtherTab('99', 'kavendo.auth.session-number')
  await settle()
  await apiClient.instance.get('/visits')
  expect(session().isAuthenticated).toBe(true)
})

test('a sign-out that another tab could not tell the service of ends the session here too', async () => {
  await open()
  // The tokens stay in place, as they do after enterLogoutPendingMode: the mark alone has to end
  // the session.
  markLogoutPending()
  localStorage.setItem('kavendo.auth.session-number', '99')
  fromOtherTab('99', 'kavendo.auth.session-number')
  expect(session()).toEqual(SIGNED_OUT)
  await applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })
  expect(session().isAuthenticated).toBe(true)
  // The owed sign-out goes out with the old refresh token. The new one must not be sent, or the
  // sign-in would end its own session.
  expect(revokedTokens()).toEqual([{ refreshToken: 'refresh-1' }])
})

test('a page that was left hears of a sign-out when Back shows it again', async () => {
  await open()
  clearTokens()
  localStorage.setItem('kavendo.auth.session-number', '99')
  // A page that the browser has put aside gets no storage events, so none is dispatched here; the
  // page has to look for itself when it is shown again.
  window.dispatchEvent(new Event('pageshow'))
  expect(session()).toEqual(SIGNED_OUT)
})

test('a write that sleeps between two tries is never sent in the name of the next user', async () => {
  await open()
  void new MutationObserver(queryClient, { mutationFn: () => apiClient.instance.patch('/visits') }).mutate()
  // The first try has been lost by now and the write sleeps before the next one. Clearing the
  // cache alone would not stop it.
  await settle()
  await logout()
  await applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })
  await settle(60_000)
  // The one request is the try from before the sign-out.
  expect(service.count(WRITE)).toBe(1)
})

test('a write that is answered after the sign-out leaves nothing to the next user', async () => {
  await open()
  const answer = hold(WRITE)
  // Would leave a record of the last user in the cache. The options that dropWaitingWrites sets
  // have no onSuccess, so the late answer calls none.
  const onSuccess = () => void queryClient.setQueryData(['visit'], 'of the last user')
  const mutationFn = () => apiClient.instance.patch('/visits')
  new MutationObserver(queryClient, { mutationFn, onSuccess }).mutate().catch(() => {})
  await settle()
  await logout()
  await answer(ok())
  expect(queryClient.getQueryData(['visit'])).toBeUndefined()
  // It had left, so nobody may be told that it was not sent.
  expect(toast.warning).not.toHaveBeenCalled()
})

test('a sign-in whose answer comes after the sign-out signs nobody in', async () => {
  clearTokens()
  await open()
  // Held after the opening, so it is the session read of the sign-in that waits and not one of the
  // start.
  const answer = hold(SESSION)
  void applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })
  await settle()
  await logout()
  await answer(signedIn)
  expect(session()).toEqual(SIGNED_OUT)
})

test('a session answer never cancels the sign-out that another tab has begun meanwhile', async () => {
  const answer = hold(SESSION)
  await open()
  // Only the mark is set and no event sent, so the tab can notice the sign-out no earlier than
  // when its answer arrives. It then carries the sign-out through itself.
  markLogoutPending()
  await answer(signedIn)
  expect(session()).toEqual(SIGNED_OUT)
  expect(revokedTokens()).toEqual([{ refreshToken: 'refresh-1' }])
})

test.each<FakeAnswer>([ok(), 'lost'])('a slow sign-out leaves a newer sign-in alone (%o)', async (outcome) => {
  await open()
  const answer = hold(LOGOUT)
  void logout()
  await settle()
  // Another tab has finished the sign-out, and somebody has signed in there.
  clearLogoutPending()
  // The mark is gone and the tokens are new. Without its look at the mark, revokeServerSession
  // would take them for a renewal and end the newer session too.
  setTokens('access-3', 'refresh-3')
  await answer(outcome)
  // One sign-out was sent, for the old session. Whether it was heard or lost, the newer tokens
  // stay and nothing is owed.
  expect([getAccessToken(), isLogoutPending(), service.count(LOGOUT)]).toEqual(['access-3', false, 1])
})

test.each<[FakeAnswer, boolean]>([
  [ok(), false],
  ['lost', true],
])('a sign-out that hangs lets the next one sign in; unless told yet (%o), it stays owed', async (outcome, isOwed) => {
  await open()
  const answer = hold(LOGOUT)
  void logout()
  // Just as long as REVOKE_PATIENCE_MS: the race ends as late, and the user is signed out here
  // while the request still hangs.
  await settle(2000)
  expect(session()).toEqual(SIGNED_OUT)
  // If heard, settleLateRevoke clears the tokens and the mark. If lost, both stay for the next
  // try.
  await answer(outcome)
  expect([isLogoutPending(), getAccessToken() !== null]).toEqual([isOwed, isOwed])

  // The sign-out that is sent again gets no answer either. The clock stands still during the
  // sign-in, so waiting for that answer or for a timer would hang the test.
  hold(LOGOUT)
  await applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })
  expect(session()).toMatchObject({ isAuthenticated: true, isDegraded: false })
  // The owed row has sent two sign-outs, one before and one at the sign-in; the settled row needs
  // no second.
  expect([isLogoutPending(), getAccessToken(), service.count(LOGOUT)]).toEqual([false, 'a', isOwed ? 2 : 1])
})

test('a sign-out that crosses a refresh of this tab leaves no session at the service', async () => {
  await open()
  const answer = hold(REFRESH)
  // Force asks for a renewal although the token has not been refused.
  void tryRefreshSession(apiClient.instance, { force: true })
  await settle()
  await logout()
  // The renewal brings new tokens after the old ones were revoked. They must be revoked in turn
  // and not stored, or a session would live on at the service.
  await answer(renewed)
  expect(revokedTokens()).toEqual([{ refreshToken: 'refresh-1' }, { refreshToken: 'refresh-2' }])
  expect(getAccessToken()).toBeNull()
})

test('a sign-out that crosses a refresh of another tab leaves no session at the service', async () => {
  await open()
  const answer = hold(LOGOUT)
  void logout()
  await settle()
  // The other tab has renewed the tokens while the mark still stands. That is how
  // revokeServerSession tells a renewal from a new sign-in.
  setTokens('access-2', 'refresh-2')
  // A 401 counts as cleared, but for the old token only, so a second sign-out follows for the new
  // one.
  await answer({ status: 401 })
  expect(revokedTokens()).toEqual([{ refreshToken: 'refresh-1' }, { refreshToken: 'refresh-2' }])
  expect(getAccessToken()).toBeNull()
})

test.each<[FakeAnswer, boolean]>([
  ['lost', false],
  ['lost', true],
  [{ status: 403 }, true],
])('a refresh that fails after its session has ended is no news (%o, signed in anew: %s)', async (failure, anew) => {
  await open()
  const answer = hold(REFRESH)
  // The read is refused with the first token and so starts the renewal that is held.
  apiClient.request({ method: 'GET', path: '/visits' }).catch(() => {})
  await settle()
  await logout()
  if (anew) await applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })
  // A lost renewal would normally degrade the session and a refused one would end it. This one
  // belongs to a session that is over, so neither may touch the store.
  await answer(failure)
  expect(session()).toMatchObject({ isAuthenticated: anew, isDegraded: false })
})

test('a tab that finds another user signed in keeps nothing of the last one', async () => {
  await open()
  queryClient.setQueryData(['business-permissions', 'salon'], ['reports.view'])
  answers[SESSION] = () => ok({ authenticated: true, next: SessionNext.None, user: { ...user, id: 'other' } })
  // Another tab has put its tokens in place before its word arrives, and the next session read
  // names another user.
  setTokens('access-3', 'refresh-3')
  fromOtherTab('login:1')
  await settle()
  expect(session().sessionUser?.id).toBe('other')
  // These permissions have no user in their key, so the next user would see them if the cache were
  // not cleared.
  expect(queryClient.getQueryData(['business-permissions', 'salon'])).toBeUndefined()
})

test('when the session is back, what the page could not read without it is read again', async () => {
  await open()
  answers[REFRESH] = () => ({ status: 500 })
  const queryFn = () => apiClient.request({ method: 'GET', path: '/visits' })
  // Without retries the query fails at once and stays failed, so its later success can come only
  // from the session's return.
  const page = new QueryObserver(queryClient, { queryKey: ['visits'], queryFn, retry: false })
  // A subscribed observer makes the query count as in use by a page.
  const leave = page.subscribe(() => {})
  await settle()
  expect([session().isDegraded, page.getCurrentResult().status]).toEqual([true, 'error'])
  answers[REFRESH] = () => renewed
  await retryBootstrap()
  await settle()
  expect([session().isDegraded, page.getCurrentResult().status]).toEqual([false, 'success'])
  leave()
})

test('an hour without a line leaves the page alone; the tokens are renewed once it is back', async () => {
  setTokens(tokenFor(10 * MINUTE), 'refresh-1')
  await open()
  answers[REFRESH] = () => 'lost'
  // The token has expired long before the hour is over. Its failed renewals must not degrade the
  // session while the page asks for nothing.
  await settle(60 * MINUTE)
  document.dispatchEvent(new Event('visibilitychange'))
  await settle()
  expect(session()).toMatchObject({ isDegraded: false, hasBootstrapConnectionIssue: false })
  answers[REFRESH] = () => renewed
  // Twenty seconds have to be enough for the next try, however many have failed in the hour
  // before.
  await settle(20_000)
  expect(getAccessToken()).toBe('access-2')
})

test('what a refused request has closed while no token could be had opens with the next answer, whatever was asked', async () => {
  setTokens(tokenFor(10 * MINUTE), 'refresh-1')
  await open()
  Object.assign(answers, { [READ]: () => ({ status: 401 }), [REFRESH]: () => 'lost', [SESSION]: () => 'lost' })
  // Moves the date without running the timers, as when a device sleeps for three hours; the token
  // is then past its end.
  vi.setSystemTime(Date.now() + 180 * MINUTE)
  // The read is refused and the renewal lost, and that is what degrades the session.
  await expect(apiClient.instance.get('/visits')).rejects.toThrow()
  answers[REFRESH] = () => ok({ accessToken: tokenFor(60 * MINUTE), refreshToken: 'refresh-2' })
  document.dispatchEvent(new Event('visibilitychange'))
  // The tokens are renewed now, but the session read is still lost, so the session stays degraded.
  await settle(20_000)
  Object.assign(answers, { [READ]: () => ok(), [SESSION]: () => signedIn })
  await settle(MINUTE)
  // A whole minute with a healthy service has not opened it. It takes the answer to a request, and
  // the one below has nothing to do with the session.
  expect(session().isDegraded).toBe(true)
  await apiClient.instance.get('/visits')
  await settle()
  expect(session()).toMatchObject({ isDegraded: false, hasBootstrapConnectionIssue: false })
})

test('a write that was refused while the renewal of its token got lost is sent again', async () => {
  await open()
  answers[WRITE] = () => (getAccessToken() === 'access-1' ? { status: 401 } : ok())
  // The refusal of the write is not final while the renewal is merely lost, so the write may be
  // tried again.
  answers[REFRESH] = () => 'lost'
  const write = new MutationObserver(queryClient, { mutationFn: () => apiClient.instance.patch('/visits') }).mutate()
  await settle()
  answers[REFRESH] = () => renewed
  // One second brings the next try, which now finds a renewal that works.
  await settle(1000)
  await expect(write).resolves.toMatchObject({ status: 200 })
})

test('a device that wrongly calls itself offline counts as online once the service answers', async () => {
  vi.stubGlobal('navigator', { onLine: false })
  answers[SESSION] = () => 'lost'
  const stopFollowing = installOnlineRefetch(queryClient)
  await settle()
  expect(onlineManager.isOnline()).toBe(false)
  // A 401 is still an answer, so the service can be reached whatever the device says.
  answers[SESSION] = () => ({ status: 401 })
  await settle(2000)
  expect(onlineManager.isOnline()).toBe(true)
  // The word of the device is believed at first, then corrected by the next question within two
  // seconds.
  window.dispatchEvent(new Event('offline'))
  expect(onlineManager.isOnline()).toBe(false)
  await settle(2000)
  expect(onlineManager.isOnline()).toBe(true)
  stopFollowing()
})

test('a phone that is back counts as online once the service answers, even by a refusal, which renews no token', async () => {
  const phone = { onLine: true }
  vi.stubGlobal('navigator', phone)
  const stopFollowing = installOnlineRefetch(queryClient)
  const turn = async (isOn: boolean) => {
    phone.onLine = isOn
    window.dispatchEvent(new Event(isOn ? 'online' : 'offline'))
    await settle()
  }
  // A 502 does not show that the service is back: after two questions the device still counts as
  // offline.
  answers[SESSION] = () => ({ status: 502 })
  await turn(false)
  await turn(true)
  await settle(2000)
  expect([onlineManager.isOnline(), service.count(SESSION)]).toEqual([false, 2])

  const answer = hold(SESSION)
  // The question of this return is still under way when the line goes again. Its late answer must
  // not turn the newer offline state back.
  await turn(true)
  await turn(false)
  await answer(ok())
  expect(onlineManager.isOnline()).toBe(false)
  answers[SESSION] = () => ({ status: 401 })
  await turn(true)
  // The question needs only an answer. Its 401 must not set off the renewal that a refused request
  // would.
  expect([onlineManager.isOnline(), service.count(REFRESH)]).toEqual([true, 0])
  stopFollowing()
})

test('a service that is away for long is asked ever less often, is noticed once it is back, and soon after the next lost line', async () => {
  const stopFollowing = installOnlineRefetch(queryClient)
  answers[SESSION] = () => 'lost'
  window.dispatchEvent(new Event('offline'))
  await settle(600_000)
  // Ten minutes with fewer than 60 questions make more than ten seconds between them on average,
  // so the pauses must have grown from the two seconds seen above.
  expect(service.count(SESSION)).toBeLessThan(60)
  answers[SESSION] = () => ok()
  await settle(15_000)
  expect(onlineManager.isOnline()).toBe(true)
  window.dispatchEvent(new Event('offline'))
  // After a success the pauses start short again: the next lost line is put right within two
  // seconds and not at the long pace.
  await settle(2000)
  expect(onlineManager.isOnline()).toBe(true)
  stopFollowing()
})

test('however often a run is asked for during one, one more follows', async () => {
  await open()
  await Promise.all([retryBootstrap(), retryBootstrap(), retryBootstrap(), retryBootstrap()])
  // One read for the opening, one for the first call and one for the other three together.
  expect(service.count(SESSION)).toBe(3)
})

test('a tab follows the sign-out and the sign-in of another one in silence', async () => {
  await open()
  // The tokens are gone before the word arrives, because localSignOut clears them first and
  // broadcasts last.
  clearTokens()
  fromOtherTab('logout:1')
  expect(session()).toEqual(SIGNED_OUT)
  fromOtherTab('hello:1')
  // A tab that slept hears of the old sign-out only after a newer sign-in; it must not undo that.
  setTokens('access-3', 'refresh-3')
  fromOtherTab('logout:1')
  fromOtherTab('login:2')
  await settle()
  expect(session().isAuthenticated).toBe(true)
  expect(getAccessToken()).toBe('access-3')
  expect(toast.error).not.toHaveBeenCalled()
})

test('new tokens sign the user in; a session that cannot be opened with them is the caller’s to tell', async () => {
  clearTokens()
  await open()
  answers[SESSION] = () => ({ status: 503 })
  // The failure reaches the caller as a rejection, so whoever signs the user in has to catch it
  // and tell.
  await expect(applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })).rejects.toThrow()
  answers[SESSION] = () => signedIn
  await applyAuthenticatedSession({ accessToken: 'a', refreshToken: 'r' })
  expect(session()).toMatchObject({ isAuthenticated: true, sessionNext: 'none' })
})

const MINUTE = 60_000
/**
 * Builds a token of three parts with only the middle one filled. Its exp is in seconds, so 10 *
 * MINUTE gives a value 600 above the current time; a negative life gives a token that has already
 * expired.
 */
const tokenFor = (life: number, name = '') =>
  `.${Buffer.from(JSON.stringify({ exp: (Date.now() + life) / 1000, name })).toString('base64url')}.`

test('the access token is renewed a minute before it expires, and a failure is tried again in silence; one that seems to have ended is left to the requests', async () => {
  setTokens(tokenFor(10 * MINUTE), 'refresh-1')
  await open()
  answers[REFRESH] = () => ({ status: 503 })
  // A token of ten minutes is due at nine. This stops one second short of that, and the next step
  // goes one second beyond.
  await settle(9 * MINUTE - 1000)
  expect(service.count(REFRESH)).toBe(0)
  await settle(2000)
  expect(service.count(REFRESH)).toBe(1)
  expect(session().isDegraded).toBe(false)
  // On a phone that is an hour ahead.
  answers[REFRESH] = () => ok({ accessToken: tokenFor(-45 * MINUTE), refreshToken: 'refresh-2' })
  await settle(60 * MINUTE)
  // The second renewal brings a token that has expired by this clock. Renewing again at once would
  // go round without end, so the count must stay at 2 for the rest of the hour.
  expect(service.count(REFRESH)).toBe(2)
})

test('a token that lives for months sets no timer above what a browser can hold', async () => {
  // Watches the timers before the session opens, as the one for the renewal is set while it opens.
  const timers = vi.spyOn(globalThis, 'setTimeout')
  // Sixty days are 5,184,000,000 ms, while a timer holds at most 2,147,483,647. A browser would
  // let a longer delay overflow and fire far too early, so the delay has to be cut to that limit.
  setTokens(tokenFor(60 * 24 * 60 * MINUTE), 'refresh-1')
  await open()
  const delays = timers.mock.calls.map(([, delay = 0]) => delay)
  expect(Math.max(...delays)).toBe(2 ** 31 - 1)
})
