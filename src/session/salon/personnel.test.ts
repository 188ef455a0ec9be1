/*
 * Runs the team's mutations against a fake service and a real query cache, and checks the name
 * helpers and the reading of permission codes. The fake handlers store writes in `serviceIds` and
 * `note`, which the tests then inspect. Only the cache is cleared between tests, so the stored
 * services carry over and the order of the tests matters.
 */
import { MutationObserver, QueryClient } from '@tanstack/react-query'
import { afterEach, expect, test } from 'vitest'
import type { BusinessPersonnel, PersonnelChanges, PersonnelUser } from '@/shared/lib/api/openapi/records/personnel'
import type { Ticks } from '@/shared/ticks'
import { apiClient } from '../api-client'
import { type FakeAnswer, type FakeRequest, installFakeService, ok } from '../fake-service'
import { assignableStaffQueryKeys, availableSlotsQueryKeys } from '../query-keys'
import { changeAssignedServicesMutation, deletePersonnelMutation, updatePersonnelMutation } from './personnel.mutations'
import { personnelListQueryKeys, personnelQueryKeys, readPermissionCodes } from './personnel.query'
import { getPersonnelDisplayName, getPersonnelInitials, isBusinessOwnerPersonnel } from './personnel-names'

/**
 * The account id derives from the record id: "a" belongs to "user-a". Passing `{}` gives an
 * account with nothing but that id, while leaving `person` out gives a record without an account.
 */
const member = (id: string, person?: Partial<PersonnelUser>, owner?: PersonnelUser): BusinessPersonnel => ({
  id,
  businessId: 'b',
  isActive: true,
  createdAt: '2026-01-01T00:00:00Z',
  member: person && { id: `user-${id}`, ...person },
  owner,
})

test.each<[Partial<PersonnelUser> | undefined, string, string]>([
  [{ name: ' سارا  امینی راد ' }, 'سارا  امینی راد', 'س\u200cا'],
  [{ name: 'نگار' }, 'نگار', 'ن\u200cگ'],
  [{ name: ' ', email: 'sara@rose.ir' }, 'sara@rose.ir', 'S'],
  [{ phone: '09120000000' }, '09120000000', '?'],
  [undefined, 'Unknown', '?'],
])('%j is called %s, in short %s', (person, name, initials) => {
  // Outer spaces go, but the double space inside the first name stays.
  expect(getPersonnelDisplayName(member('a', person))).toBe(name)
  // Two Persian initials are expected with a zero-width non-joiner between them, which stops the
  // letters from joining. A single word gives its first two letters, an email one capital, and a
  // phone number only a question mark.
  expect(getPersonnelInitials(member('a', person))).toBe(initials)
})

test('the owner is known by the id of their account', () => {
  const owner = { id: 'user-a', name: 'مینا' }
  expect(isBusinessOwnerPersonnel(member('a', {}, owner))).toBe(true)
  expect(isBusinessOwnerPersonnel(member('b', {}, owner))).toBe(false)
  // The record names no owner here, so the id given as second argument decides.
  expect(isBusinessOwnerPersonnel(member('b', {}), 'user-b')).toBe(true)
  // Neither an account nor an owner is present; two missing ids must not count as a match.
  expect(isBusinessOwnerPersonnel(member('b'))).toBe(false)
  expect(getPersonnelDisplayName(member('b', undefined, owner))).toBe('مینا')
})

/**
 * By default a failed mutation is repeated once after 20 ms. That pause leaves room for a later
 * write to overtake the repeated one, which the last-entry test needs.
 */
const cache = new QueryClient({ defaultOptions: { mutations: { retry: 1, retryDelay: 20 } } })
afterEach(() => cache.clear())
let serviceIds = ['cut', 'colour']
let note: string | null | undefined
let isLineLost = false
/** Loses the next write once the line is lost. */
const unlessLost =
  (store: (body: unknown) => void) =>
  ({ body }: FakeRequest): FakeAnswer => {
    // The flag is lowered before answering, so exactly one write is lost and its repetition gets
    // through. The lost body isn't stored.
    if (isLineLost) {
      isLineLost = false
      return 'lost'
    }
    store(body)
    return ok()
  }
