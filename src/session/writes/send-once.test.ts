/*
 * Presses a write that must not happen twice against a scripted service, and checks what each
 * press ends with and how often the POST went out. `serve` hands out its answers in order, so the
 * reads are listed as they are asked for: ahead of the write, after a failure, then for the next
 * press. Unanswered presses live in module state that outlasts a test; the tests about reloads
 * import the modules anew over a stubbed tab storage.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { toast } from '@/ui/toasts/toast'
import { apiClient } from '../api-client'
import { type FakeAnswer, installFakeService, ok } from '../fake-service'
import { sendOnce } from './send-once'

vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn(), warning: vi.fn() } }))

afterEach(() => {
  vi.clearAllMocks()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

type Write = Parameters<typeof sendOnce<{ id: string }, { id: string }>>[0]

const http = apiClient.instance
/**
 * Never rejects: a failure comes out as its `name`, so ids and failures fit in one list of
 * expected ends.
 */
const create = (path: string, options: Partial<Write> = {}, send = sendOnce) =>
  send<{ id: string }, { id: string }>({
    subject: [path],
    send: async (telling) => (await http.post(path, {}, telling)).data.data,
    lookUp: async (telling) => (await http.get(path, telling)).data.data,
    ...options,
  }).then(
    ({ id }) => id,
    ({ name }: Error) => name,
  )

/**
 * A new path is a new default subject, so a note left by an earlier test is not found.
 */
let paths = 0
function serve(posts: FakeAnswer[], reads: FakeAnswer[]) {
  const path = `/v1/things/${++paths}`
  const service = installFakeService(http, {
    [`GET ${path}`]: () => reads.shift() ?? { status: 418 },
    [`POST ${path}`]: () => posts.shift() ?? { status: 418 },
  })
  return { path, countSent: () => service.count(`POST ${path}`) }
}

const holding = (...ids: string[]) => ok(ids.map((id) => ({ id })))
const FAULT = { status: 500 }
const SENT = ok({ id: 'sent' })
const FAILED = 'AxiosError'
const HOUR_MS = 60 * 60_000

// The first read of each case is the one ahead of the write.
test.each<[string, FakeAnswer[], FakeAnswer[], string[], number, number]>([
  ['found at once', [FAULT], [holding('old'), holding('old', 'new')], ['new'], 1, 0],
  ['not to be taken for an older record', [FAULT], [holding('old'), holding('old')], [FAILED], 1, 1],
  ['found by the second press', ['lost'], [holding(), 'lost', holding('new')], [FAILED, 'new'], 1, 0],
  ['sent again when it never arrived', ['lost', SENT], Array(4).fill(holding()), [FAILED, 'sent'], 2, 0],
  ['not sent again while nobody can say', [FAULT], [holding(), FAULT, FAULT], [FAILED, FAILED], 1, 1],
  ['not sent before it is known what is there', [SENT], [FAULT, holding('old')], [FAILED, 'sent'], 1, 1],
  ['sent again by who may not read', ['lost', SENT], Array(4).fill({ status: 403 }), [FAILED, 'sent'], 2, 0],
  ['not looked for after a refusal', [{ status: 409 }], [holding(), holding('new')], [FAILED], 1, 1],
])('a write that must not happen twice is %s', async (_, posts, reads, ends, sent, toasts) => {
  const { path, countSent } = serve(posts, reads)
  vi.useFakeTimers({ toFake: ['Date'] })
  for (const end of ends) {
    expect(await create(path)).toBe(end)
    // Past the 5000 ms of `WORK_LASTS_MS`, so the next press takes an empty look-up as final. A
    // write that never arrived thus uses four reads: ahead, after the failure, for the old press,
    // ahead of the new one.
    vi.advanceTimersByTime(6000)
  }
  expect(countSent()).toBe(sent)
  expect(toast.error).toHaveBeenCalledTimes(toasts)
})

