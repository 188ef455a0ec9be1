import { useNavigate } from 'react-router'
import { useBookingSettings } from '@/session/BookingSettingsContext'
import { usePermissions } from '@/session/PermissionsContext'
import { PERMISSIONS } from '@/session/permission-catalogue'
import { useWorkspaceStore } from '@/session/workspace.store'
import { toPersianDigits } from '@/shared/digits'
import { formatJalaliDate } from '@/shared/jalali-date'
import { SETTINGS_PATHS } from '@/shell/settings/settings-paths'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { DASHBOARD_INTRO_FIRST_STEP_ID } from '@/shell/tours/tour-catalogue'
import { useTourRecord } from '@/shell/tours/tour-record'
import { setDashboardTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/PageContent'
import { buildAppointmentCreatePath } from '../create-paths'
import { useCurrentMinute } from '../use-current-minute'
import { AttentionList } from './AttentionList'
import { DashboardHero } from './DashboardHero'
import { useDashboardData } from './dashboard-data.query'
import { IncomeTrendCard } from './IncomeTrendCard'
import { MorningWash } from './MorningWash'
import { SecondarySetupCard } from './SecondarySetupCard'
import { SetupProgressCard } from './SetupProgressCard'
import { useSetupProgress } from './setup-progress.query'
import { UpcomingAppointmentsList } from './UpcomingAppointmentsList'

/** The first thing that everybody sees: today, who comes next, and what waits for them. */
export function DashboardPage() {
  useCurrentMinute()
  const navigate = useNavigate()
  const { hasPermission } = usePermissions()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const { settings } = useBookingSettings()
  const data = useDashboardData(businessId, navigate)
  const setup = useSetupProgress(businessId)
  const isReady = !data.isLoadingStats && !data.isLoadingAppointments && !setup.isLoading
  useTourSignal(setDashboardTourSignal, businessId ? { businessId, isReady } : null)

  const canRead = hasPermission(PERMISSIONS.APPOINTMENT_READ)
  const canCreate = hasPermission(PERMISSIONS.APPOINTMENT_CREATE)
  const canViewReports = hasPermission(PERMISSIONS.REPORTS_VIEW)
  const today = toPersianDigits(formatJalaliDate(new Date(), 'DD MMMM YYYY'))
  const openBook = canRead ? () => navigate('/appointments') : undefined
  return (
    <div className="relative isolate flex flex-1 flex-col">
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
          <SetupProgressCard
            progress={setup}
            allowed={{
              service: hasPermission(PERMISSIONS.SERVICE_CREATE),
              customer: hasPermission(PERMISSIONS.CUSTOMER_CREATE),
              appointment: canCreate,
            }}
            onOpenStep={navigate}
          />
          {canRead && (
            <UpcomingAppointmentsList
              appointments={data.upcomingAppointments}
              isLoading={data.isLoadingAppointments}
              onAppointmentClick={({ id }) => navigate(`/appointments/${id}`)}
              canCreate={canCreate}
              onCreate={() => navigate(buildAppointmentCreatePath())}
              onRetry={data.retryAppointments}
            />
          )}
          <div className="grid min-w-0 items-start gap-7 lg:grid-cols-2 lg:grid-rows-[auto_1fr]">
            {canRead && (
              <AttentionList alerts={data.alerts} isLoading={data.isLoadingAlerts} onRetry={data.retryAlerts} />
            )}
            {/* Its range ends with the day on which it was chosen. */}
            {canViewReports && (
              <div className="min-w-0 lg:col-start-2 lg:row-span-2 lg:row-start-1">
                <IncomeTrendCard key={today} businessId={businessId} mayLoadChart={!data.isLoadingStats} />
              </div>
            )}
            <SecondarySetupCard
              websiteNeedsSetup={settings !== null && !settings.bookingUrl}
              hasService={setup.hasService}
              onOpenWebsiteSettings={() => navigate(SETTINGS_PATHS.websitePublish)}
            />
          </div>
        </PageContent>
      </Container>
    </div>
  )
}

function IntroTourReplay({ businessId }: { businessId: string | null }) {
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
