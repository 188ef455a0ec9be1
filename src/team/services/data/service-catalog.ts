import type { Service, ServiceCatalogCategory, ServiceCatalogItem } from '@/shared/lib/api/openapi/records/services'
import { getCategoryName } from '@/shared/service-category'

type Categories = readonly ServiceCatalogCategory[]

export interface FlatCatalogItem extends ServiceCatalogItem {
  categoryId: string
  categoryName: string
}

export const inSortOrder = <Entry extends { sortOrder: number }>(entries: readonly Entry[]): Entry[] =>
  [...entries].sort((a, b) => a.sortOrder - b.sortOrder)

export const flattenCatalogItems = (categories: Categories): FlatCatalogItem[] =>
  inSortOrder(categories).flatMap(({ id, name, items = [] }) =>
    inSortOrder(items).map((item) => ({ ...item, categoryId: id, categoryName: name })),
  )

/** The catalogue's items that the business already has. */
export const collectCatalogSourceIds = (services: readonly Service[]): Set<string> =>
  new Set(services.flatMap(({ sourceCatalogItemId }) => sourceCatalogItemId?.trim() || []))

/** A category without items of its own is the catalogue's place for all the rest. */
export function pickDefaultCustomCategoryId(categories: Categories): string | undefined {
  const empty = categories.filter(({ items = [] }) => items.length === 0)
  return inSortOrder(empty.length > 0 ? empty : categories).at(-1)?.id
}

interface Category {
  id: string
  name: string
}

const findCatalogCategoryOfItem = (categories: Categories, itemId: string | undefined) =>
  categories.find(({ items }) => items.some(({ id }) => id === itemId))

/** The category that a service's form opens with; id and name are empty when it has none. */
export function resolveServiceCategory(service: Service, categories: Categories): Category {
  const own = { id: service.category?.id.trim() ?? '', name: getCategoryName(service) ?? '' }
  if (categories.some(({ id }) => id === own.id)) return own
  const [itemId, bareId = ''] = [service.sourceCatalogItemId?.trim(), service.categoryId?.trim()]
  const listed = findCatalogCategoryOfItem(categories, itemId) ?? categories.find(({ id }) => id === bareId)
  // What the catalogue doesn't know is kept: an empty choice would be saved as "no category".
  return listed ? { id: listed.id, name: listed.name } : { ...own, id: own.id || bareId }
}
