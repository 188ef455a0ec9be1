import { CUSTOMER_PATHS } from '../customer-paths'

export const CUSTOMER_DIRECTORY_PAGE_SIZE = 10

export function parseCustomerDirectoryParams(params: URLSearchParams) {
  const page = Number(params.get('page'))
  return {
    search: params.get('q')?.trim() ?? '',
    page: Number.isInteger(page) && page > 0 ? page : 1,
    shouldFocusSearch: params.get('focus') === 'search',
  }
}

/** What changes in the address; a part that isn't named stays as it is. */
export interface DirectoryChange {
  search?: string
  page?: number
  focusSearch?: boolean
}

export function updateCustomerDirectoryParams(
  params: URLSearchParams,
  { search, page, focusSearch }: DirectoryChange,
): URLSearchParams {
  const next = new URLSearchParams(params)
  const write = (name: string, value: string) => (value ? next.set(name, value) : next.delete(name))
  if (search !== undefined) write('q', search.trim())
  if (page !== undefined) write('page', page > 1 ? String(page) : '')
  if (focusSearch !== undefined) write('focus', focusSearch ? 'search' : '')
  return next
}

export const buildCustomerDirectoryPath = ({ focusSearch = false } = {}): string =>
  focusSearch ? `${CUSTOMER_PATHS.directory}?focus=search` : CUSTOMER_PATHS.directory

/**
 * What the search box keeps when the search in the address changes; null lets it show that search. A text that has just
 * gone into the address is kept as it was typed, with the space at its end, so that a second name can follow.
 */
export function keepTypedSearch(typed: string | null, searchBefore: string, search: string): string | null {
  const text = typed?.trim()
  if (text === search) return typed
  return text && text !== searchBefore ? typed : null
}
