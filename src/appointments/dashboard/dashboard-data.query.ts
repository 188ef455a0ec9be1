import { usePendingApprovals } from '@/session/appointments-list.query'
import type { BusinessId } from '@/session/business-query-gate'
import { useHasPermission } from '@/session/PermissionsContext'
import { PERMISSIONS } from '@/session/permission-catalogue'
import { useTodayAppointments, useUnresolvedAppointments, useUpcomingAppointments } from '../appointment-lists.query'
import { buildDashboardAlerts, getDashboardStats } from './dashboard-rules'
import { useFailureReport } from './failure-reports'

const UPCOMING_COUNT = 5

/** The lists are the book's own, so that both always tell the same. A `retry` is there for what could not be read. */
export function useDashboardData(businessId: BusinessId, navigate: (path: string) => void) {
  const enabled = useHasPermission(PERMISSIONS.APPOINTMENT_READ) && Boolean(businessId)
  const today = useTodayAppointments(businessId, { enabled })
  const upcoming = useUpcomingAppointments(businessId, UPCOMING_COUNT, { enabled })
  const unresolved = useUnresolvedAppointments(businessId, { enabled })
  const approvals = usePendingApprovals(businessId, { enabled })
  useFailureReport('appointmentsToday', today.error)
  useFailureReport('appointmentsUpcoming', upcoming.error)
  useFailureReport('appointmentsAlertWindow', unresolved.error)
  useFailureReport('pendingApprovals', approvals.error)

  const now = new Date()
  const isTodayKnown = enabled && !today.isLoading && !today.isError
  const isUnresolvedMissing = !unresolved.isComplete && !unresolved.isFetching && unresolved.error !== null
  // Later days alone don't tell who comes next.
  const upcomingAppointments = isTodayKnown ? upcoming.appointments : []
  const isUpcomingMissing = upcoming.isError && upcomingAppointments.length === 0
  return {
    /** Null while loading and when today could not be read. */
    stats: isTodayKnown ? getDashboardStats(today.appointments, now) : null,
    isLoadingStats: today.isLoading,
    upcomingAppointments,
    isLoadingAppointments: upcoming.isLoading,
    retryAppointments: isUpcomingMissing ? upcoming.refetch : undefined,
    alerts: buildDashboardAlerts({
      unresolved: isTodayKnown && unresolved.isComplete ? unresolved.appointments : null,
      today: today.appointments,
      approvals: approvals.isPending ? null : (approvals.data ?? []),
      now,
      navigate,
    }),
    isLoadingAlerts:
      enabled && (today.isLoading || approvals.isPending || !(unresolved.isComplete || isUnresolvedMissing)),
    retryAlerts: isUnresolvedMissing ? unresolved.refetch : undefined,
  }
}
