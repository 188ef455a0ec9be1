import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { Container } from '@/ui/Container'
import { CardSkeleton, FormSkeleton, ListSkeleton } from '@/ui/Placeholders'
import { FinanceAppointmentFactorRedirect, FinanceAppointmentsRedirect } from './redirects'

/** Every `import()` stands inside the condition: else a build without the finance desk would hold its pages too. */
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
          {
            path: 'reviews',
            element: lazyPage(
              () => import('./reviews/FinanceReviewsPage').then((module) => module.FinanceReviewsPage),
              <ListSkeleton card leading="none" lines={3} badge />,
            ),
            handle: { title: 'finance:review.title', back: '/finance', showBottomNav: false },
          },
          {
            path: 'reviews/:requestId',
            element: lazyPage(
              () => import('./reviews/FinanceReviewDetailPage').then((module) => module.FinanceReviewDetailPage),
              <CardSkeleton block="h-64" />,
            ),
            handle: {
              title: 'finance:review.detail',
              back: '/finance/reviews',
              backSearchParam: 'returnTo',
              showBottomNav: false,
            },
          },
          {
            path: 'reconciliations',
            element: lazyPage(
              () => import('./reviews/FinanceReconciliationsPage').then((module) => module.FinanceReconciliationsPage),
              <ListSkeleton card leading="none" rows={2} />,
            ),
            handle: {
              title: 'finance:reconcile.title',
              back: '/finance',
              backSearchParam: 'returnTo',
              showBottomNav: false,
            },
          },
          {
            path: 'settings',
            element: lazyPage(
              () => import('./settings/FinanceSettingsPage').then((module) => module.FinanceSettingsPage),
              <FormSkeleton action={false} />,
            ),
            handle: {
              title: 'finance:settings.title',
              back: '/finance',
              backSearchParam: 'returnTo',
              showBottomNav: false,
            },
          },
          {
            path: 'earnings',
            element: lazyPage(
              () => import('./earnings/FinanceEarningsPage').then((module) => module.FinanceEarningsPage),
              <CardSkeleton block="h-72" />,
            ),
            handle: { title: 'finance:earnings.title', back: '/settings' },
          },
          {
            path: 'expenses',
            element: lazyPage(
              () => import('./expenses/FinanceExpensesPage').then((module) => module.FinanceExpensesPage),
              <ListSkeleton card leading="none" badge />,
            ),
            handle: { title: 'finance:books.expenses', back: '/finance', showBottomNav: false },
          },
          {
            path: 'expenses/create',
            element: lazyPage(
              () => import('./expenses/FinanceExpenseCreatePage').then((module) => module.FinanceExpenseCreatePage),
              <FormSkeleton fields={4} />,
            ),
            handle: { title: 'finance:books.saveExpense', back: '/finance/expenses', showBottomNav: false },
          },
          {
            path: 'expenses/:expenseId',
            element: lazyPage(
              () => import('./expenses/FinanceExpenseDetailPage').then((module) => module.FinanceExpenseDetailPage),
              <CardSkeleton block="h-20" />,
            ),
            handle: { title: 'finance:books.expenses', back: '/finance/expenses', showBottomNav: false },
          },
          {
            path: 'ledger',
            element: lazyPage(
              () => import('./ledger/FinanceLedgerPage').then((module) => module.FinanceLedgerPage),
              <CardSkeleton block="h-40" />,
            ),
            handle: { title: 'finance:ledger.title', back: '/finance', showBottomNav: false },
          },
          {
            path: 'ledger/:kind/:movementId',
            element: lazyPage(
              () => import('./ledger/FinanceMovementPage').then((module) => module.FinanceMovementPage),
              <CardSkeleton block="h-20" />,
            ),
            handle: { title: 'finance:desk.movementDetail', back: '/finance/ledger', showBottomNav: false },
          },
        ],
      },
      {
        path: '/finance/reports',
        element: lazyPage(
          () => import('./reporting/FinanceReportsPage').then((module) => module.FinanceReportsPage),
          <Container>
            <CardSkeleton block="h-20" />
          </Container>,
        ),
        handle: {
          title: 'finance:reports.title',
          back: '/settings',
          backSearchParam: 'returnTo',
          showBottomNav: false,
        },
      },
    ]
  : []
