import { MutationObserver, onlineManager } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { isOutcomeUnknown, isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { beginNextSession, clearTokens, getRefreshToken, setTokens } from '@/shared/token-store'
import { hideStandingNotice, showStandingNotice } from '@/ui/toasts/StandingNotice'
import { toast } from '@/ui/toasts/toast'
import { apiClient } from '../api-client'
import { tellUntoldFailure } from '../error-toasts'
import { type FakeAnswer, installFakeService, ok } from '../fake-service'
import { createQueryClient } from '../query-client'
import { holds } from './fault-check'
import { sendOnce } from './send-once'
import { keepTryWhile } from './tries'
import { mayHaveBeenCarriedOut } from './unanswered-writes'
import { installWaitingWriteNotice } from './waiting-writes'

vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn(), warning: vi.fn(), dismiss: vi.fn() } }))
vi.mock('@/ui/toasts/StandingNotice', () => ({ showStandingNotice: vi.fn(), hideStandingNotice: vi.fn() }))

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
const failureOf = (request: Promise<unknown>) => request.then(() => 'none').catch((error: unknown) => error)
const inTurn = (answers: FakeAnswer[]) => () => answers.shift() ?? { status: 418 }

let paths = 0
/** The client remembers unanswered writes by their address, so every case has its own. */
function serve(method: string, answers: FakeAnswer[], reads: FakeAnswer[] = []) {
  const path = `/v1/things/${++paths}`
  const service = installFakeService(http, { [`GET ${path}`]: inTurn(reads), [`${method} ${path}`]: inTurn(answers) })
  return { path, countSent: () => service.count(`${method} ${path}`) }
}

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
  const { path } = serve('PATCH', [{ status: 409 }, 'lost', { status: 409 }, ok(), { status: 409 }])
  const doubts = []
  for (let press = 0; press < 5; press++) doubts.push(mayHaveBeenCarriedOut(await failureOf(http.patch(path))))
  expect(doubts).toEqual([false, true, true, false, false])
})

test('a removal that meets 404 has succeeded only when it is a repeat', async () => {
  const repeated = serve('DELETE', ['lost', { status: 404 }]).path
  await failureOf(http.delete(repeated))
  expect((await http.delete(repeated)).data).toEqual({ success: true })
  expect(toast.error).not.toHaveBeenCalled()
  await expect(http.delete(serve('DELETE', [{ status: 404 }]).path)).rejects.toThrow()
})

type Options = Partial<Pick<Parameters<typeof sendOnce<{ id: string }, { id: string }>>[0], 'adopt' | 'says'>>
const create = (path: string, options: Options = {}, send = sendOnce) =>
  send({
    ...options,
    subject: [path],
    send: async (options) => (await http.post(path, {}, options)).data.data,
    lookUp: async (options) => (await http.get(path, options)).data.data,
  }).then(
    ({ id }) => id,
    () => 'failed',
  )
const holding = (...ids: string[]) => ok(ids.map((id) => ({ id })))
const FAULT = { status: 500 }
const SENT = ok({ id: 'sent' })

// The first read of each case is the one ahead of the write.
test.each<[string, FakeAnswer[], FakeAnswer[], string[], number, number]>([
  ['found at once', [FAULT], [holding('old'), holding('old', 'new')], ['new'], 1, 0],
  ['not to be taken for an older record', [FAULT], [holding('old'), holding('old')], ['failed'], 1, 1],
  ['found by the second press', ['lost'], [holding(), 'lost', holding('new')], ['failed', 'new'], 1, 0],
  ['sent again when it never arrived', ['lost', SENT], [holding(), holding(), holding()], ['failed', 'sent'], 2, 0],
  ['not sent again while nobody can say', [FAULT], [holding(), FAULT, FAULT], ['failed', 'failed'], 1, 2],
  ['not sent before it is known what is there', [SENT], [FAULT, holding('old')], ['failed', 'sent'], 1, 1],
  ['sent again by who may not read', ['lost', SENT], Array(3).fill({ status: 403 }), ['failed', 'sent'], 2, 0],
  ['not looked for after a refusal', [{ status: 409 }], [holding(), holding('new')], ['failed'], 1, 1],
])('a write that must not happen twice is %s', async (_, answers, reads, ends, sent, toasts) => {
  const { path, countSent } = serve('POST', answers, reads)
  vi.useFakeTimers({ toFake: ['Date'] })
  for (const end of ends) {
    expect(await create(path)).toBe(end)
    vi.advanceTimersByTime(6000)
  }
  expect(countSent()).toBe(sent)
  expect(toast.error).toHaveBeenCalledTimes(toasts)
})

