import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { CardSkeleton, FormSkeleton, ListSkeleton } from '@/ui/Placeholders'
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
            index: true,
            element: lazyPage(
              () => import('./home/FinanceHomePage').then((module) => module.FinanceHomePage),
              <CardSkeleton block="h-20" />,
            ),
          },
          {
            path: 'invoices',
            element: lazyPage(
              () => import('./invoices/FinanceInvoicesPage').then((module) => module.FinanceInvoicesPage),
              <ListSkeleton card rows={6} leading="none" badge />,
            ),
            handle: { title: 'finance:desk.invoices', back: '/finance', showBottomNav: false },
          },
          {
            path: 'invoices/create',
            element: lazyPage(
              () => import('./invoices/FinanceWalkInPage').then((module) => module.FinanceWalkInPage),
              <FormSkeleton fields={4} />,
            ),
            handle: { title: 'finance:books.walkIn', back: '/finance/invoices', showBottomNav: false },
          },
          {
            path: 'invoices/:invoiceId',
            element: lazyPage(
              () => import('./invoices/FinanceDeskInvoicePage').then((module) => module.FinanceDeskInvoicePage),
              <CardSkeleton block="h-20" />,
            ),
            handle: { title: 'finance:desk.invoiceDetails', back: '/finance/invoices', showBottomNav: false },
          },
          {
            path: 'invoices/:invoiceId/receipt',
            element: lazyPage(
              () => import('./invoices/FinanceReceiptPage').then((module) => module.FinanceReceiptPage),
              <FormSkeleton />,
            ),
            handle: { title: 'finance:books.saveReceipt', back: '/finance/invoices/:invoiceId', showBottomNav: false },
          },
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
