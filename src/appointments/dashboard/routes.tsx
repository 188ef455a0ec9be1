import type { AppRoute } from '@/shell/page/route-handle'

function DashboardPage() {
  return null
}

export const DASHBOARD_ROUTES: AppRoute[] = [
  { path: '/dashboard', Component: DashboardPage, handle: { title: 'dashboard:title', showBottomNav: true } },
]
