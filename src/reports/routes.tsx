import { type LoaderFunctionArgs, Navigate, redirect, replace } from 'react-router'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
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

const readRange = (search: string): string =>
  new URLSearchParams([...new URLSearchParams(search)].filter(([name]) => RANGE.includes(name))).toString()

/** The period that the address of the last report named. */
let lastRange = ''

/** What is stored of dates: who chose them, and on which day. */
const toChoice = (range: string): string => [getSessionNumber(), startOfToday().toISOString(), range].join(' ')

const readChoice = (): string => String(jsonLocalStorage.get(STORAGE_KEYS.reportDates))

/** A preset ends at now. Dates of another day would pass for today's. */
const isStillMeant = (range: string): boolean => range.includes('period=') || readChoice() === toChoice(range)

function noteRange(range: string): void {
  lastRange = range
  // By Back, or when the phone has closed the app overnight, dates come again without being chosen anew.
  const isChosen = range !== readRange(window.location.search) || !readChoice().endsWith(` ${range}`)
  if (range && isChosen) jsonLocalStorage.set(STORAGE_KEYS.reportDates, toChoice(range))
}

/** The menu's links name no period: the report that opens takes over that of the one before. */
function handOnPeriod({ request }: LoaderFunctionArgs) {
  const { href, pathname, search } = new URL(request.url)
  // By the browser's Back, a report returns as it was left.
  const isNamed = search || href === window.location.href
  if (!isNamed && lastRange && isStillMeant(lastRange)) {
    // Pressed twice, a report is still one place in the history.
    return (pathname === window.location.pathname ? replace : redirect)(`${pathname}?${lastRange}`)
  }
  noteRange(readRange(search))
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
