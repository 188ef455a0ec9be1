/*
 * Checks how the three partial lists become one and who may see a colleague's block. The first
 * test feeds a fake service from a queue, one answer for each request; the second calls
 * hideFromOthers directly and needs no service.
 */
import { expect, test } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { fetchAllBlockedTimes, hideFromOthers } from './blocked-times.query'

/**
 * The day goes into the date as it is, so it needs two digits: 5 would give "2026-03-5".
 */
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
// Each fetch takes three answers, one for each recurrence mode; once the queue is empty, a request
// counts as lost.
installFakeService(apiClient.instance, {
  'GET /v1/business/b/blocked-times': () => answers.shift() ?? 'lost',
})

test('blocked times are one list, each once; what can not be read is left out unless it is everything', async () => {
  const titles = async () => (await fetchAllBlockedTimes('b')).map(({ title }) => title)
  // Block "a" comes twice. The later copy replaces the earlier but keeps its place, hence "later"
  // first; "c" starts earliest and still stands last, because sorting is left to the query's
  // select.
  answers = [ok([block('a', 12), block('b', 11)]), ok([block('a', 12, { title: 'later' })]), ok([block('c', 10)])]
  expect(await titles()).toEqual(['later', 'b', 'c'])
  answers = [ok([block('a', 12)]), 'lost', { status: 500 }]
  expect(await titles()).toEqual(['a'])
  answers = ['lost', 'lost', 'lost']
  await expect(fetchAllBlockedTimes('b')).rejects.toThrow()
})

test("a colleague's block is for those who manage everybody's", () => {
  const others = block('a', 10, { personnelId: 'mina' })
  expect(hideFromOthers(others, { personnelId: 'sara' })).toBeNull()
  expect(hideFromOthers(others, { personnelId: 'sara', canManageAll: true })).toBe(others)
  expect(hideFromOthers(others, { personnelId: 'mina' })).toBe(others)
  // A block without a member belongs to nobody in particular, so nobody is refused it.
  expect(hideFromOthers(block('a', 10), { personnelId: 'sara' })).not.toBeNull()
})
