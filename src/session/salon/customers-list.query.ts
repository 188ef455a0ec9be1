/*
 * Describes and runs the query for one page of a business's customers, with or without a search.
 * The cleaned search goes into both the key and the request, so the two cannot differ. The hook
 * adds the workspace's gate and hides an empty search result while it is being checked again.
 */
import { type QueryMeta, queryOptions, useQuery } from '@tanstack/react-query'
import { readSearch } from '@/shared/search'
import { customersApi } from '../operations'
import { keepPagedData } from '../query-helpers'
import { queryInvalidationSets } from '../query-keys'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'

export const customersQueryKeys = {
  all: queryInvalidationSets.customers.listPrefix,
  // Each list key starts with the prefix from `all`, so one invalidation by that prefix reaches
  // each page, size and search of the business.
  list: (businessId: string, page: number, limit: number, search: string) =>
    [...customersQueryKeys.all(businessId), 'list', page, limit, search] as const,
}

interface CustomersPage {
  page?: number
  limit?: number
  search?: string
}

export function customersListQuery(businessId: string, { page = 1, limit = 10, search = '' }: CustomersPage = {}) {
  const wanted = readSearch(search)
  return queryOptions({
    queryKey: customersQueryKeys.list(businessId, page, limit, wanted),
    // Two things are called meta here: the query's own is passed on as request options, and the
    // answer's describes the paging.
    queryFn: async ({ signal, meta: request }) => {
      const question = { businessId, page, limit, ...(wanted && { search: wanted }) }
      const { data = [], meta } = await customersApi.listBusinessCustomers(question, { signal, ...request })
      return { data, meta }
    },
    placeholderData: keepPagedData(businessId),
    ...(wanted && { staleTime: 0 }),
  })
}

interface ListOptions extends CustomersPage {
  enabled?: boolean
  refetchOnMount?: boolean | 'always'
  meta?: QueryMeta
}

export function useCustomersListQuery(
  businessId: string,
  { enabled, refetchOnMount, meta, ...page }: ListOptions = {},
) {
  const query = useQuery({
    ...customersListQuery(businessId, page),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
    refetchOnMount,
    meta,
  })
  // Whom an earlier search did not find, a colleague may have added since.
  const foundNobody = page.search && query.data?.data.length === 0
  // An empty result from the cache is withheld while it is fetched again or when that fails, so a
  // screen does not claim that nobody exists. Once a fetch confirms it, the empty list is shown.
  return foundNobody && (query.fetchStatus !== 'idle' || query.isError) ? { ...query, data: undefined } : query
}
