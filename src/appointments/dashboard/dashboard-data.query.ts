import { isUnreadable } from '@/session/query-helpers'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { jalaliDate } from '@/shared/time/jalali-date'
import { usePendingApprovals } from '../visit-data/pending-approvals.query'
import {
  useTodayAppointments,
  useUnresolvedAppointments,
  useUpcomingAppointments,
} from '../visit-data/visits-by-day.query'
import { buildDashboardAlerts, getDashboardStats } from './dashboard-rules'
import { useFailureReport } from './failure-reports'

const UPCOMING_COUNT = 5

/** The lists are the book's own, so that both always tell the same. A `retry` is there for what could not be read. */
export function useDashboardData(businessId: string, navigate: (path: string) => void) {
  const enabled = useHasPermission(PERMISSIONS.APPOINTMENT_READ)
  const today = useTodayAppointments(businessId, { enabled })
  const upcoming = useUpcomingAppointments(businessId, UPCOMING_COUNT, { enabled })
  const unresolved = useUnresolvedAppointments(businessId, { enabled })
  const approvals = usePendingApprovals(businessId, { enabled })
  // Today is asked for before the member's rights are known: its refusal is then no fault.
  useFailureReport('appointmentsToday', enabled ? today.error : null)
  useFailureReport('appointmentsUpcoming', enabled ? upcoming.error : null)
  useFailureReport('appointmentsAlertWindow', unresolved.error)
  useFailureReport('pendingApprovals', approvals.error)

  // A visit is still ahead until its minute is over, and only then without an outcome.
  const now = jalaliDate().startOf('minute').toDate()
  const isTodayKnown = enabled && !today.isLoading && !today.isError
  // Who may not answer bookings has none waiting, and another try would be refused as well.
  const areApprovalsRefused = getHttpStatus(approvals.error) === 403
  const waitingBookings = areApprovalsRefused ? [] : (approvals.data ?? [])
  const missingAlertSources = [
    today.isError && today.refetch,
    unresolved.isMissing && unresolved.refetch,
    isUnreadable(approvals) && !areApprovalsRefused && approvals.refetch,
  ].filter((refetch) => refetch !== false)
  return {
    /** Null while loading and when today could not be read. */
    stats: isTodayKnown ? getDashboardStats(today.appointments, now) : null,
    isLoadingStats: today.isLoading,
    // Later days alone don't tell who comes next.
    upcomingAppointments: isTodayKnown ? upcoming.appointments : [],
    isLoadingAppointments: upcoming.isLoading,
    retryAppointments: upcoming.isError ? upcoming.refetch : undefined,
    alerts: buildDashboardAlerts({
      unresolved: isTodayKnown && unresolved.isComplete ? unresolved.appointments : null,
      today: today.appointments,
      approvals: approvals.isPending ? null : waitingBookings,
      now,
      navigate,
    }),
    isLoadingAlerts:
      enabled && (today.isLoading || approvals.isLoading || !(unresolved.isComplete || unresolved.isMissing)),
    retryAlerts:
      missingAlertSources.length > 0
        ? () => {
            for (const refetch of missingAlertSources) void refetch()
          }
        : undefined,
  }
}
