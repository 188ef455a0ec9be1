/*
 * Holds the rules of the price list apart from its components. Raw services become rows with every
 * gap filled, and filtering, searching, sorting and the chips rely on those filled values. The
 * filters travel to the address and back through a pair of functions that must stay in step: what
 * one writes, the other has to read as the same choice. NO_FILTERS is the common fallback for both
 * directions.
 */
import type { MaintenanceServiceSummary, Service } from '@/shared/lib/api/openapi/records/services'
import { matchesSearchText } from '@/shared/search'
import { getCategoryName } from '@/shared/service-category'
import { i18n } from '@/texts'

export const SERVICES_PAGE_SIZE = 10
/**
 * These two ids share one namespace with real category ids, in the chips, the rows and the address
 * alike, so they must never equal an id that a category can have.
 */
const ALL_CATEGORIES_FILTER = '__all__'
const UNCATEGORIZED_FILTER = '__uncategorized__'

/**
 * The lists are both the types' source and the check on values from the address. Their entries
 * also end up in translation keys, so a new one needs its texts.
 */
export const SERVICE_STATUS_FILTERS = ['all', 'active', 'inactive'] as const
export const SERVICE_SORT_FIELDS = ['name', 'price', 'duration'] as const
export type ServiceStatusFilter = (typeof SERVICE_STATUS_FILTERS)[number]
export type ServiceSortField = (typeof SERVICE_SORT_FIELDS)[number]

export interface ServiceSort {
  field: ServiceSortField
  direction: 'asc' | 'desc'
}

export interface ServiceListFilters {
  search: string
  status: ServiceStatusFilter
  category: string
  sort: ServiceSort
}

export const NO_FILTERS: ServiceListFilters = {
  search: '',
  status: 'all',
  category: ALL_CATEGORIES_FILTER,
  sort: { field: 'name', direction: 'asc' },
}

/** What the list's address tells of its filters. */
export const SERVICE_FILTER_PARAMS = ['status', 'category', 'sort'] as const

type ChosenFilters = Omit<ServiceListFilters, 'search'>

export function readServiceFilters(params: URLSearchParams): ChosenFilters {
  const { status, category, sort } = NO_FILTERS
  // Splits an optional leading minus from the field: '-price' gives '-' and 'price', 'price' gives
  // '' and 'price'. A missing parameter is read as empty text and ends up as name ascending.
  const [, minus, field] = /^(-?)(.*)$/.exec(params.get('sort') ?? '') ?? []
  return {
    status: SERVICE_STATUS_FILTERS.find((known) => known === params.get('status')) ?? status,
    category: params.get('category') || category,
    sort: {
      field: SERVICE_SORT_FIELDS.find((known) => known === field) ?? sort.field,
      direction: minus ? 'desc' : 'asc',
    },
  }
}

/** What is not filtered leaves no trace in the address. */
export function toServiceFilterParams({ status, category, sort }: Partial<ChosenFilters>): Record<string, string> {
  // A key that was not passed stays out of the result, while one set back to its default is
  // written as empty text. That tells "leave it alone" from "clear it". A sort is written whole,
  // such as 'name' or '-price'.
  return {
    ...(status && { status: status === NO_FILTERS.status ? '' : status }),
    ...(category && { category: category === NO_FILTERS.category ? '' : category }),
    ...(sort && { sort: `${sort.direction === 'desc' ? '-' : ''}${sort.field}` }),
  }
}

export interface ServiceRow extends Service {
  duration: number
  price: number
  isActive: boolean
  maintenanceServices: MaintenanceServiceSummary[]
  /** What the category's chip is known by. */
  categoryKey: string
  /** Empty without a category. */
  categoryName: string
}

/**
 * A missing isActive counts as active, and missing numbers become 0, which the card shows as
 * missing. The key prefers the id of the nested category over categoryId and trims it, so blank
 * text lands under the uncategorized key instead of making a group of its own.
 */
