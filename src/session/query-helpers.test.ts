/*
 * These tests run the cache helpers and key builders against a real QueryClient, with no network
 * and no rendering. Each cache test seeds entries by hand, calls a helper that matches entries by
 * key prefix, and reads the result back. Every test builds its own client, so no state passes
 * between them.
 */
import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import {
  isBusinessQueryEnabled,
  removeFromPagedCache,
  upsertIntoListCache,
  upsertIntoPagedCache,
} from './query-helpers'
import { assignableStaffQueryKeys, servicesQueryKeys } from './query-keys'
import { addToBusinessList, businessesQuery, removeSessionQueries, toWorkspaceSummary } from './shared-queries'

test('a written record replaces itself in every cached list, or joins it at the wanted end', () => {
  const cache = new QueryClient()
  cache.setQueryData(['list', 1], [{ id: 'a' }, { id: 'b' }])
  // This list lacks `b`, so the same call that replaces in place above has to append here.
  cache.setQueryData(['list', 2], [{ id: 'c' }])
  const renamed = { id: 'b', name: 'new' }
  upsertIntoListCache(cache, ['list'], renamed)
  expect(cache.getQueryData(['list', 1])).toEqual([{ id: 'a' }, { id: 'b', name: 'new' }])
  expect(cache.getQueryData(['list', 2])).toEqual([{ id: 'c' }, { id: 'b', name: 'new' }])

  cache.setQueryData(['pages', 1], { data: [{ id: 'a' }], meta: 7 })
  // A page without a `data` array must come through both calls below untouched, rather than gain a
  // list or throw.
  cache.setQueryData(['pages', 2], { meta: 7 })
  upsertIntoPagedCache(cache, ['pages'], { id: 'b' }, { prepend: true })
  expect(cache.getQueryData(['pages', 1])).toEqual({ data: [{ id: 'b' }, { id: 'a' }], meta: 7 })
  removeFromPagedCache(cache, ['pages'], 'a')
  expect(cache.getQueryData(['pages', 1])).toEqual({ data: [{ id: 'b' }], meta: 7 })
  expect(cache.getQueryData(['pages', 2])).toEqual({ meta: 7 })
})

test('questions about a business wait for a signed-in user and a business', () => {
  expect(isBusinessQueryEnabled({ isAuthenticated: true, businessId: 'b' })).toBe(true)
  // A blank id is trimmed before the check, so even an explicit `enabled: true` can't open the
  // gate.
  expect(isBusinessQueryEnabled({ isAuthenticated: true, businessId: ' ', enabled: true })).toBe(false)
  expect(isBusinessQueryEnabled({ isAuthenticated: false, businessId: 'b', enabled: true })).toBe(false)
  expect(isBusinessQueryEnabled({ isAuthenticated: true, businessId: 'b', enabled: false })).toBe(false)
})

test('equal questions share a key', () => {
  const { byCart } = assignableStaffQueryKeys
  // The ids are sorted in a copy and joined, so both carts give `1,2,3` and share one cache entry.
  expect(byCart('b', ['3', '1', '2'])).toEqual(byCart('b', ['1', '2', '3']))
  // A blank location trims to nothing and falls back to `all`, just as a left-out one does.
  expect(servicesQueryKeys.byBusiness('b', { locationId: ' ' })).toEqual(servicesQueryKeys.byBusiness('b'))
})

test('a new business is in the list before it is chosen, and nothing of a user stays behind', async () => {
  const cache = new QueryClient()
  const rose = toWorkspaceSummary({ id: 'rose', name: 'Rose' })
  cache.setQueryData(businessesQuery.queryKey, [rose])
  addToBusinessList(cache, toWorkspaceSummary({ id: 'lily', name: 'Lily' }, { access: 'member', isOwner: false }))
  // Adding a business that is already listed must neither double it nor move it.
  addToBusinessList(cache, rose)
  expect(cache.getQueryData(businessesQuery.queryKey)?.map(({ id }) => id)).toEqual(['rose', 'lily'])
  removeSessionQueries(cache)
  // The cache is asked for its entries, not their data, so a query merely marked stale would still
  // fail this.
  expect(cache.getQueryCache().getAll()).toEqual([])
})
