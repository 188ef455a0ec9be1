/*
 * Sends requests through the real API client to a fake service and checks how each failure is
 * judged: as a lost connection, a clear refusal or an outcome that nobody knows. The judgement can
 * depend on earlier tries at the same address, so the order of the prepared answers matters. The
 * last cases follow writes that wait offline, from the notice on the open page to the warning at
 * the next start, with storage and locks played by plain objects.
 */
import { MutationObserver, onlineManager } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { isOutcomeUnknown, isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import { beginNextSession, clearTokens, getRefreshToken, setTokens } from '@/shared/token-store'
import { hideStandingNotice, showStandingNotice } from '@/ui/toasts/StandingNotice'
import { toast } from '@/ui/toasts/toast'
import { apiClient } from '../api-client'
import { tellUntoldFailure } from '../error-toasts'
import { type FakeAnswer, installFakeService, ok } from '../fake-service'
import { createQueryClient } from '../query-client'
import { mayHaveBeenCarriedOut } from './unanswered-writes'
import { installWaitingWriteNotice } from './waiting-writes'

vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn(), warning: vi.fn(), dismiss: vi.fn() } }))
vi.mock('@/ui/toasts/StandingNotice', () => ({ showStandingNotice: vi.fn(), hideStandingNotice: vi.fn() }))

// Tokens and the online state outlive a case just as the mocks do, so all of them are put back
// here.
afterEach(() => {
  vi.clearAllMocks()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
  clearTokens()
  onlineManager.setOnline(true)
})

const http = apiClient.instance
const PAGE = '<!doctype html><h1>Guest network</h1>'
/**
 * Turns a failure into a value that can be examined. A request that succeeds gives 'none', so a
 * check for an error does not pass by mistake.
 */
const failureOf = (request: Promise<unknown>) => request.then(() => 'none').catch((error: unknown) => error)
/**
 * Each request takes the next answer off the list. One request too many gets a 418 instead of
 * repeating the last answer.
 */
const inTurn = (answers: FakeAnswer[]) => () => answers.shift() ?? { status: 418 }

let paths = 0
/** The client remembers unanswered writes by their address, so every case has its own. */
function serve(method: string, answers: FakeAnswer[], reads: FakeAnswer[] = []) {
  const path = `/v1/things/${++paths}`
  // For GET both keys are the same and the later one wins, so `answers` is served and `reads` is
  // ignored.
  const service = installFakeService(http, { [`GET ${path}`]: inTurn(reads), [`${method} ${path}`]: inTurn(answers) })
  return { path, countSent: () => service.count(`${method} ${path}`) }
}

// The body decides here, not the status: even a 200 with a web page in it counts as no answer from
// the service.
test.each([200, 403, 404])('a foreign page with status %i is a lost connection', async (status) => {
  const { path } = serve('POST', [{ status, data: PAGE }])
  expect(await failureOf(http.post(path))).toSatisfy(isRetryableNetworkError)
})

test.each([
  ['text', `\n${PAGE}`],
  ['text', '<HTML><script>location = "/login"</script></HTML>'],
  ['blob', new Blob([PAGE], { type: 'text/html; charset=utf-8' })],
] as const)('a foreign page in place of a %s is a lost connection', async (format, data) => {
  const { path } = serve('GET', [{ status: 200, data }])
  expect(await failureOf(apiClient.request({ path, method: 'GET', format }))).toSatisfy(isRetryableNetworkError)
})

test('empty bodies, tables and files are answers', async () => {
  const file = new Blob(['name,phone'], { type: 'text/csv' })
  const { path } = serve('GET', [
    { status: 204, data: '' },
    { status: 200, data: 'name,phone' },
    { status: 200, data: file },
  ])
  await expect(apiClient.request({ path, method: 'GET', format: 'json' })).resolves.toBe('')
  await expect(apiClient.request({ path, method: 'GET', format: 'text' })).resolves.toBe('name,phone')
  await expect(apiClient.request({ path, method: 'GET', format: 'blob' })).resolves.toBe(file)
})

test.each([200, 403])('a foreign page with status %i in place of new tokens signs nobody out', async (status) => {
  setTokens('old', 'kept')
  installFakeService(http, {
    'GET /v1/me': () => ({ status: 401 }),
    'POST /v1/auth/token/refresh': () => ({ status, data: PAGE }),
  })
  // The 401 leads to a refresh, which is answered with a page. The request fails, yet the refresh
  // token has to survive.
  await expect(http.get('/v1/me')).rejects.toThrow()
  expect(getRefreshToken()).toBe('kept')
})

test.each<[FakeAnswer, boolean]>([
  ['lost', true],
  [{ status: 408 }, true],
  [{ status: 500 }, true],
  [{ status: 504 }, true],
  [{ status: 409 }, false],
  [{ status: 429 }, false],
])('whether the outcome is unknown after %j', async (answer, isUnknown) => {
  expect(isOutcomeUnknown(await failureOf(http.post(serve('POST', [answer]).path)))).toBe(isUnknown)
})