const normalizeServiceListItem = (service: Service): ServiceRow => ({
  ...service,
  // A broken record has to be found and opened, or nobody could mend it.
  name: service.name?.trim() || i18n.t('services:list.unnamed'),
  duration: service.duration ?? 0,
  price: service.price ?? 0,
  isActive: service.isActive ?? true,
  maintenanceServices: service.maintenanceServices ?? [],
  categoryKey: (service.category?.id ?? service.categoryId)?.trim() || UNCATEGORIZED_FILTER,
  categoryName: getCategoryName(service) ?? '',
})

/** The main services; each carries its follow-ups. */
export const toServiceRows = (services: readonly Service[]): ServiceRow[] =>
  services.filter(({ isMaintenanceService }) => !isMaintenanceService).map(normalizeServiceListItem)

/**
 * Built once and shared, as creating a collator is far dearer than comparing with it. Plain string
 * comparison would go by code units, which do not follow the Persian alphabet.
 */
const persianOrder = new Intl.Collator('fa')

function serviceMatchesSearch(row: ServiceRow, search: string): boolean {
  // Follow-ups have no row of their own, so a match on one of their names has to bring up the main
  // service.
  const texts = [row.name, row.description, row.categoryName, ...row.maintenanceServices.map(({ name }) => name)]
  return texts.some((text) => matchesSearchText(text ?? '', search.trim()))
}

/**
 * Sorting is left out on purpose of the test, since it hides no rows and so does not change the
 * heading.
 */
export const isFiltered = ({ search, status, category }: ServiceListFilters): boolean =>
  search.trim() !== '' || status !== 'all' || category !== ALL_CATEGORIES_FILTER

/** The rows that the filters leave, in the chosen order. */
export function selectServiceRows(rows: readonly ServiceRow[], filters: ServiceListFilters): ServiceRow[] {
  const { search, status, category, sort } = filters
  const sign = sort.direction === 'asc' ? 1 : -1
  // filter returns a new array, so the sort in place never reorders the caller's rows. The row
  // objects themselves are passed on uncopied, which the memoised cards depend on. A service
  // without a price counts as 0 and comes first when prices ascend.
  return rows
    .filter((row) => status === 'all' || row.isActive === (status === 'active'))
    .filter((row) => category === ALL_CATEGORIES_FILTER || row.categoryKey === category)
    .filter((row) => serviceMatchesSearch(row, search))
    .sort(
      (a, b) => sign * (sort.field === 'name' ? persianOrder.compare(a.name, b.name) : a[sort.field] - b[sort.field]),
    )
}

/** The field that already sorts is turned round. */
export const sortBy = (field: ServiceSortField, current: ServiceSort): ServiceSort => ({
  field,
  direction: field === current.field && current.direction === 'asc' ? 'desc' : 'asc',
})

/** None where there is nothing to choose between. */
export function listCategoryChips(rows: readonly ServiceRow[]): { id: string; label: string }[] {
  const labels = new Map<string, string>()
  for (const { categoryKey, categoryName } of rows) {
    // A row can have a category name without an id. Its name is ignored here, or the chip for all
    // services without a category would be labelled after one of them.
    const name = categoryKey === UNCATEGORIZED_FILTER ? '' : categoryName
    // The first row of a category names its chip. A category with an id but no name gets the
    // uncategorized text, yet keeps a chip of its own.
    if (!labels.has(categoryKey)) labels.set(categoryKey, name || i18n.t('services:category.uncategorized'))
  }
  if (labels.size < 2) return []
  // 0 for real categories and 1 for the group without one, so the difference puts that group last;
  // a difference of 0 lets the labels decide.
  const rank = ({ id }: { id: string }) => Number(id === UNCATEGORIZED_FILTER)
  const chips = Array.from(labels, ([id, label]) => ({ id, label }))
  chips.sort((a, b) => rank(a) - rank(b) || persianOrder.compare(a.label, b.label))
  return [{ id: ALL_CATEGORIES_FILTER, label: i18n.t('services:list.filters.all') }, ...chips]
}
