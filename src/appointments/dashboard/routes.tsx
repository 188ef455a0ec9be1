/*
 * Declares the dashboard route; its page arrives through a dynamic import that runs
 * `loadDashboard`, with a skeleton passed beside it.
 */
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { DashboardSkeleton } from './DashboardSkeleton'

export const DASHBOARD_ROUTES: AppRoute[] = [
  {
    path: '/dashboard',
    element: lazyPage(
      () => import('./load-dashboard').then(({ loadDashboard }) => loadDashboard()),
      <DashboardSkeleton />,
    ),
    handle: { title: 'dashboard:title', showBottomNav: true },
  },
]
