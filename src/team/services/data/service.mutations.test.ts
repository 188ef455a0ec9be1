/*
 * Runs the service mutations against a faked API and a real QueryClient, then checks which writes
 * went out, what the cached lists hold and what onStored was given. The cache, the request log,
 * the answers and the stored service are shared by the tests and set back before each one. A test
 * steers the outcome by changing answers or listed before it saves; the answer 'lost' makes a call
 * fail.
 */
import { MutationObserver, QueryClient } from '@tanstack/react-query'
import { beforeEach, expect, test } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { availableSlotsQueryKeys, servicesQueryKeys } from '@/session/query-keys'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import {
  createServiceMutation,
  deleteServiceMutation,
  PartlySavedError,
  type ServiceCreation,
  type StoredService,
  updateServiceMutation,
} from './service.mutations'

const BASE = '/v1/business/b'
const cut: Service = { id: 'cut', name: 'کوتاهی', duration: 45, price: 100 }
const refill: Service = { id: 'refill', name: 'ترمیم', baseServiceId: 'cut' }

const cache = new QueryClient()
const main = servicesQueryKeys.byBusiness('b')
const withFollowUps = servicesQueryKeys.byBusiness('b', { includeMaintenances: true })
const othersList = servicesQueryKeys.byBusiness('c')
const read = (key: readonly unknown[]) => cache.getQueryData<Service[]>(key) ?? []
const ids = (key: readonly unknown[]) => read(key).map(({ id }) => id)

let answers: Record<'post' | 'patch' | 'detail', FakeAnswer>
/** What the salon has, whoever added it. */
let listed: Service[]
const { requests } = installFakeService(apiClient.instance, {
  [`GET ${BASE}/services`]: () => ok(listed),
  [`POST ${BASE}/services`]: () => {
    // A POST that gets through joins the list that GET returns, so a later look-up can find it; a
    // lost one leaves no trace there.
    if (answers.post !== 'lost') listed = [...listed, refill]
    return answers.post
  },
  [`POST ${BASE}/services/from-catalog`]: () => ok(cut),
  [`PATCH ${BASE}/services/cut`]: () => answers.patch,
  [`GET ${BASE}/services/cut`]: () => answers.detail,
  [`DELETE ${BASE}/services/cut`]: () => ok(),
  [`DELETE ${BASE}/services/refill`]: () => ok(),
})
const writes = () => requests.filter(({ method }) => method !== 'GET').map(({ method, body }) => [method, body])

let stored: StoredService | undefined
function save(target: ServiceCreation['target'], fields: ServiceCreation['fields']) {
  // Each call replaces the last, so after a failed try this is what the next one starts from.
  const onStored = (service: StoredService) => {
    stored = service
  }
  return new MutationObserver(cache, createServiceMutation('b')).mutate({ target, fields, staff: null, onStored })
}

function hold(parents: Service[], followUps: Service[] = []) {
  cache.setQueryData(main, parents)
  cache.setQueryData(withFollowUps, [...parents, ...followUps])
}

beforeEach(() => {
  cache.clear()
  cache.setQueryData(othersList, [])
  hold([])
  // The log is emptied in place, because writes() reads this same array.
  requests.length = 0
  stored = undefined
  listed = []
  answers = { post: ok(refill), patch: ok(), detail: ok(cut) }
})

const fromCatalog = { name: cut.name, catalogItemId: 'item' }

test('an item of the catalogue that keeps its duration is one write', async () => {
  // The catalogue's POST answers with cut, whose duration is 45 already, so nothing is left to
  // patch.
  await save(fromCatalog, { duration: 45, price: 100 })
  expect(writes()).toEqual([['POST', { catalogItemId: 'item', price: 100 }]])
})

test('when the duration fails the service is listed, and the next try sends only what is missing', async () => {
  answers.patch = 'lost'
  // The record comes with 45 and 60 is wanted, so a PATCH follows and is lost. The service was put
  // in the cache before that, hence cut in the main list.
  await expect(save(fromCatalog, { duration: 60, price: 100 })).rejects.toBeInstanceOf(PartlySavedError)
  expect(ids(main)).toEqual(['cut'])

  // The lost change may have been carried out, so going back to the first duration has to be sent too.
  answers.patch = ok()
  // What stored is known to hold is now only the price of 100, so 45 counts as missing and is
  // sent, though the record came with 45.
  await save(stored ?? fromCatalog, { duration: 45, price: 100 })
  expect(writes().slice(1)).toEqual([
    ['PATCH', { duration: 60 }],
    ['PATCH', { duration: 45 }],
  ])
})

test('a new follow-up leaves out what is empty, and joins only the lists that it belongs to', async () => {
  hold([cut])
  cache.setQueryData(availableSlotsQueryKeys.all, [])
  await save({ name: refill.name, baseServiceId: 'cut' }, { name: refill.name, description: '', categoryId: null })
  expect(writes()).toEqual([['POST', { name: refill.name, baseServiceId: 'cut' }]])
  // The main list skips the follow-up, and the list that holds follow-ups gets it in front.
  expect([ids(main), ids(withFollowUps), ids(othersList)]).toEqual([['cut'], ['refill', 'cut'], []])
  expect(read(main)[0]?.maintenanceServices).toMatchObject([{ id: 'refill' }])
  expect(cache.getQueryState(availableSlotsQueryKeys.all)?.isInvalidated).toBe(true)
})

test('the same new service, sent twice when the connection returns, is stored once', async () => {
  const press = () => save({ name: refill.name, baseServiceId: 'cut' }, { name: refill.name })
  await Promise.all([press(), press()])
  expect(writes().filter(([method]) => method === 'POST')).toHaveLength(1)
})

test('a service that a colleague has just added under the same name is not taken for one that never arrived', async () => {
  // Name and parent equal those of the new service, so the look-up's filter matches this record
  // too.
  listed = [{ ...refill, id: 'hers' }]
  answers.post = 'lost'
  await expect(save({ name: refill.name, baseServiceId: 'cut' }, { name: refill.name })).rejects.toThrow()
  expect(stored).toBeUndefined()
})

test('a change has succeeded even if it can not be read back', async () => {
  hold([cut])
  answers.detail = 'lost'
  await new MutationObserver(cache, updateServiceMutation('b', 'cut')).mutate({ isActive: false })
  // With the detail unreadable, the change is laid over the cut that the lists hold.
  expect(read(main)).toMatchObject([{ ...cut, isActive: false }])
})

test('what a change touches is read again, also if nothing is known of the service', async () => {
  cache.setQueryData(availableSlotsQueryKeys.all, [])
  answers.detail = 'lost'
  // The lists are empty and the detail is lost, so there is no record to put and the keys are only
  // marked stale.
  await new MutationObserver(cache, updateServiceMutation('b', 'cut')).mutate({ duration: 60 })
  expect(cache.getQueryState(availableSlotsQueryKeys.all)?.isInvalidated).toBe(true)
})

test.each([
  [refill, [{ id: 'cut', maintenanceServices: [] }]],
  [cut, []],
])('a removed service leaves its parent, and takes its follow-ups along: $id', async (service, left) => {
  // Deleting refill leaves cut with an empty summary list; deleting cut takes refill too, whose
  // baseServiceId is cut.
  hold([{ ...cut, maintenanceServices: [{ ...refill, baseServiceId: 'cut' }] }], [refill])
  await new MutationObserver(cache, deleteServiceMutation('b', service)).mutate()
  expect(read(withFollowUps)).toMatchObject(left)
})