test.each<[string, FakeAnswer, string, number]>([
  ['waits for the service, which may still be at work', 'lost', 'new', 1],
  ['waits for nothing that the service has ended', FAULT, 'sent', 2],
])('a second press right after the failure %s', async (_, failure, end, sent) => {
  const { path, countSent } = serve('POST', [failure, SENT], [holding(), holding(), holding(), holding('new')])
  expect([await create(path), await create(path)]).toEqual(['failed', end])
  expect(countSent()).toBe(sent)
})

test.each([
  ['soon', false],
  ['only when the first is done', true],
])(
  'two equal writes that set out together leave one record, if the second reads what is there %s',
  async (when, isLate) => {
    const stored: { id: string }[] = []
    const press = (waits: boolean) =>
      sendOnce({
        subject: ['together', when],
        send: async () => {
          const record = { id: `sent ${stored.length}` }
          stored.push(record)
          return record
        },
        lookUp: async () => {
          if (waits) await vi.waitUntil(() => stored.length > 0, 10_000)
          return [...stored]
        },
      })
    const answers = await Promise.all([press(false), press(isLate)])
    expect(answers).toEqual([{ id: 'sent 0' }, { id: 'sent 0' }])
    expect(stored).toHaveLength(1)
  },
)

test('what is found is changed into what is wanted now, and looked for again until that has worked', async () => {
  const { path, countSent } = serve('POST', ['lost'], [holding(), 'lost', holding('new'), holding('new')])
  const adopt = vi.fn<NonNullable<Options['adopt']>>()
  adopt.mockRejectedValueOnce(new Error('refused')).mockResolvedValue({ id: 'corrected' })
  const ends = []
  for (let press = 0; press < 3; press++) ends.push(await create(path, { adopt, says: press }))
  expect(ends).toEqual(['failed', 'failed', 'corrected'])
  // The first correction may have been stored, though it was called refused.
  const found = adopt.mock.lastCall?.[1]
  expect([found?.isCorrected, await found?.isAsSent(1), await found?.isAsSent('hers')]).toEqual([true, true, false])
  expect(countSent()).toBe(1)
})

test.each([
  ['is the same write on the form that still stands open', true, 'new', 1],
  ['is a new one from another form', false, 'sent', 2],
])('a press 40 minutes after a lost answer %s', async (_, isFormOpen, end, sent) => {
  const { path, countSent } = serve('POST', ['lost', SENT], [holding(), 'lost', holding('new'), holding('new')])
  const failure = await sendOnce({
    subject: [path],
    send: async (options) => (await http.post(path, {}, options)).data.data,
    lookUp: async (options) => (await http.get(path, options)).data.data,
  }).catch((error: unknown) => error)
  keepTryWhile(() => isFormOpen, failure)
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 40 * 60_000 })
  expect(await create(path)).toBe(end)
  expect(countSent()).toBe(sent)
})

function stubTabStorage() {
  const stored = new Map<string, string>()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => void stored.set(key, value),
    removeItem: (key: string) => void stored.delete(key),
  })
  return stored
}

