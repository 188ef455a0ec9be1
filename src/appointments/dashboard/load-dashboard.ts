import { queryClient } from '@/session/query-client'
import { useWorkspaceStore } from '@/session/workspace.store'
import { getDayWindow } from '@/shared/time/time-windows'
import { getAccessToken } from '@/shared/token-store'
import { wholeListQuery } from '../visit-data/visits-by-day.query'
import { DashboardPage } from './DashboardPage'

/** Who has a business open was let in before: today is asked for while the service still says who is there. */
export function loadDashboard(): typeof DashboardPage {
  const { currentBusinessId } = useWorkspaceStore.getState()
  if (currentBusinessId && getAccessToken()) {
    void queryClient.prefetchQuery(wholeListQuery(currentBusinessId, getDayWindow(new Date())))
  }
  return DashboardPage
}
