import {
  hashKey,
  type QueryKey,
  type UseQueryOptions,
  type UseQueryResult,
  useQueries,
  useQueryClient,
} from '@tanstack/react-query'
import { useState } from 'react'
import type { MoreRows } from '@/ui/lists/LoadMore'
import { isUnreadable } from './query-helpers'
import type { Read } from './read-state'

interface ListPage {
  items: readonly { id: string }[]
  meta?: { totalPages?: number } | null
}

/** As a read it stands for the first page, and its data are the rows of all pages that have come. */
export interface GrowingList<Page extends ListPage> extends Read<Page['items'][number][]> {
  more: MoreRows
}

/** Runs only when a page has changed, so the rows stay the same array from one render to the next. */
function joinPages<Page extends ListPage>(pages: UseQueryResult<Page>[]) {
  // A row that was added meanwhile pushes another to the next page, where it comes again.
  const rows = new Map<string, Page['items'][number]>(
    pages.flatMap(({ data }) => data?.items ?? []).map((row) => [row.id, row]),
  )
  return {
    rows: [...rows.values()],
    pages: pages.map(({ data, error, isError, isPaused, isEnabled, refetch }) => ({
      data,
      error,
      isError,
      isPaused,
      isEnabled,
      refetch,
    })),
  }
}

/**
 * A list that grows by "more". Each page is a query of its own, so writes find and refresh it like any other.
 * Who comes back from one of its rows finds it as long as she left it. Another question (a filter, a tab, a search)
 * starts at its first page again; with `keepsPages`, one that was asked before comes back as long as it was left.
 */
export function useGrowingList<Page extends ListPage, Key extends QueryKey>(
  pageQuery: (page: number) => UseQueryOptions<Page, Error, Page, Key>,
  { enabled = true, keepsPages = false }: { enabled?: boolean; keepsPages?: boolean } = {},
): GrowingList<Page> {
  const question = hashKey(pageQuery(1).queryKey)
  const cache = useQueryClient()
  const [counts, setCounts] = useState(() => {
    let known = 1
    while (cache.getQueryData(pageQuery(known + 1).queryKey) !== undefined) known += 1
    return { [question]: known }
  })
  if (!(question in counts)) setCounts({ ...(keepsPages && counts), [question]: 1 })
  const count = counts[question] ?? 1

  const { pages, rows } = useQueries({
    queries: Array.from({ length: count }, (_, index) => ({ enabled, ...pageQuery(index + 1) })),
    combine: joinPages<Page>,
  })
  const [first] = pages
  const last = pages.at(-1)
  if (!first || !last) throw new Error('A growing list has at least one page')

  const getMoreState = (): MoreRows['state'] => {
    if (first.data === undefined) return 'none'
    if (isUnreadable(last)) return 'failed'
    if (last.data === undefined) return 'loading'
    return count < (last.data.meta?.totalPages ?? 1) ? 'offered' : 'none'
  }
  const state = getMoreState()
  return {
    data: first.data && rows,
    error: first.error,
    isError: first.isError,
    isPaused: first.isPaused,
    isEnabled: first.isEnabled,
    refetch: () => Promise.all(pages.map((page) => page.refetch())),
    more: {
      state,
      load: () => {
        if (state === 'failed') void last.refetch()
        if (state === 'offered') setCounts({ ...counts, [question]: count + 1 })
      },
    },
  }
}