/** The page that began to load so long ago. */
async function loadPage(age: number) {
  vi.resetModules()
  vi.spyOn(performance, 'now').mockReturnValue(age)
  const { sendOnce: sendFromNextPage } = await import('./send-once')
  return sendFromNextPage
}

test('a write whose page was loaded anew before its answer came is looked for, and its note names nobody', async () => {
  const stored = stubTabStorage()
  const path = '/v1/things/of-shahla'
  // The service is still at it when it is asked for the first time.
  const reads = [holding('old'), holding('old'), holding('old', 'new')]
  const service = installFakeService(http, {
    [`GET ${path}`]: inTurn(reads),
    [`POST ${path}`]: () => new Promise(() => {}),
  })
  void create(path, { says: 'Dear Shahla' })
  await vi.waitFor(() => expect(service.count(`POST ${path}`)).toBe(1))
  expect([...stored.values()].join()).not.toMatch(/shahla/i)

  const adopt = vi.fn<NonNullable<Options['adopt']>>(async (found) => found)
  expect(await create(path, { says: 'Dear Shahla', adopt }, await loadPage(0))).toBe('new')
  expect(adopt.mock.lastCall?.[1]).toMatchObject({ isCorrected: false })
  expect(service.count(`POST ${path}`)).toBe(1)
})

test('an answer that came while the next page was loading is found from there on, and any other write is meant anew', async () => {
  stubTabStorage()
  const path = '/v1/things/of-mina'
  const made = ['old']
  installFakeService(http, {
    [`GET ${path}`]: () => holding(...made),
    [`POST ${path}`]: () => ok({ id: String(made.push(`new ${made.length}`)) }),
  })
  const countMade = async (send: typeof sendOnce) => {
    await create(path, {}, send)
    return made.length
  }
  const first = await loadPage(20_000)
  expect([await countMade(first), await countMade(first)]).toEqual([2, 3])
  await loadPage(10_000)
  const impatient = await loadPage(-1000)
  expect([await countMade(impatient), await countMade(impatient)]).toEqual([3, 4])
  expect(await countMade(await loadPage(-2000))).toBe(5)
})

test.each<[string, string, FakeAnswer, boolean]>([
  ['a change that the record holds', 'PATCH', ok({ id: 'a', name: 'Sara', notes: null, phone: '1' }), true],
  ['a change that the record lacks', 'PATCH', ok({ id: 'a', name: 'Mina' }), false],
  ['a change of a record that cannot be read', 'PATCH', FAULT, false],
  ['a removal that meets nothing the second time', 'DELETE', { status: 404 }, true],
  ['a removal that fails again', 'DELETE', FAULT, false],
  ['an addition', 'POST', ok({ id: 'a', name: 'Sara', notes: null }), false],
])('after a fault of the service, %s (%s) counts as done: %j → %s', async (_, method, proof, isDone) => {
  const { path } = serve(method, [FAULT, proof], [proof])
  const change = { name: 'Sara', notes: null }
  const failure = await failureOf(http.request({ method, url: path, data: method === 'DELETE' ? undefined : change }))
  expect(failure === 'none').toBe(isDone)
  expect(toast.error).toHaveBeenCalledTimes(isDone ? 0 : 1)
})

test('a write with an address of its own is looked for at its record, once it may have been carried out', async () => {
  const isMoved = ok({ id: 'a', scheduledDate: '2026-05-12T09:00:00Z' })
  const service = installFakeService(http, {
    'GET /v1/visit': inTurn([isMoved, isMoved, isMoved, ok({ id: 'a' })]),
    'POST /v1/visit/move': inTurn([{ status: 409 }, FAULT, 'lost', { status: 409 }, FAULT]),
  })
  const proof = {
    read: (options: RequestOptions) => apiClient.request<ApiEnvelope>({ ...options, path: '/v1/visit', method: 'GET' }),
    holds: { scheduledDate: '2026-05-12T12:30:00.000+03:30' },
  }
  const ends = []
  for (let press = 0; press < 5; press++) {
    const failure = await failureOf(http.post('/v1/visit/move', {}, { proof }))
    ends.push([failure === 'none' ? 'moved' : 'failed', service.count('GET /v1/visit')])
  }
  expect(ends).toEqual([
    ['failed', 0],
    ['moved', 1],
    ['moved', 2],
    ['moved', 3],
    ['failed', 4],
  ])
})

