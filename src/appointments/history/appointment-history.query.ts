import { queryOptions } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { appointmentsQueryKeys } from '@/session/query-keys'
import { fetchAppointmentsPage } from '@/session/salon/appointments-list.query'
import { useGrowingList } from '@/session/use-growing-list'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { AppointmentListParams } from '@/shared/time/time-windows'
import { historyWindowStartIso, startOfTodayIso } from '../visit/salon-days'

const PAGE_SIZE = 50

const historyPageQuery = (params: AppointmentListParams) =>
  queryOptions({
    queryKey: appointmentsQueryKeys.list(params),
    // The page says in its own place that it could not be read.
    queryFn: ({ signal }) => fetchAppointmentsPage(params, signal, QUIET),
  })

/** The visits of the past twelve months, page by page from the latest back. */
export function useAppointmentHistory(businessId: string) {
  const window = { from: historyWindowStartIso(), to: startOfTodayIso() }
  return useGrowingList((page) => historyPageQuery({ businessId, ...window, page, limit: PAGE_SIZE }), {
    enabled: useBusinessQueryEnabled({ businessId }),
  })
}
