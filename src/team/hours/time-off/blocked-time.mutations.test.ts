/*
 * Runs the mutations for blocked times against a fake service and a real query cache. The
 * variables stored, lists and isAnswered steer the service's answers, and a test changes them
 * before it acts. The checks look at the requests sent, at the results and at what is left in the
 * cache. The cache is cleared after each test, but those three variables keep their last values.
 */
import { MutationObserver, QueryClient, QueryObserver } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import {
  changeBlockedTimeMutation,
  createBlockedTimeMutation,
  deleteBlockedTimeMutation,
} from './blocked-time.mutations'
import { blockedTimesListQuery, blockedTimesQueryKeys } from './blocked-times.query'

/**
 * In Tehran this is 13 May from 13:00 to 14:00, the span that the tests of a changed end start
 * from.
 */
const moved: BlockedTime = {
  id: 'gym',
  title: 'باشگاه',
  type: 'time_range',
  recurrenceMode: 'once',
  startsAt: '2026-05-13T09:30:00.000Z',
  endsAt: '2026-05-13T10:30:00.000Z',
  isActive: true,
}
/**
 * The day goes into the text as it is, so it needs two digits.
 */
const block = (id: string, day: number): BlockedTime => ({
  ...moved,
  id,
  title: id,
  startsAt: `2026-03-${day}T09:30:00.000Z`,
  endsAt: `2026-03-${day}T10:30:00.000Z`,
})

let stored: FakeAnswer = ok(moved)
let lists: FakeAnswer[] = []
let isAnswered = true
/**
 * Each read of the list takes the next answer from lists, and is lost once none is left.
 */
const service = installFakeService(apiClient.instance, {
  'GET /v1/business/b/blocked-times': () => lists.shift() ?? 'lost',
  'POST /v1/business/b/blocked-times': () => (isAnswered ? ok(block('new', 10)) : 'lost'),
  'DELETE /v1/business/b/blocked-times/old': () => ok(),
  'GET /v1/business/b/blocked-times/gym': () => stored,
  'PATCH /v1/business/b/blocked-times/gym': () => ok(moved),
})

const cache = new QueryClient()
beforeEach(() => {
  vi.stubEnv('TZ', 'Asia/Tehran')
})
afterEach(() => {
  vi.unstubAllEnvs()
  cache.clear()
})
/**
 * Only the new hour is given, so the day must come from the stored block.
 */
const endAt = (endTime: string) =>
  new MutationObserver(cache, changeBlockedTimeMutation('b', 'gym')).mutate({ endTime })

test('who lengthens a blocked time leaves it on the day to which a colleague has moved it', async () => {
  await endAt('15:00')
  // 15:00 in Tehran is 11:30 UTC, on the stored 13 May. The unchanged start is not sent.
  expect(service.requests.at(-1)?.body).toEqual({ endsAt: '2026-05-13T11:30:00.000Z' })
})

test('a blocked time that already is as wanted is not written', async () => {
  expect(await endAt('14:00')).toEqual(moved)
  // The stored block already ends at 14:00, so the last request is the read, with no PATCH after
  // it.
  expect(service.requests.at(-1)?.method).toBe('GET')
})

test('a blocked time that a colleague has removed leaves the list', async () => {
  cache.setQueryData(blockedTimesQueryKeys.list('b'), [moved])
  // This answer stays for the tests that follow; one that needs the block again must set it anew.
  stored = { status: 404 }
  await expect(endAt('15:00')).rejects.toThrow()
  // Nobody observes the list here, so no refetch starts that could clear the mark before it is
  // checked.
  expect(cache.getQueryState(blockedTimesQueryKeys.list('b'))?.isInvalidated).toBe(true)
})

test('a new block stands at its day, a removed one is gone, and free slots are read again', async () => {
  // The new block is on the 10th, before both of these, so the order below shows that it was
  // sorted in and not appended.
  cache.setQueryData(blockedTimesQueryKeys.list('b'), [block('old', 11), block('late', 12)])
  cache.setQueryData(availableSlotsQueryKeys.all, [])
  const { title, type, recurrenceMode, startsAt, endsAt } = block('new', 10)
  const payload = { title, type, recurrenceMode, startsAt, endsAt }
  await new MutationObserver(cache, createBlockedTimeMutation('b')).mutate(payload)
  await new MutationObserver(cache, deleteBlockedTimeMutation).mutate({ businessId: 'b', id: 'old' })
  // The observer applies the query's own options but is not subscribed, so it reads the cache
  // without starting a request.
  const list = new QueryObserver(cache, blockedTimesListQuery('b')).getCurrentResult()
  expect(list.data?.map(({ id }) => id)).toEqual(['new', 'late'])
  expect(cache.getQueryState(availableSlotsQueryKeys.all)?.isInvalidated).toBe(true)
})

test('a block whose answer got lost is not made twice, nor changed by a corrected title', async () => {
  const { title, type, recurrenceMode, startsAt, endsAt } = block('lunch', 14)
  // Each attempt gets an observer of its own, so nothing that links two attempts can live in the
  // observer. A failure resolves to the error's name, and a success to the block.
  const make = (title: string) =>
    new MutationObserver(cache, createBlockedTimeMutation('b'))
      .mutate({ title, type, recurrenceMode, startsAt, endsAt })
      .catch(({ name }: Error) => name)
  const stored = ok([block('lunch', 14)])
  // The same three answers stand twice, as two pairs of attempts follow.
  lists = [ok([]), 'lost', stored, ok([]), 'lost', stored]
  // No creation is answered from here on, so a block that an attempt returns can only come from
  // the list.
  isAnswered = false
  // The awaits in the array run in order: the second attempt starts after the first has failed,
  // and finds the block stored.
  expect([await make(title), await make(title)]).toEqual(['AxiosError', block('lunch', 14)])
  // The stored block still has the title of the first attempt. Returning it for 'late lunch' would
  // pass off the old title as the corrected one, so the attempt fails with an error of its own.
  expect([await make(title), await make('late lunch')]).toEqual(['AxiosError', 'StoredBeforeError'])
})
