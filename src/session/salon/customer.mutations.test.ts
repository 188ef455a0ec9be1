/*
 * Runs the customer writes against a fake service and a real query cache, and looks at what the
 * cache holds afterwards. Business `b` answers normally, while business `c` loses each answer to a
 * new customer, so the repeat of a write can be tried. The cache is shared by the tests and
 * emptied after each one. The last tests cover reads that overlap with a write or follow it, and
 * how a search enters the key.
 */
import { MutationObserver, QueryClient, QueryObserver } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import '@/texts/customers'
import { toast } from '@/ui/toasts/toast'
import { apiClient } from '../api-client'
import { installFakeService, ok } from '../fake-service'
import {
  appointmentDetailQueryKeys,
  appointmentsQueryKeys,
  customerKeys,
  maintenanceDueKey,
  UNRESOLVED_APPOINTMENTS_QUERY_KEY,
} from '../query-keys'
import {
  createCustomerMutation,
  NotClearedError,
  removeCustomerMutation,
  updateCustomerMutation,
} from './customer.mutations'
import { customersListQuery, customersQueryKeys } from './customers-list.query'

vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn(), warning: vi.fn() } }))

const sara: Customer = { id: 'sara', name: 'سارا', isVip: false, createdAt: '2026-01-01T00:00:00Z' }
const mina: Customer = { ...sara, id: 'mina', name: 'مینا' }
const renamed = { ...sara, name: 'سارا امینی' }

/**
 * Seeded data counts as fresh for a minute, so an observer that mounts on it does not fetch by
 * itself.
 */
const cache = new QueryClient({ defaultOptions: { queries: { staleTime: 60_000, retry: false } } })
afterEach(() => cache.clear())

/** Of a business whose answers to a new customer get lost. */
const directory: Customer[] = []
/**
 * The handler for `c` reads `directory` at each call, so a test changes what the service has
 * stored by changing that array in place.
 */
const service = installFakeService(apiClient.instance, {
  'GET /v1/business/c/customers': () => ok(directory),
  'POST /v1/business/c/customers': () => 'lost',
  'POST /v1/business/b/customers': () => ok(sara),
  'PATCH /v1/business/b/customers/sara': () => ok(renamed),
  'DELETE /v1/business/b/customers/sara': () => ok(),
})

/**
 * The second list is a search for another name. The patch does not look at the search, so a new
 * customer is expected there too until the list is read again.
 */
const lists = [customersQueryKeys.list('b', 1, 10, ''), customersQueryKeys.list('b', 1, 5, 'مینا')]
const othersList = customersQueryKeys.list('c', 1, 10, '')
const visits = [
  appointmentsQueryKeys.list({ businessId: 'b' }),
  [...UNRESOLVED_APPOINTMENTS_QUERY_KEY, 'list', 'b'],
  appointmentDetailQueryKeys.byId('b', 'visit'),
  maintenanceDueKey('b'),
]
const isStale = (queryKey: readonly unknown[]) => cache.getQueryState(queryKey)?.isInvalidated

/**
 * Both businesses get the same rows, so a write to `b` that leaked into the list of `c` would
 * show.
 */
function hold(...data: Customer[]) {
  const meta = { page: 1, limit: 10, totalPages: 1, totalItems: data.length }
  for (const queryKey of [...lists, othersList]) cache.setQueryData(queryKey, { data, meta })
  for (const queryKey of visits) cache.setQueryData(queryKey, {})
}

// Each row gives the name of the case, the rows held before, the write, the rows expected after
// it, and whether entries about visits must go stale. A new customer has no visits yet, hence
// false for the first.
test.each([
  [
    'created',
    [mina],
    () =>
      new MutationObserver(cache, createCustomerMutation('b')).mutate({
        name: 'سارا',
        phone: '09120000000',
      }),
    [sara, mina],
    false,
  ],
  [
    'changed',
    [sara, mina],
    () => new MutationObserver(cache, updateCustomerMutation('b', 'sara')).mutate({ name: renamed.name }),
    [renamed, mina],
    true,
  ],
  [
    'removed',
    [sara, mina],
    () => new MutationObserver(cache, removeCustomerMutation('b')).mutate('sara'),
    [mina],
    true,
  ],
])(
  'a %s customer shows at once on every list of the business, which is then read again',
  async (_, before, write, after, touchesVisits) => {
    hold(...before)
    await write()
    for (const queryKey of lists) {
      // The patch changes rows, not the paging: after the creation two customers stand beside a
      // `totalItems` of 1, which the next read replaces.
      expect(cache.getQueryData(queryKey)).toMatchObject({ data: after, meta: { totalItems: before.length } })
      expect(isStale(queryKey)).toBe(true)
    }
    expect(cache.getQueryData(othersList)).toMatchObject({ data: before })
    expect(isStale(othersList)).toBe(false)
    expect(visits.map(isStale)).toEqual(visits.map(() => touchesVisits))
    // For the removed customer `find` gives undefined, so this also checks that no detail entry is
    // left with data.
    expect(cache.getQueryData(customerKeys.detail('b', 'sara'))).toEqual(after.find(({ id }) => id === 'sara'))
  },
)

