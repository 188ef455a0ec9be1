import { QueryClient } from '@tanstack/react-query'
import axios, { AxiosError } from 'axios'
import { afterEach, expect, test, vi } from 'vitest'
import { installReachabilityTracker } from '@/session/api-reachability'
import { appointmentsApi } from '@/session/operations'
import { DEFAULT_STALE_TIME_MS, queryClient } from '@/session/query-client'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { visitAt } from '../visit/sample-visit'
import { getAppointmentDay } from '../visit/select-visits'
import { applyUpdatedAppointmentToCache } from './appointment-cache'
import { unresolvedQuery, wholeListQuery } from './visits-by-day.query'

/**
 * Both ends are midnights in Tehran, at +03:30: from the start of 2 March up to the start of 9
 * March.
 */
const WINDOW = { from: '2026-03-01T20:30:00.000Z', to: '2026-03-08T20:30:00.000Z' }
const visit = (id: string, changes?: Partial<Appointment>) => visitAt(id, new Date('2026-03-05T08:00:00Z'), changes)
const ids = (visits: Appointment[] = []) => visits.map(({ id }) => id).join(' ')

const cache = new QueryClient()
const list = vi.spyOn(appointmentsApi, 'listBusinessAppointments')
vi.stubEnv('TZ', 'Asia/Tehran')
const storage = new Map<string, string>()
// Kept apart from the query cache, so a test can empty that one and still find what was noted
// here, as after a restart.
vi.stubGlobal('localStorage', {
  getItem: (key: string) => storage.get(key) ?? null,
  setItem: (key: string, value: string) => storage.set(key, value),
})
// A note of the oldest open day left in `storage` would shorten the window of the next test that
// reads business `b` up to the same end.
afterEach(() => {
  cache.clear()
  storage.clear()
  list.mockReset()
  vi.useRealTimers()
})

/**
 * Pages count from 1. `beforePage` runs when a page is asked for, and what it throws becomes the
 * failure of that page.
 */
function answerPages(pages: Appointment[][], beforePage = (_page: number) => {}) {
  list.mockImplementation(async ({ page = 1, limit = 0 }) => {
    beforePage(page)
    return { success: true, data: pages[page - 1], meta: { page, limit, totalPages: pages.length } }
  })
}

test('a busy week is read to its last page, and a visit that two pages hold stands there once', async () => {
  answerPages([[visit('a'), visit('b')], [visit('b'), visit('c')], [visit('d')]])
  const { items } = await cache.fetchQuery(wholeListQuery('b', WINDOW))
  expect(ids(items)).toBe('a b c d')
  // Page 1 goes alone, for it tells how many there are; 2 and 3 are then started together, in this
  // order.
  expect(list.mock.calls.map(([question]) => question.page)).toEqual([1, 2, 3])
})

test('an empty week takes one request, and a page that fails fails the week', async () => {
  answerPages([[]])
  expect((await cache.fetchQuery(wholeListQuery('b', WINDOW))).items).toEqual([])
  expect(list).toHaveBeenCalledTimes(1)
  answerPages([[visit('a')], [visit('b')]], (page) => {
    if (page === 2) throw new Error('down')
  })
  // Another end gives another key. Under the first one the empty week is still fresh, and no page
  // would be asked for.
  await expect(cache.fetchQuery(wholeListQuery('b', { ...WINDOW, to: '2026-03-09T20:30:00.000Z' }))).rejects.toThrow(
    'down',
  )
})

test('without the service a list that is at hand is asked for once at each reading, another one four times', async () => {
  vi.useFakeTimers()
  const http = axios.create({ adapter: () => Promise.reject(new AxiosError('', AxiosError.ERR_NETWORK)) })
  installReachabilityTracker(http)
  list.mockImplementation(() => http.get('/'))
  // Already stale when it arrives, so the list put into the cache further down can't answer in
  // place of a request.
  const question = { ...wholeListQuery('b', WINDOW), staleTime: 0 }
  const countTries = async () => {
    list.mockClear()
    // The expectation is attached before the timers run, so the rejection finds a handler as soon
    // as it comes.
    const reading = expect(queryClient.fetchQuery(question)).rejects.toThrow()
    await vi.runAllTimersAsync()
    await reading
    return list.mock.calls.length
  }
  // The first try and three more.
  expect(await countTries()).toBe(4)
  queryClient.setQueryData(question.queryKey, { items: [], meta: null })
  expect(await countTries()).toBe(1)
  // `afterEach` empties only `cache`, not the app's client.
  queryClient.clear()
})

