import { type LoaderFunctionArgs, Navigate, redirect, replace } from 'react-router'
import { startOfToday } from '@/shared/time/time-windows'
import { getSessionNumber } from '@/shared/token-store'
import { lazyPage, preloadPages } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { CardSkeleton } from '@/ui/Placeholders'

const placeholder = <CardSkeleton block="h-64" />
const toFirstReport = <Navigate to="/reports/income" replace />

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

function loadLayout() {
  // The page's code would otherwise be asked for only once the layout around it stands.
  preloadPages([{ path: '/reports', children: PAGES }], [window.location.pathname])
  return import('./ReportsLayout').then((module) => module.ReportsLayout)
}

const RANGE = ['period', 'from', 'to', 'since', 'until']

const getDayOfSession = (): string => `${getSessionNumber()} ${startOfToday().getTime()}`

/** The period that the address of the last report named, and since when. */
let last = { range: '', chosenOn: '' }

/** The menu's links name no period: the report that opens takes over that of the one before. */
function handOnPeriod({ request }: LoaderFunctionArgs) {
  const { href, pathname, search, searchParams } = new URL(request.url)
  const range = new URLSearchParams([...searchParams].filter(([name]) => RANGE.includes(name))).toString()
  // A preset ends at now. Yesterday's dates would pass for today's.
  const isCurrent = last.range.includes('period=') || last.chosenOn === getDayOfSession()
  // By the browser's Back, a report returns as it was left.
  const isNamed = search || href === window.location.href
  if (!isNamed && last.range && isCurrent) {
    // Pressed twice, a report is still one place in the history.
    return (pathname === window.location.pathname ? replace : redirect)(`${pathname}?${last.range}`)
  }
  if (range !== last.range) last = { range, chosenOn: getDayOfSession() }
  return null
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
