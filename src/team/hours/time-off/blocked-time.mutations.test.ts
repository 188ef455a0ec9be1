import { MutationObserver, QueryClient } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { changeBlockedTimeMutation } from './blocked-time.mutations'
import { blockedTimesQueryKeys } from './blocked-times.query'

const moved = {
  id: 'gym',
  title: 'باشگاه',
  type: 'time_range',
  recurrenceMode: 'once',
  startsAt: '2026-05-13T09:30:00.000Z',
  endsAt: '2026-05-13T10:30:00.000Z',
  isActive: true,
}
let stored: FakeAnswer = ok(moved)
const service = installFakeService(apiClient.instance, {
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
const endAt = (endTime: string) =>
  new MutationObserver(cache, changeBlockedTimeMutation('b', 'gym')).mutate({ endTime })

test('who lengthens a blocked time leaves it on the day to which a colleague has moved it', async () => {
  await endAt('15:00')
  expect(service.requests.at(-1)?.body).toEqual({ endsAt: '2026-05-13T11:30:00.000Z' })
})

test('a blocked time that already is as wanted is not written', async () => {
  expect(await endAt('14:00')).toEqual(moved)
  expect(service.requests.at(-1)?.method).toBe('GET')
})

test('a blocked time that a colleague has removed leaves the list', async () => {
  cache.setQueryData(blockedTimesQueryKeys.list('b'), [moved])
  stored = { status: 404 }
  await expect(endAt('15:00')).rejects.toThrow()
  expect(cache.getQueryState(blockedTimesQueryKeys.list('b'))?.isInvalidated).toBe(true)
})
