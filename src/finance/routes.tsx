import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { FinanceAppointmentFactorRedirect, FinanceAppointmentsRedirect } from './redirects'

/** The salon's books. Every `import()` stands inside the condition, or the build would write its module. */
export const FINANCE_ROUTES: AppRoute[] = __SALON_FINANCE__
  ? [
      {
        path: '/finance',
        element: lazyPage(() => import('./FinanceLayout').then((module) => module.FinanceLayout)),
        handle: { title: 'finance:home.title', showBottomNav: true },
        children: [
          {
            path: 'appointments',
            element: <FinanceAppointmentsRedirect />,
            handle: { title: 'appointments:title' },
          },
          {
            path: 'appointments/:appointmentId',
            element: <FinanceAppointmentFactorRedirect />,
            handle: { title: 'appointments:detail.title', back: '/appointments', showBottomNav: false },
          },
          { path: 'books', element: <Navigate replace to="/finance" /> },
        ],
      },
    ]
  : []
