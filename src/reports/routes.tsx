/*
 * Sets up the addresses under `/reports`: five pages inside one layout, each loaded on demand
 * behind a placeholder card. The loader sits on the parent route and may redirect, to put the
 * period of the last report into an address that names none. The bare address and unknown ones
 * lead to the income report.
 */
import { Navigate } from 'react-router'
import { lazyPage, preloadPages } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { CardSkeleton } from '@/ui/Placeholders'
import { handOnPeriod } from './question/hand-on-period'

const placeholder = <CardSkeleton block="h-64" />
/**
 * With `replace` the address that led here leaves the history. Otherwise Back would return to it
 * and be sent forward again.
 */
const toFirstReport = <Navigate to="/reports/income" replace />

/**
 * The paths are relative to `/reports`. The place of `*` in the list does not matter, since React
 * Router ranks it below any named path.
 */
const PAGES: AppRoute[] = [
  { index: true, element: toFirstReport },
  {
    path: 'income',
    element: lazyPage(() => import('./income/IncomeReportPage').then((module) => module.IncomeReportPage), placeholder),
    handle: { title: 'reports:segments.income' },
  },
  {
    path: 'services',
    element: lazyPage(
      () => import('./services/ServicesReportPage').then((module) => module.ServicesReportPage),
      placeholder,
    ),
    handle: { title: 'reports:segments.services' },
  },
  {
    path: 'customers',
    element: lazyPage(
      () => import('./customer-base/CustomersReportPage').then((module) => module.CustomersReportPage),
      placeholder,
    ),
    handle: { title: 'reports:segments.customers' },
  },
  {
    path: 'personnel',
    element: lazyPage(
      () => import('./personnel/PersonnelReportPage').then((module) => module.PersonnelReportPage),
      placeholder,
    ),
    handle: { title: 'reports:segments.personnel' },
  },
  {
    path: 'appointments',
    element: lazyPage(
      () => import('./visits/AppointmentsReportPage').then((module) => module.AppointmentsReportPage),
      placeholder,
    ),
    handle: { title: 'reports:segments.appointments' },
  },
  { path: '*', element: toFirstReport },
]

/**
 * The pages are wrapped in their parent's path again because the address to match is a full one:
 * 'personnel' alone would not match `/reports/personnel`. Importing the layout comes second, so
 * both downloads run side by side.
 */
function loadLayout() {
  // The page's code would otherwise be asked for only once the layout around it stands.
  preloadPages([{ path: '/reports', children: PAGES }], [window.location.pathname])
  return import('./ReportsLayout').then((module) => module.ReportsLayout)
}

/** How the salon is doing: five reports under one choice of period. */
export const REPORT_ROUTES: AppRoute[] = [
  {
    path: '/reports',
    element: lazyPage(loadLayout),
    loader: handOnPeriod,
    handle: { title: 'reports:title', back: '/settings' },
    children: PAGES,
  },
]
