/*
 * Checks the pure rules behind the price list: filtering, sorting, the trip through the address,
 * the category chips and paging. A small set of rows is built once with toServiceRows and shared
 * by the tests, so a change to it shifts the expected ids and labels in several of them.
 */
import { expect, test } from 'vitest'
import { takePage } from '@/shared/lib/api/pagination-meta'
import {
  listCategoryChips,
  NO_FILTERS,
  readServiceFilters,
  type ServiceListFilters,
  selectServiceRows,
  sortBy,
  toServiceFilterParams,
  toServiceRows,
} from './service-list'

/**
 * Appears twice in the data, inside its main service and as a service of its own; the second one
 * must not become a row.
 */
const refill = { id: 'refill', name: 'ترمیم ریشه', baseServiceId: 'color' }
const rows = toServiceRows([
  { id: 'gel', name: 'ژل', price: 5, category: { id: 'nails', name: 'ناخن' }, isActive: false },
  { id: 'pack', name: 'پک ۲ نفره', price: 9, description: 'VIP' },
  { id: 'color', name: 'رنگ', price: 5, category: { id: 'hair', label: 'مو' }, maintenanceServices: [refill] },
  { ...refill, isMaintenanceService: true },
])
/**
 * The default sort is by name, so a first choice of price starts ascending; a second call with
 * byPrice turns it round.
 */
const byPrice = sortBy('price', NO_FILTERS.sort)

// The search for the refill's name finds its main service. In both price orders 'gel' stays before
// 'color': they cost the same, and a stable sort keeps the order of the input.
test.each<[Partial<ServiceListFilters>, string[]]>([
  [{}, ['pack', 'color', 'gel']],
  [{ status: 'active' }, ['pack', 'color']],
  [{ status: 'inactive' }, ['gel']],
  [{ category: 'hair' }, ['color']],
  [{ category: '__uncategorized__' }, ['pack']],
  [{ search: ' ریشه ' }, ['color']],
  [{ search: 'ناخن' }, ['gel']],
  [{ search: 'vip' }, ['pack']],
  [{ search: '2' }, ['pack']],
  [{ sort: byPrice }, ['gel', 'color', 'pack']],
  [{ sort: sortBy('price', byPrice) }, ['pack', 'gel', 'color']],
])('the list under %j', (filters, expected) => {
  expect(selectServiceRows(rows, { ...NO_FILTERS, ...filters }).map(({ id }) => id)).toEqual(expected)
})

test('the address keeps what is chosen, and an unknown choice in it filters nothing', () => {
  // The search is left out because readServiceFilters does not return it.
  const { search: _, ...unfiltered } = NO_FILTERS
  const chosen = { status: 'inactive', category: 'nails', sort: sortBy('price', byPrice) } as const
  for (const filters of [chosen, unfiltered])
    expect(readServiceFilters(new URLSearchParams(toServiceFilterParams(filters)))).toEqual(filters)
  expect(readServiceFilters(new URLSearchParams('status=x&sort=x'))).toEqual(unfiltered)
})

test('a service that has lost its name can be found', () => {
  expect(toServiceRows([{ id: 'gel', name: '' }])[0]?.name).toBe('بدون نام')
})

test('chips stand between "all" and "no category", and only where there is a choice', () => {
  expect(listCategoryChips(rows).map(({ label }) => label)).toEqual(['همه', 'مو', 'ناخن', 'بدون دسته‌بندی'])
  // One row means one category, so there is nothing to choose and not even the chip for all is
  // made.
  expect(listCategoryChips(rows.slice(0, 1))).toEqual([])
})

test('a last page that has run empty gives way to the one before', () => {
  const numbers = Array.from({ length: 21 }, (_, index) => index)
  expect(takePage(numbers, 3, 10).items).toEqual([20])
  expect(takePage(numbers.slice(0, 20), 3, 10)).toMatchObject({ items: numbers.slice(10, 20), pagination: { page: 2 } })
})