test('past visits without an outcome are gathered in steps, and an outcome recorded meanwhile stays', async () => {
  const { queryKey } = unresolvedQuery('b', WINDOW)
  const found: string[] = []
  answerPages(
    [[visit('a'), visit('done', { status: 'completed' })], [visit('b')], [], [], [], [], [visit('c')], [visit('d')]],
    (page) => {
      // What the cache holds when a page is asked for: pages 2 to 7 all see `a`, since the six go
      // out together, and page 8 sees what they brought.
      found.push(`${page}: ${ids(cache.getQueryData(queryKey)?.items)}`)
      // The outcome of `d` is written while page 8 is on its way. That page still says confirmed,
      // but a visit already known is not taken again.
      if (page === 8) applyUpdatedAppointmentToCache(cache, 'b', visit('d', { status: 'completed' }))
    },
  )
  const { items, isComplete } = await cache.fetchQuery(unresolvedQuery('b', WINDOW))
  expect(found).toEqual(['1: ', '2: a', '3: a', '4: a', '5: a', '6: a', '7: a', '8: a b c'])
  expect(items.map(({ id, status }) => `${id} ${status}`)).toEqual([
    'a confirmed',
    'b confirmed',
    'c confirmed',
    'd completed',
  ])
  expect(isComplete).toBe(true)
})

test('after ten minutes the listed visits are checked one by one', async () => {
  // Only the clock is faked; promises and timers run as usual.
  vi.useFakeTimers({ toFake: ['Date'] })
  const readAfter = async (minutes: number) => {
    vi.advanceTimersByTime(minutes * 60_000)
    const { items } = await cache.fetchQuery({ ...unresolvedQuery('b', WINDOW), staleTime: DEFAULT_STALE_TIME_MS })
    return ids(items)
  }
  answerPages([[visit('open'), visit('decided')], [visit('gone')]])
  vi.spyOn(appointmentsApi, 'getBusinessAppointment').mockImplementation(async ({ id }) => {
    if (id === 'gone') throw Object.assign(new AxiosError(), { response: { status: 404 } })
    return { success: true, data: visit(id, { status: id === 'open' ? 'confirmed' : 'completed' }) }
  })
  expect(await readAfter(0)).toBe('open decided gone')
  // `decided` now has an outcome and `gone` answers 404, so both leave the list.
  expect(await readAfter(11)).toBe('open')
  expect(await readAfter(60)).toBe('open')
  // Both calls belong to the first gathering; later readings ask for single visits.
  expect(list).toHaveBeenCalledTimes(2)
})

const dayOf = (appointment: Appointment) => getAppointmentDay(appointment).toISOString()

test('of many open visits the pages are read again from the oldest on', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-09T08:00:00Z') })
  // One more than the 25 that are checked one by one, so the second reading goes back to the
  // pages.
  answerPages([Array.from({ length: 26 }, (_, index) => visit(`v${index}`))])
  // The first round starts at the window's own start, the second at the day noted by the first:
  // midnight of 5 March.
  for (const from of [WINDOW.from, dayOf(visit('v0'))]) {
    await cache.fetchQuery({ ...unresolvedQuery('b', WINDOW), staleTime: DEFAULT_STALE_TIME_MS })
    expect(list.mock.lastCall?.[0].from).toBe(from)
    vi.advanceTimersByTime(11 * 60_000)
  }
})

test('an app that is opened again on the same day reads from the oldest open visit on, and lists the same', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-09T08:00:00Z') })
  const open = async (businessId = 'b', window = WINDOW) => {
    cache.clear()
    const { items } = await cache.fetchQuery(unresolvedQuery(businessId, window))
    return [list.mock.lastCall?.[0].from, ids(items)]
  }
  const decided = visitAt('decided', new Date('2026-03-02T08:00:00Z'), { status: 'completed' })
  const pages = [[decided, visit('a')], [visit('b')]]
  answerPages(pages, (page) => {
    if (page === 2) throw new Error('down')
  })
  // A gathering that broke off notes no day, so the next one has to start at the window's start
  // again.
  await expect(open()).rejects.toThrow('down')
  answerPages(pages)
  expect(await open()).toEqual([WINDOW.from, 'a b'])
  expect(await open()).toEqual([dayOf(visit('a')), 'a b'])
  expect(await open('other')).toEqual([WINDOW.from, 'a b'])
  const tomorrow = { from: '2026-03-02T20:30:00.000Z', to: '2026-03-09T20:30:00.000Z' }
  // The note holds only for the window end it was made with; a day later the whole window is read.
  expect(await open('b', tomorrow)).toEqual([tomorrow.from, 'a b'])

  answerPages([[decided]])
  await open()
  // The reading before found nothing open and noted the day before the window's end, 8 March in
  // Tehran.
  expect(await open()).toEqual(['2026-03-07T20:30:00.000Z', ''])
})