test.each<[string, FakeAnswer, string, number]>([
  ['waits for the service, which may still be at work', 'lost', 'new', 1],
  ['waits for nothing that the service has ended', FAULT, 'sent', 2],
])('a second press right after the failure %s', async (_, failure, end, sent) => {
  // The third read is empty in both cases. After a lost line the press waits a second, finds `new`
  // in the fourth and sends nothing. After a 500 `workEndsAt` is 0, so it goes on to send, and the
  // fourth read only tells what was there before.
  const { path, countSent } = serve([failure, SENT], [holding(), holding(), holding(), holding('new')])
  expect([await create(path), await create(path)]).toEqual([FAILED, end])
  expect(countSent()).toBe(sent)
})

test.each([
  ['slept before the failure', 2 * HOUR_MS, 0],
  ['was put down before the failure, and slept after it', 0, 2 * HOUR_MS],
])('on a phone that %s, the hour begins when she can read of it', async (_, sleepBefore, sleepAfter) => {
  const { path, countSent } = serve(['lost'], [holding(), holding(), holding('new')])
  vi.useFakeTimers({ toFake: ['Date'] })
  const page = Object.assign(new EventTarget(), { visibilityState: sleepAfter ? 'hidden' : 'visible' })
  vi.stubGlobal('document', page)
  const send: Write['send'] = (telling) => {
    // The two hours pass while the request is out: an hour counted from the press would be over
    // before the failure is known.
    vi.advanceTimersByTime(sleepBefore)
    return http.post(path, {}, telling).then(({ data }) => data.data)
  }
  expect(await create(path, { send })).toBe(FAILED)
  vi.advanceTimersByTime(sleepAfter)
  page.visibilityState = 'visible'
  // The note made while the page was hidden ran out halfway through the two hours. Coming back
  // renews it; otherwise `findNote` would pass it over and the press would be posted again.
  page.dispatchEvent(new Event('visibilitychange'))
  expect(await create(path)).toBe('new')
  expect(countSent()).toBe(1)
})

test('what was corrected after a lost answer is not sent: she is told what is stored, and one more press makes another', async () => {
  const stored = holding('new')
  const { path, countSent } = serve(['lost', SENT], [holding(), 'lost', stored, stored, stored])
  const press = (asks: string) => create(path, { asks, describe: ({ id }) => ({ name: id, path: `/things/${id}` }) })
  // The last one is the second half of a double tap: she has not read anything yet.
  const ends = [await press('Sara'), await press('Sahra'), await press('Sahra')]
  expect(ends).toEqual([FAILED, 'StoredBeforeError', 'StoredBeforeError'])
  expect(countSent()).toBe(1)
  expect(vi.mocked(toast.warning).mock.lastCall).toEqual([
    expect.stringContaining('new'),
    expect.objectContaining({ opens: '/things/new' }),
  ])
  // Past the time that `noteFound` allows for a double tap. With the note over, the fifth read
  // counts `new` as known, and the second POST leaves.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 600 })
  expect(await press('Sahra')).toBe('sent')
})

test('a press for the next customer is sent, whatever became of the last one', async () => {
  // The third read is the one ahead of Mina's write: `new` is already there and so proves nothing
  // about hers.
  const { path } = serve(['lost', SENT], [holding(), 'lost', holding('new')])
  expect(await create(path, { subject: ['Sara'] })).toBe(FAILED)
  expect(await create(path, { subject: ['Mina'] })).toBe('sent')
})

test('the answer that is found can be brought up to date, and is looked for again until that has worked', async () => {
  const { path, countSent } = serve(['lost'], [holding(), 'lost', holding('new'), holding('new')])
  const adopt = vi.fn<NonNullable<Write['adopt']>>()
  // The rejection leaves `findAnswer` before it reaches `endNote`, so the note stays and the third
  // press looks again.
  adopt.mockRejectedValueOnce(new Error('refused')).mockResolvedValue({ id: 'corrected' })
  const ends = []
  for (let press = 0; press < 3; press++) ends.push(await create(path, { adopt }))
  expect(ends).toEqual([FAILED, 'Error', 'corrected'])
  expect(countSent()).toBe(1)
})

