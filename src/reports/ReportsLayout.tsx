import { Navigate, Outlet, useLocation, useSearchParams } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { ReportTimeRangeCard } from './filters/ReportTimeRangeCard'
import { updateSearchParams } from './question/report-search-params'

/** The business in which these members or services were chosen: in another one they mean nothing. */
const owners = new Map<string, string>()

const leaveForeignIds = (params: URLSearchParams, businessId: string) =>
  updateSearchParams(params, (copy) => {
    for (const name of ['personnelIds', 'serviceIds']) {
      const ids = copy.get(name)
      if (ids && !owners.has(ids)) owners.set(ids, businessId)
      if (ids && owners.get(ids) !== businessId) copy.delete(name)
    }
  })

/** The choice of period, and under it the report. No page below it is mounted without the right to see reports. */
export function ReportsLayout() {
  const canView = useHasPermission(PERMISSIONS.REPORTS_VIEW)
  useTourSurface('reports', canView)
  const { pathname } = useLocation()
  const [params] = useSearchParams()
  const search = leaveForeignIds(params, useBusinessId()).toString()
  if (!canView) return null
  if (search !== params.toString()) {
    // A notification that switches the business leads to another page at the same time.
    return window.location.pathname === pathname && <Navigate to={{ search }} replace />
  }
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
