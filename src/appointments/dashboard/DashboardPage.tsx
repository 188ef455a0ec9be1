/*
 * Puts the dashboard together from one data hook and one setup query, and decides when each part
 * may appear. The greeting and the visits are drawn from the start with their own loading states.
 * The setup cards and the income card wait until the figures have stopped loading or 1.5 seconds
 * have gone by. Permissions decide which cards are drawn and which figures lead somewhere.
 */
import { useDeferredValue, useEffect, useState } from 'react'
import { useNavigate } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { setDashboardTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { DASHBOARD_INTRO_FIRST_STEP_ID } from '@/shell/tours/tour-starts'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { buildAppointmentCreatePath } from '../create-paths'
import { useCurrentMinute } from '../use-current-minute'
import { AttentionList } from './AttentionList'
import { DashboardHero } from './DashboardHero'
import { useDashboardData } from './dashboard-data.query'
import { LateIncomeTrend } from './LateIncomeTrend'
import { MorningWash } from './MorningWash'
import { SecondarySetupCard } from './SecondarySetupCard'
import { SetupProgressCard } from './SetupProgressCard'
import { useSetupProgress } from './setup-progress.query'
import { UpcomingAppointmentsList } from './UpcomingAppointmentsList'

/** The first thing that everybody sees: today, who comes next, and what waits for them. */
export function DashboardPage() {
  // Nothing is taken from its result. `today` below and the `now` inside useDashboardData are read
  // from the clock during render, so they move on only when the page renders again.
  useCurrentMinute()
  const navigate = useNavigate()
  const { hasPermission } = usePermissions()
  const businessId = useBusinessId()
  const data = useDashboardData(businessId, navigate)
  // Asks only whether loading is over: `stats` may still be null then, when today could not be
  // read.
  const isRestDue = useIsRestDue(!data.isLoadingStats)
  const setup = useSetupProgress(businessId, isRestDue)
  // SetupProgressCard is not mounted before isRestDue and draws nothing while the setup loads, so
  // until all three hold the page can still shift under a tour.
  const isReady = isRestDue && !data.isLoadingAppointments && !setup.isLoading
  useTourSignal(setDashboardTourSignal, { businessId, isReady })

  // Also the key of LateIncomeTrend: when the date changes, that card mounts anew and its range
  // goes back to seven days.
  const today = formatPersianDate(new Date(), 'DD MMMM YYYY')
  const canRead = hasPermission(PERMISSIONS.APPOINTMENT_READ)
  const canViewReports = hasPermission(PERMISSIONS.REPORTS_VIEW)
  // Undefined rather than an empty function, because DashboardMetricTile makes a button of any
  // handler it gets.
  const openBook = canRead ? () => navigate('/appointments') : undefined
  // In the wide grid a lone child gets the full width, and the income column moves to the second
  // place only beside others. A card that returns null leaves no element, so it does not count as
  // a neighbour.
  return (
    <div className="@container relative isolate flex flex-1 flex-col">
      <MorningWash />
      <Container>
        <PageContent>
          <DashboardHero
            todayLabel={today}
            isLoading={data.isLoadingStats}
            stats={data.stats}
            onAppointmentsClick={openBook}
            onRemainingClick={openBook}
            onRevenueClick={canViewReports ? () => navigate('/reports/income') : undefined}
            tourReplay={<IntroTourReplay businessId={businessId} />}
          />
          {isRestDue && <SetupProgressCard progress={setup} onOpenStep={navigate} />}
          {canRead && (
            <UpcomingAppointmentsList
              appointments={data.upcomingAppointments}
              isLoading={data.isLoadingAppointments}
              onAppointmentClick={({ id }) => navigate(`/appointments/${id}`)}
              canCreate={hasPermission(PERMISSIONS.APPOINTMENT_CREATE)}
              onCreate={() => navigate(buildAppointmentCreatePath())}
              onRetry={data.retryAppointments}
            />
          )}
          <div className="grid items-start gap-7 *:min-w-0 lg:grid-cols-2 lg:grid-rows-[auto_1fr] lg:has-[>:only-child]:grid-cols-1">
            {canRead && (
              <AttentionList alerts={data.alerts} isLoading={data.isLoadingAlerts} onRetry={data.retryAlerts} />
            )}
            {canViewReports && (
              <div className="lg:row-span-2 lg:row-start-1 lg:not-only:col-start-2">
                {/* On a screen that nobody leaves, it would go on with yesterday's. */}
                <LateIncomeTrend
                  key={today}
                  businessId={businessId}
                  isWanted={isRestDue}
                  mayLoadChart={!data.isLoadingStats}
                />
              </div>
            )}
            {isRestDue && <SecondarySetupCard businessId={businessId} setup={setup} />}
          </div>
        </PageContent>
      </Container>
    </div>
  )
}

/**
 * Figures that come after 400 ms release the other cards at 400 ms; figures that take 3 seconds
 * release them at 1500 ms.
 */
const PATIENCE_MS = 1500

/** The figures go first. When they are slow to come, the other cards wait for them only a moment. */
function useIsRestDue(areFiguresThere: boolean): boolean {
  // Set once per mount and not reset, so after the wait a new load of the figures no longer takes
  // the other cards away.
  const [isTired, setIsTired] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsTired(true), PATIENCE_MS)
    return () => clearTimeout(timer)
  }, [])
  // The second argument is the value of the first render. Even figures that are there at once give
  // false first, and the other cards follow in a deferred render that does not hold up the
  // greeting.
  return useDeferredValue(areFiguresThere || isTired, false)
}

function IntroTourReplay({ businessId }: { businessId: string }) {
  // This id and the button's `tourId` must be the same, or the status would belong to another
  // tour.
  const { status } = useTourRecord(businessId, 'dashboard-intro')
  return (
    <TourReplayButton
      businessId={businessId}
      tourId="dashboard-intro"
      stepId={DASHBOARD_INTRO_FIRST_STEP_ID}
      status={status}
    />
  )
}
