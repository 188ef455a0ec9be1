import { Outlet } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { ReportTimeRangeCard } from './filters/ReportTimeRangeCard'

/** The choice of period, and under it the report. No page below it is mounted without the right to see reports. */
export function ReportsLayout() {
  const canView = useHasPermission(PERMISSIONS.REPORTS_VIEW)
  useTourSurface('reports', canView)
  if (!canView) return null
  return (
    <Container className="stagger-fade gap-3">
      <div data-tour={TOUR_ANCHORS.reportsRange}>
        <ReportTimeRangeCard />
      </div>
      <div data-tour={TOUR_ANCHORS.reportsQuestion}>
        <Outlet />
      </div>
    </Container>
  )
}