test.each<[string, unknown, unknown, boolean]>([
  ['more than was sent', { status: 'confirmed', notes: 'x' }, { status: 'confirmed' }, true],
  ['an older value', { status: 'scheduled' }, { status: 'confirmed' }, false],
  ['no field for what was cleared', {}, { notes: '', slug: null, serviceIds: [] }, true],
  ['what should have been cleared', { serviceIds: ['a'] }, { serviceIds: [] }, false],
  ['its entries in another order', [{ id: 'b', name: 'Dye' }, { id: 'a' }], [{ id: 'a' }, { id: 'b' }], true],
  ['one entry too many', [{ id: 'a' }, { id: 'b' }], [{ id: 'a' }], false],
  ['no list', undefined, [{ id: 'a' }], false],
  ['another text that could be read as the same date', 'Room 1', 'Chair 1', false],
])('a record that holds %s: %j after %j → %s', (_, stored, sent, isProof) => {
  expect(holds(stored, sent)).toBe(isProof)
})

test('a failure without a screen is told, but none twice', async () => {
  const { path } = serve('POST', [{ status: 409 }, { status: 409 }])
  tellUntoldFailure(await failureOf(http.post(path)))
  expect(toast.error).toHaveBeenCalledTimes(1)
  tellUntoldFailure(await failureOf(http.post(path, {}, { skipErrorToast: true })))
  expect(toast.error).toHaveBeenCalledTimes(2)
})

test('a waiting write is told of once, and only offline', async () => {
  const cache = createQueryClient()
  const stop = installWaitingWriteNotice(cache)
  const endless = { scope: { id: 'one by one' }, mutationFn: () => new Promise(() => {}) }
  void new MutationObserver(cache, endless).mutate()
  const queued = new MutationObserver(cache, endless)
  void queued.mutate()
  await vi.waitFor(() => expect(queued.getCurrentResult().isPaused).toBe(true))
  expect(showStandingNotice).not.toHaveBeenCalled()

  onlineManager.setOnline(false)
  queued.reset()
  expect(showStandingNotice).toHaveBeenCalledTimes(1)
  onlineManager.setOnline(true)
  expect(hideStandingNotice).toHaveBeenCalledTimes(1)
  stop()
})

/** A page on which a change waits for the connection. */
async function openWithWaitingWrite() {
  const cache = createQueryClient()
  cache.mount()
  installWaitingWriteNotice(cache)
  onlineManager.setOnline(false)
  const write = new MutationObserver(cache, { mutationFn: async () => {} })
  void write.mutate()
  await vi.waitFor(() => expect(write.getCurrentResult().isPaused).toBe(true))
  return { cache, write }
}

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
  vi.stubGlobal('localStorage', Object.setPrototypeOf(stored, { ...methods, setItem }))
  const held = new Set<string>()
  const request = async (name: string, _: unknown, task?: (lock: unknown) => void) => {
    if (task) task(held.has(name) ? null : {})
    else held.add(name)
  }
  vi.stubGlobal('navigator', { locks: { request } })
  setTokens('access', 'refresh')
  const open = () => installWaitingWriteNotice(createQueryClient())

  const { write } = await openWithWaitingWrite()
  open()
  expect(toast.warning).not.toHaveBeenCalled()
  await happen()
  await vi.waitFor(() => expect(write.getCurrentResult().isSuccess).toBe(onlineManager.isOnline()))
  held.clear()
  open()
  open()
  await vi.waitFor(() => expect(toast.warning).toHaveBeenCalledTimes(told))
})
