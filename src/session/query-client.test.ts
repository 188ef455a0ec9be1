/*
 * Runs the app's query client against a fake service and counts the requests, to pin down what is
 * repeated, what is read again and what is told. Time is faked, so retry pauses pass at once. The
 * toasts are mocks, and their calls are what the tests look at. Connection and focus are kept in
 * managers that all tests share, so they have to be put back after use.
 */
import { focusManager, MutationObserver, onlineManager, QueryObserver } from '@tanstack/react-query'
import axios from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CONNECTION_ERROR_MESSAGE } from '@/shared/lib/api/api-errors'
import { toast } from '@/ui/toasts/toast'
import { tellUntoldFailure } from './error-toasts'
import { type FakeAnswer, installFakeService, ok } from './fake-service'
import { createQueryClient } from './query-client'
import { keepPagedData } from './query-helpers'
import { businessWriteKey } from './writes/write-key'

vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn(), dismiss: vi.fn() } }))

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.clearAllMocks()
  // A test that left the device offline would make the writes of the next one wait.
  onlineManager.setOnline(true)
})

/** Answers one after the other; the last one stays. */
function connect(...answers: FakeAnswer[]) {
  const http = axios.create()
  const next = () => (answers.length > 1 ? answers.shift() : answers[0]) ?? 'lost'
  const service = installFakeService(http, { 'GET /x': next, 'POST /x': next, 'PATCH /x': next })
  return { http, service, cache: createQueryClient() }
}

async function settle(run: Promise<unknown>) {
  // Listens to the outcome before the clock runs; otherwise a failure during the run would count
  // as an unhandled rejection.
  const outcome = Promise.allSettled([run])
  await vi.runAllTimersAsync()
  return (await outcome)[0].status
}

// A 503 passes for a lost connection and gets three repeats, so four requests; a 500 gets one
// repeat, and a 403 none.
test.each<[string, FakeAnswer[], number, string]>([
  ['a service that is down for a moment', [{ status: 503 }, { status: 503 }, { status: 503 }, ok(1)], 4, 'fulfilled'],
  ['a service that stays down', [{ status: 503 }], 4, 'rejected'],
  ['a fault of the service', [{ status: 500 }], 2, 'rejected'],
  ['a refusal', [{ status: 403 }], 1, 'rejected'],
])('reading, with %s', async (_, answers, requests, outcome) => {
  const { http, service, cache } = connect(...answers)
  expect(await settle(cache.fetchQuery({ queryKey: ['x'], queryFn: () => http.get('/x') }))).toBe(outcome)
  expect(service.requests).toHaveLength(requests)
})

// An hour is well past the stale time of 600,000 ms, yet age alone brings no new reading:
// `refetchOnMount` decides.
test.each([
  ['read again if it is read afresh at each opening', 'always', 2],
  ['left alone otherwise', true, 1],
] as const)('after an hour away, what the open page shows is %s', async (_, refetchOnMount, requests) => {
  const { http, service, cache } = connect(ok(1))
  // Unless it is mounted, the client doesn't hear of a change of focus.
  cache.mount()
  const page = new QueryObserver(cache, { queryKey: ['x'], queryFn: () => http.get('/x'), refetchOnMount })
  const leave = page.subscribe(() => {})
  await vi.advanceTimersByTimeAsync(1000)
  focusManager.setFocused(false)
  await vi.advanceTimersByTimeAsync(3_600_000)
  focusManager.setFocused(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect(service.requests).toHaveLength(requests)
  leave()
  cache.unmount()
  focusManager.setFocused(undefined)
})

const keyed = { headers: { 'Idempotency-Key': 'k' } }
// Four requests are the first try and three repeats. A 429 says that the POST was not carried out,
// and a key lets the service recognise a second copy; a 502 says neither.
test.each<[string, 'post' | 'patch', object, FakeAnswer, number]>([
  ['a POST whose answer got lost is never sent twice', 'post', {}, 'lost', 1],
  ['a POST that met a broken gateway is never sent twice', 'post', {}, { status: 502 }, 1],
  ['a POST that the service put off is repeated', 'post', {}, { status: 429 }, 4],
  ['a POST with a key of its own is repeated', 'post', keyed, 'lost', 4],
  ['a change is repeated', 'patch', {}, { status: 502 }, 4],
  ['a change that the service failed at is not', 'patch', {}, { status: 500 }, 1],
])('%s', async (_, method, options, answer, requests) => {
  const { http, service, cache } = connect(answer)
  const write = new MutationObserver(cache, { mutationFn: () => http[method]('/x', {}, options) })
  expect(await settle(write.mutate())).toBe('rejected')
  expect(service.requests).toHaveLength(requests)
})

test('a write that found no connection says so once, unless its screen does, and until the next press', async () => {
  const { http, cache } = connect('lost')
  const write = (options: object, meta = {}) =>
    settle(new MutationObserver(cache, { mutationFn: () => http.post('/x', {}, options), meta }).mutate())
  await write({ skipErrorToast: true })
  await write({}, { connectionToast: false })
  expect(toast.error).not.toHaveBeenCalled()
  await write({})
  expect(vi.mocked(toast.error).mock.calls).toEqual([[CONNECTION_ERROR_MESSAGE]])
  // The earlier writes have dismissed the same words already, so their calls must not count here.
  vi.mocked(toast.dismiss).mockClear()
  // Not awaited yet: the old toast has to go at the press, not when the answer comes.
  const next = write({})
  expect(toast.dismiss).toHaveBeenCalledWith(CONNECTION_ERROR_MESSAGE)
  await next
})

test('the next press takes away what the service’s own fault was told with, and leaves a refusal', async () => {
  // The first two answers go to the loop, the third to the write that follows.
  const { http, cache } = connect({ status: 500 }, { status: 422 }, ok(1))
  for (const words of ['fault', 'refusal']) tellUntoldFailure(await http.post('/x').catch((error) => error), words)
  await settle(new MutationObserver(cache, { mutationFn: () => http.post('/x') }).mutate())
  expect(toast.dismiss).toHaveBeenCalledWith('fault')
  expect(toast.dismiss).not.toHaveBeenCalledWith('refusal')
})

test('a write that waits for the connection goes to the business it was made in', async () => {
  const cache = createQueryClient()
  const written: string[] = []
  const inBusiness = (id: string) => ({
    mutationKey: businessWriteKey(id, 'rename'),
    mutationFn: async (name: string) => written.push(`${name} in ${id}`),
  })
  onlineManager.setOnline(false)
  const hook = new MutationObserver(cache, inBusiness('A'))
  const pressed = hook.mutate('Rose')
  hook.setOptions(inBusiness('B'))
  onlineManager.setOnline(true)
  // This client is not mounted, so nothing else resumes the write when the connection returns.
  await cache.resumePausedMutations()
  await pressed
  expect(written).toEqual(['Rose in A'])
})

test('a page of a list stays until the next one is there, but never under another business', () => {
  const keep = keepPagedData('A')
  expect(keep('old page', { queryKey: ['customers', 'A', 1] })).toBe('old page')
  expect(keep('old page', { queryKey: ['customers', 'B', 1] })).toBeUndefined()
  // Without a business nothing is kept, even though `null` stands in the key as well.
  expect(keepPagedData(null)('old page', { queryKey: ['customers', null, 1] })).toBeUndefined()
})
