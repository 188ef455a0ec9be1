import { MutationObserver, QueryClient, QueryObserver } from '@tanstack/react-query'
import { afterEach, expect, test } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import {
  blockedTimesListQuery,
  blockedTimesQueryKeys,
  createBlockedTimeMutation,
  deleteBlockedTimeMutation,
  fetchAllBlockedTimes,
  hideFromOthers,
} from './blocked-times.query'

const block = (id: string, day: number, more: Partial<BlockedTime> = {}): BlockedTime => ({
  id,
  title: id,
  type: 'full_day',
  recurrenceMode: 'once',
  startsAt: `2026-03-${day}T00:00:00.000Z`,
  endsAt: `2026-03-${day}T23:59:59.999Z`,
  isActive: true,
  ...more,
})

let answers: FakeAnswer[] = []
let isAnswered = true
installFakeService(apiClient.instance, {
  'GET /v1/business/b/blocked-times': () => answers.shift() ?? 'lost',
  'POST /v1/business/b/blocked-times': () => (isAnswered ? ok(block('new', 10)) : 'lost'),
  'PATCH /v1/business/b/blocked-times/lunch': ({ body }) => ok({ ...block('lunch', 14), ...Object(body) }),
  'DELETE /v1/business/b/blocked-times/old': () => ok(),
})

const cache = new QueryClient()
afterEach(() => cache.clear())

test('blocked times are one list, each once; what can not be read is left out unless it is everything', async () => {
  const titles = async () => (await fetchAllBlockedTimes('b')).map(({ title }) => title)
  answers = [ok([block('a', 12), block('b', 11)]), ok([block('a', 12, { title: 'later' })]), ok([block('c', 10)])]
  expect(await titles()).toEqual(['later', 'b', 'c'])
  answers = [ok([block('a', 12)]), 'lost', { status: 500 }]
  expect(await titles()).toEqual(['a'])
  answers = ['lost', 'lost', 'lost']
  await expect(fetchAllBlockedTimes('b')).rejects.toThrow()
})

test('a new block stands at its day, a removed one is gone, and free slots are read again', async () => {
  cache.setQueryData(blockedTimesQueryKeys.list('b'), [block('old', 11), block('late', 12)])
  cache.setQueryData(availableSlotsQueryKeys.all, [])
  const { title, type, recurrenceMode, startsAt, endsAt } = block('new', 10)
  const payload = { title, type, recurrenceMode, startsAt, endsAt }
  await new MutationObserver(cache, createBlockedTimeMutation('b')).mutate(payload)
  await new MutationObserver(cache, deleteBlockedTimeMutation).mutate({ businessId: 'b', id: 'old' })
  const list = new QueryObserver(cache, blockedTimesListQuery('b')).getCurrentResult()
  expect(list.data?.map(({ id }) => id)).toEqual(['new', 'late'])
  expect(cache.getQueryState(availableSlotsQueryKeys.all)?.isInvalidated).toBe(true)
})

test('a block whose answer got lost is not made twice, nor changed by a corrected title', async () => {
  const { title, type, recurrenceMode, startsAt, endsAt } = block('lunch', 14)
  const make = (title: string) =>
    new MutationObserver(cache, createBlockedTimeMutation('b'))
      .mutate({ title, type, recurrenceMode, startsAt, endsAt })
      .catch(({ name }: Error) => name)
  const stored = ok([block('lunch', 14)])
  answers = [ok([]), 'lost', stored, ok([]), 'lost', stored]
  isAnswered = false
  expect([await make(title), await make(title)]).toEqual(['AxiosError', block('lunch', 14)])
  expect([await make(title), await make('late lunch')]).toEqual(['AxiosError', 'StoredBeforeError'])
})

test("a colleague's block is for those who manage everybody's", () => {
  const others = block('a', 10, { personnelId: 'mina' })
  expect(hideFromOthers(others, { personnelId: 'sara' })).toBeNull()
  expect(hideFromOthers(others, { personnelId: 'sara', canManageAll: true })).toBe(others)
  expect(hideFromOthers(others, { personnelId: 'mina' })).toBe(others)
  expect(hideFromOthers(block('a', 10), { personnelId: 'sara' })).not.toBeNull()
})