test('of two equal presses that set out together one is sent, and a different one does not wait for them', async () => {
  const answers: (() => void)[] = []
  const press = (asks: string) =>
    sendOnce({
      subject: ['together'],
      asks,
      known: [],
      // Nothing is answered until two requests are out, which shows that Mina's doesn't wait for
      // Sara's.
      send: () => new Promise<{ id: string }>((resolve) => answers.push(() => resolve({ id: asks }))),
      lookUp: async () => [],
    })
  const presses = [press('Sara'), press('Sara'), press('Mina')]
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  for (const answer of answers) answer()
  expect(await Promise.all(presses)).toEqual([{ id: 'Sara' }, { id: 'Sara' }, { id: 'Mina' }])
})

function stubTabStorage() {
  const stored = new Map<string, string>()
  // Lives outside the modules, so it outlasts `loadPage` as tab storage does a reload.
  // `removeItem` is not needed: `endNote` sets the slot to undefined, which `JSON.stringify`
  // drops.
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => void stored.set(key, value),
  })
  return stored
}

async function loadPage() {
  // The notes of the page before are read once, when press-notes is evaluated, so a new page takes
  // a new module.
  vi.resetModules()
  vi.stubGlobal('window', new EventTarget())
  const { sendOnce: sendFromNextPage } = await import('./send-once')
  return sendFromNextPage
}

test('a write whose page was loaded anew before its answer came is looked for, and its note names nobody', async () => {
  const stored = stubTabStorage()
  const path = '/v1/things/of-shahla'
  // The service is still at it when it is asked for the first time.
  const reads = [holding('old'), holding('old'), holding('old', 'new')]
  const service = installFakeService(http, {
    [`GET ${path}`]: () => reads.shift() ?? FAULT,
    [`POST ${path}`]: () => new Promise(() => {}),
  })
  const press = { subject: ['Shahla'], asks: 'Dear Shahla' }
  void create(path, press)
  await vi.waitFor(() => expect(service.count(`POST ${path}`)).toBe(1))
  expect([...stored.values()].join()).toContain('old')
  expect([...stored.values()].join()).not.toMatch(/shahla/i)
  expect(await create(path, press, await loadPage())).toBe('new')
  expect(service.count(`POST ${path}`)).toBe(1)
})

test('an answer is looked for on the next page only if it came while that was loading, and for an hour', async () => {
  stubTabStorage()
  vi.useFakeTimers({ toFake: ['Date'] })
  const path = '/v1/things/of-mina'
  const made = ['old']
  let isReloading = false
  const leave = () => window.dispatchEvent(new Event('beforeunload'))
  installFakeService(http, {
    [`GET ${path}`]: () => holding(...made),
    [`POST ${path}`]: () => {
      if (isReloading) leave()
      // `push` returns the new length: a press that is sent raises the count by one, and one
      // answered from what is stored leaves it alone.
      return ok({ id: String(made.push(`new ${made.length}`)) })
    },
  })
  const countMade = async (send: typeof sendOnce, reloads = false) => {
    isReloading = reloads
    vi.advanceTimersByTime(6000)
    await create(path, {}, send)
    return made.length
  }
  const first = await loadPage()
  expect(await countMade(first)).toBe(2)
  // By a tap on a phone number.
  leave()
  expect(await countMade(first)).toBe(3)
  expect(await countMade(await loadPage(), true)).toBe(4)
  const next = await loadPage()
  // The first press finds what was made during the reload and ends the note, still 4. The second
  // is sent and, as the page is left meanwhile, leaves another note, 5.
  expect([await countMade(next), await countMade(next, true)]).toEqual([4, 5])
  // The hour begins once she sees a page again.
  vi.advanceTimersByTime(HOUR_MS)
  const last = await loadPage()
  vi.advanceTimersByTime(HOUR_MS)
  // The hour ran out on `last`, so its press is sent, 6. That answer was seen, which clears the
  // note, and the next page sends as well, 7.
  expect([await countMade(last), await countMade(await loadPage())]).toEqual([6, 7])
})