installFakeService(apiClient.instance, {
  'PATCH /v1/business/b/personnel/a': unlessLost((body) => (note = (body as PersonnelChanges).notes)),
  'DELETE /v1/business/b/personnel/a': () => ok(),
  'GET /v1/business/b/personnel/a': () => ok({ ...member('a'), assignedServices: serviceIds.map((id) => ({ id })) }),
  'PUT /v1/business/b/personnel/a/services': unlessLost((body) => {
    serviceIds = (body as { serviceIds: string[] }).serviceIds
  }),
})

test('a change of the team shows on all its lists; whatever follows from it is read again', async () => {
  // Two differently filtered pages of the same business, to show that a change isn't limited to
  // one key.
  const pages = [{}, { isActive: true, page: 2 }].map((filters) => personnelListQueryKeys.byBusiness('b', filters))
  const elsewhere = personnelListQueryKeys.byBusiness('c')
  const [detail, colleague] = [personnelQueryKeys.detail('b', 'a'), personnelQueryKeys.detail('b', 'd')]
  for (const queryKey of [...pages, elsewhere]) cache.setQueryData(queryKey, { items: [member('a'), member('d')] })
  // The colleague's entry holds the same record as filler; only its state is looked at later.
  for (const queryKey of [detail, colleague]) cache.setQueryData(queryKey, member('a'))
  for (const { all } of [assignableStaffQueryKeys, availableSlotsQueryKeys]) cache.setQueryData(all, [])

  const target = { businessId: 'b', personnelId: 'a' }
  // The observer runs the mutation as a component would, without rendering one.
  await new MutationObserver(cache, updatePersonnelMutation(target.businessId, target.personnelId)).mutate({
    isActive: false,
  })
  const changed = { ...member('a'), isActive: false }
  // The changed member stays even on the page filtered by active members; the cached record is
  // altered in place until the list is read again.
  for (const page of pages) expect(cache.getQueryData(page)).toEqual({ items: [changed, member('d')] })
  expect(cache.getQueryData(detail)).toEqual(changed)
  expect(cache.getQueryData(elsewhere)).toEqual({ items: [member('a'), member('d')] })
  // No query is being observed, so invalidation starts no fetch and the mark is still there to
  // check.
  for (const queryKey of [...pages, detail, colleague, assignableStaffQueryKeys.all, availableSlotsQueryKeys.all]) {
    expect(cache.getQueryState(queryKey)?.isInvalidated).toBe(true)
  }

  await new MutationObserver(cache, deletePersonnelMutation).mutate(target)
  for (const page of pages) expect(cache.getQueryData(page)).toEqual({ items: [member('d')] })
  // The deleted member's detail is removed, not just marked stale, while the colleague's entry
  // remains.
  expect(cache.getQueryState(detail)).toBeUndefined()
  expect(cache.getQueryState(colleague)).toBeDefined()
})

const writeNote = (notes: string) => new MutationObserver(cache, updatePersonnelMutation('b', 'a')).mutate({ notes })
const tick = (ticks: Ticks) => new MutationObserver(cache, changeAssignedServicesMutation('b', 'a')).mutate(ticks)

test('services that are ticked side by side are all kept', async () => {
  // Starting from cut and colour, the first change leaves colour and the second adds nails. Had
  // both started from the same list, the second write would have brought cut back.
  await Promise.all([tick({ cut: false }), tick({ nails: true })])
  expect(serviceIds).toEqual(['colour', 'nails'])
})

test('what was entered last stays, also when an earlier request has to be repeated', async () => {
  // The older note is lost and has to be repeated; if the newer one went out meanwhile, the
  // repetition would overwrite it.
  isLineLost = true
  await Promise.all([writeNote('older'), writeNote('newer')])
  expect(note).toBe('newer')
  // Starts from the colour and nails left by the previous test. The lost tick must be repeated
  // before the untick, or cut would end up in the list.
  isLineLost = true
  await Promise.all([tick({ cut: true }), tick({ cut: false })])
  expect(serviceIds).not.toContain('cut')
})

test('permission codes are read from either form of the answer', () => {
  expect(readPermissionCodes(['a', 1])).toEqual(['a'])
  expect(readPermissionCodes({ permissionKeys: ['a', null] })).toEqual(['a'])
  // A string under `permissionKeys` must give an empty list, not be taken as one code.
  for (const data of [{}, null, 'a', { permissionKeys: 'a' }]) expect(readPermissionCodes(data)).toEqual([])
})