test('a customer whose answer got lost is found by her name and number, and neither added twice nor changed', async () => {
  const phone = '09120000000'
  const add = (more?: object) =>
    new MutationObserver(cache, createCustomerMutation('c')).mutate({ name: sara.name, phone, ...more })
  // Two near misses: one has the same number under another name, the other the same name with
  // another number. Neither may be taken for the customer who was asked for, so the first try
  // still fails with the lost answer.
  directory.push({ ...mina, phone }, { ...sara, id: 'namesake', phone: '09350000000' })
  await expect(add()).rejects.toThrow('Network Error')
  // The same number in its international form, so it is found only if both sides are brought to
  // one form before they are compared.
  directory.push({ ...sara, phone: '+989120000000' })
  expect(await add()).toMatchObject({ id: 'sara' })
  directory.splice(0)
  await expect(add()).rejects.toThrow('Network Error')
  directory.push({ ...sara, phone })
  // The customer is stored, but without the notes asked for this time. The write is refused and a
  // warning leads to her page, instead of changing her silently.
  await expect(add({ notes: 'حساسیت به رنگ' })).rejects.toThrow('stored')
  expect(vi.mocked(toast.warning).mock.lastCall).toEqual([
    expect.stringContaining('«سارا» (۰۹۱۲۰۰۰۰۰۰۰)'),
    expect.objectContaining({ opens: '/customers/sara' }),
  ])
  // Four tries, two requests: the first and the third were sent, while the second and the fourth
  // found her in the list.
  expect(service.count('POST /v1/business/c/customers')).toBe(2)
})

test('a field that the service did not clear is no success', async () => {
  const clear = (field: string) =>
    new MutationObserver(cache, updateCustomerMutation('b', 'sara')).mutate({ [field]: null })
  // The service answers both requests with the same record. It still has a name, so clearing that
  // has failed; it has no email, so clearing that has worked.
  await expect(clear('name')).rejects.toThrow(NotClearedError)
  expect(await clear('email')).toEqual(renamed)
})

test('a removed customer is never asked for again, and is forgotten when the page closes', async () => {
  const asked: string[] = []
  const queryKey = customerKeys.detail('b', 'sara')
  const profile = { queryKey, queryFn: async () => asked.push('sara') }
  // Any value will do here; it keeps the observer from fetching when it subscribes, so `asked`
  // records only what follows the removal.
  cache.setQueryData(queryKey, 0)
  const page = new QueryObserver(cache, profile)
  const close = page.subscribe(() => {})
  await new MutationObserver(cache, removeCustomerMutation('b')).mutate('sara')
  // Stands for a render of the page while it is still open. If the entry had already been dropped
  // from the cache, setting the options would build it anew and fetch.
  page.setOptions(profile)
  expect(asked).toEqual([])
  close()
  expect(cache.getQueryCache().find({ queryKey })).toBeUndefined()
})

test('a list that was on its way when the customer was written is read again', async () => {
  // The first read takes the old list and waits, since one answer is left after it; the second
  // takes the last answer and returns at once.
  const answers = [[mina], [sara, mina]]
  let release = () => {}
  const queryFn = async () => {
    const data = answers.shift() ?? []
    if (answers.length > 0) await new Promise<void>((resolve) => (release = resolve))
    return { data, meta: undefined }
  }
  const page = new QueryObserver(cache, { ...customersListQuery('b'), queryFn })
  const close = page.subscribe(() => {})
  await new MutationObserver(cache, createCustomerMutation('b')).mutate({
    name: 'سارا',
    phone: '09120000000',
  })
  // The old answer arrives only after the write is done. If it were kept as the result, the page
  // would go on showing one customer.
  release()
  await expect.poll(() => page.getCurrentResult().data?.data).toEqual([sara, mina])
  close()
})

test('a search of blanks is none', () => {
  expect(customersListQuery('b', { search: '  ' }).queryKey).toEqual(customersListQuery('b').queryKey)
  expect(customersListQuery('b', { search: ' مینا ' }).queryKey).toContain('مینا')
})
