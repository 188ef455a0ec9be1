import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { CreatePagePlaceholder } from './create/CreatePagePlaceholder'
import { AppointmentDetailPlaceholder } from './detail/AppointmentDetailPlaceholder'
import { AppointmentV2Redirect, LegacyMaintenanceCreateRedirect } from './redirects'

/** Besides the book: where a visit, or who is to be booked, is found. */
const OPENED_FROM = ['/dashboard', '/customers/*']

/** The book, a single appointment, the booking of a new one, and who is due again. */
export const APPOINTMENT_ROUTES: AppRoute[] = [
  {
    path: '/appointments/create',
    element: lazyPage(
      () => import('./create/AppointmentCreatePage').then((module) => module.AppointmentCreatePage),
      <CreatePagePlaceholder />,
    ),
    handle: {
      title: 'appointments:create.title',
      back: '/appointments',
      openedFrom: [...OPENED_FROM, '/maintenance/due', '/appointments/:appointmentId'],
      showBottomNav: false,
    },
  },
  {
    path: '/appointments',
    element: lazyPage(() => import('./book/AppointmentsHomePage').then((module) => module.AppointmentsHomePage)),
    handle: { title: 'appointments:title', showBottomNav: true },
  },
  {
    path: '/appointments/history',
    element: lazyPage(() =>
      import('./history/AppointmentsHistoryPage').then((module) => module.AppointmentsHistoryPage),
    ),
    handle: { title: 'appointments:history.title', back: '/appointments' },
  },
  {
    path: '/appointments/:appointmentId',
    element: lazyPage(
      () => import('./detail/AppointmentDetailPage').then((module) => module.AppointmentDetailPage),
      <AppointmentDetailPlaceholder />,
    ),
    handle: {
      title: 'appointments:detail.title',
      back: '/appointments',
      openedFrom: [...OPENED_FROM, '/appointments/history', '/notifications', '/finance/*'],
      showBottomNav: false,
    },
  },
  {
    path: '/appointments/v2',
    element: <AppointmentV2Redirect />,
    handle: { title: 'appointments:create.title', back: '/appointments', showBottomNav: false },
  },
  {
    path: '/appointments/create/maintenance',
    element: <LegacyMaintenanceCreateRedirect />,
    handle: { title: 'appointments:maintenance.wizard.title', back: '/appointments' },
  },
  {
    path: '/maintenance/due',
    element: lazyPage(() => import('./maintenance/MaintenanceDuePage').then((module) => module.MaintenanceDuePage)),
    handle: {
      title: 'appointments:maintenance.due.pageTitle',
      back: '/dashboard',
      openedFrom: ['/customers'],
      showBottomNav: false,
    },
  },
]
