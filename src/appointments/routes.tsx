import type { AppRoute } from '@/shell/page/route-handle'
import { AppointmentV2Redirect, LegacyMaintenanceCreateRedirect } from './redirects'

/** The book, a single appointment and the booking of a new one. */
export const APPOINTMENT_ROUTES: AppRoute[] = [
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
]