test('a refusal may come of an earlier try whose answer was lost', async () => {
  // Traced by press: 409 is a plain refusal, the lost answer leaves a doubt, and the 409 after it
  // keeps that doubt, since the lost try may have caused it. The success settles the matter, so
  // the last 409 is plain again.
  const { path } = serve('PATCH', [{ status: 409 }, 'lost', { status: 409 }, ok(), { status: 409 }])
  const doubts = []
  for (let press = 0; press < 5; press++) doubts.push(mayHaveBeenCarriedOut(await failureOf(http.patch(path))))
  expect(doubts).toEqual([false, true, true, false, false])
})

test('a removal that meets 404 has succeeded only when it is a repeat', async () => {
  // The first removal may have worked without its answer arriving, so the 404 on the repeat counts
  // as success. On a fresh address the same 404 rejects.
  const repeated = serve('DELETE', ['lost', { status: 404 }]).path
  await failureOf(http.delete(repeated))
  expect((await http.delete(repeated)).data).toEqual({ success: true })
  expect(toast.error).not.toHaveBeenCalled()
  await expect(http.delete(serve('DELETE', [{ status: 404 }]).path)).rejects.toThrow()
})

test('a failure without a screen is told, but none twice', async () => {
  const { path } = serve('POST', [{ status: 409 }, { status: 409 }])
  tellUntoldFailure(await failureOf(http.post(path)))
  expect(toast.error).toHaveBeenCalledTimes(1)
  // With the client's own toast switched off, the failure still comes to exactly one: the count
  // goes from 1 to 2.
  tellUntoldFailure(await failureOf(http.post(path, {}, { skipErrorToast: true })))
  expect(toast.error).toHaveBeenCalledTimes(2)
})

test('a waiting write is told of once, and only offline', async () => {
  const cache = createQueryClient()
  const stop = installWaitingWriteNotice(cache)
  // The function never settles and both writes share a scope, so the second stays paused behind
  // the first even while online.
  const endless = { scope: { id: 'one by one' }, mutationFn: () => new Promise(() => {}) }
  void new MutationObserver(cache, endless).mutate()
  const queued = new MutationObserver(cache, endless)
  void queued.mutate()
  await vi.waitFor(() => expect(queued.getCurrentResult().isPaused).toBe(true))
  expect(showStandingNotice).not.toHaveBeenCalled()

  onlineManager.setOnline(false)
  // The reset makes the cache report an event while the write still waits. The notice is not shown
  // again, because this write has already been told of.
  queued.reset()
  expect(showStandingNotice).toHaveBeenCalledTimes(1)
  onlineManager.setOnline(true)
  expect(hideStandingNotice).toHaveBeenCalledTimes(1)
  stop()
})

/** A page on which a change waits for the connection. */
async function openWithWaitingWrite() {
  const cache = createQueryClient()
  // Mounting lets the client resume paused writes when the connection returns; the case in which
  // the write goes out after all needs that.
  cache.mount()
  installWaitingWriteNotice(cache)
  onlineManager.setOnline(false)
  const write = new MutationObserver(cache, { mutationFn: async () => {} })
  void write.mutate()
  await vi.waitFor(() => expect(write.getCurrentResult().isPaused).toBe(true))
  return { cache, write }
}

// Each row holds the title, the number of warnings expected at the next start, and what happens
// between the promise and the closing of the app.
test.each<[string, number, () => unknown]>([
  ['is told of at the next start, once', 1, () => {}],
  [
    'is told of also if another page has taken back its own',
    1,
    async () => (await openWithWaitingWrite()).cache.clear(),
  ],
  ['and then went out is no news', 0, () => onlineManager.setOnline(true)],
  ['says nothing to the next user', 0, () => beginNextSession()],
])('what waited when the app was closed %s', async (_, told, happen) => {
  const stored: Record<string, string> = {}
  const methods = { getItem: (key: string) => stored[key] ?? null, removeItem: (key: string) => delete stored[key] }
  const setItem = (key: string, value: string) => Object.assign(stored, { [key]: value })
  // The methods sit on the prototype, so `Object.keys` lists only the stored notes, as it does
  // with the real storage.
  vi.stubGlobal('localStorage', Object.setPrototypeOf(stored, { ...methods, setItem }))
  const held = new Set<string>()
  // Called with two arguments, it marks the lock as held and never runs the callback, as if the
  // page stayed open. With options in between, it runs the task at once and passes null if the
  // name is held.
  const request = async (name: string, _: unknown, task?: (lock: unknown) => void) => {
    if (task) task(held.has(name) ? null : {})
    else held.add(name)
  }
  vi.stubGlobal('navigator', { locks: { request } })
  setTokens('access', 'refresh')
  const open = () => installWaitingWriteNotice(createQueryClient())

  const { write } = await openWithWaitingWrite()
  // A second page opens while the first still holds its lock, so the note it finds is no broken
  // promise.
  open()
  expect(toast.warning).not.toHaveBeenCalled()
  await happen()
  // Only where the connection is back does the write succeed; in the other rows both sides are
  // false.
  await vi.waitFor(() => expect(write.getCurrentResult().isSuccess).toBe(onlineManager.isOnline()))
  // Closing the app frees its locks but leaves its notes in the storage.
  held.clear()
  open()
  // The start before this one has removed the note, so a further start finds nothing to tell.
  open()
  await vi.waitFor(() => expect(toast.warning).toHaveBeenCalledTimes(told))
})
