/*
 * Checks how catalogue items are ordered, where a custom service goes by default, and which source
 * wins when a service's category is resolved.
 */
import { expect, test } from 'vitest'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { flattenCatalogItems, pickDefaultCustomCategoryId, resolveServiceCategory } from './service-catalog'

const item = (id: string, sortOrder: number) => ({ id, name: id, sortOrder })
const nails = { id: 'nails', name: 'ناخن', sortOrder: 9, items: [item('gel', 1)] }
const rest = { id: 'rest', name: 'سایر', sortOrder: 5, items: [] }
const hair = { id: 'hair', name: 'مو', sortOrder: 1, items: [item('dry', 2), item('cut', 1)] }
/**
 * The array runs 9, 5, 1 by sortOrder, so without the sort of categories gel would come first.
 */
const categories = [nails, rest, hair]

test('items come in the order of their categories, then in their own', () => {
  expect(flattenCatalogItems(categories).map(({ id }) => id)).toEqual(['cut', 'dry', 'gel'])
})

test('a custom service goes into the category without items, else into the last', () => {
  // Rest wins as the only category without items, although nails sorts later; without rest, nails
  // (9) comes after hair (1).
  expect([categories, [nails, hair], []].map(pickDefaultCustomCategoryId)).toEqual(['rest', 'nails', undefined])
})

// The second row gives two hints at once: cut belongs to hair, and that beats the category id
// nails.
test.each<[string, Partial<Service>, string, string]>([
  ['its own', { category: { id: 'nails', label: 'ناخن' }, sourceCatalogItemId: 'cut' }, 'nails', 'ناخن'],
  ["its catalogue item's", { category: null, categoryId: 'nails', sourceCatalogItemId: 'cut' }, 'hair', 'مو'],
  ['one named by id', { categoryId: 'nails' }, 'nails', 'ناخن'],
  ['one that the catalogue lacks', { category: { id: 'old', name: 'قدیمی' } }, 'old', 'قدیمی'],
  ['an id that the catalogue lacks', { categoryId: 'old' }, 'old', ''],
  ['none', {}, '', ''],
])('the category that a form opens with: %s', (_, service, id, name) => {
  expect(resolveServiceCategory({ id: 's', name: 's', ...service }, categories)).toEqual({ id, name })
})
