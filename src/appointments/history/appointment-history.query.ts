import { queryOptions, useQueries } from '@tanstack/react-query'
import { useState } from 'react'
import { isUnreadable } from '@/session/query-helpers'
import { appointmentsQueryKeys } from '@/session/query-keys'
import { fetchAppointmentsPage } from '@/session/salon/appointments-list.query'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { AppointmentListParams } from '@/shared/time-windows'
import { historyWindowStartIso, startOfTodayIso } from '../visit/appointment-lists'

const PAGE_SIZE = 50

const historyPageQuery = (params: AppointmentListParams) =>
  queryOptions({
    queryKey: appointmentsQueryKeys.list(params),
    // The page says in its own place that it could not be read.
    queryFn: ({ signal }) => fetchAppointmentsPage(params, signal, { skipErrorToast: true }),
  })

/** The visits of the past twelve months, page by page from the latest back. */
export function useAppointmentHistory(businessId: string) {
  const [pageCount, setPageCount] = useState(1)
  const window = { from: historyWindowStartIso(), to: startOfTodayIso() }
  const enabled = useBusinessQueryEnabled({ businessId })
  const pages = useQueries({
    queries: Array.from({ length: pageCount }, (_, index) => ({
      ...historyPageQuery({ businessId, ...window, page: index + 1, limit: PAGE_SIZE }),
      enabled,
    })),
  })
  // A visit that was added meanwhile pushes another to the next page, where it comes again.
  const appointments = new Map(pages.flatMap(({ data }) => data?.items ?? []).map((visit) => [visit.id, visit]))
  const totalPages = pages.findLast(({ data }) => data)?.data?.meta?.totalPages ?? 1
  return {
    appointments: [...appointments.values()],
    isLoading: pages.some(({ isPending, isPaused }) => isPending && !isPaused),
    isError: pages.some(isUnreadable),
    refetchMissing: () => {
      for (const page of pages) if (page.isError) void page.refetch()
    },
    hasMore: pageCount < totalPages,
    loadMore: () => setPageCount(pageCount + 1),
  }
}
