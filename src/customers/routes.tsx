import { Navigate, useParams } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { buildCustomerPath, CUSTOMER_PATHS } from './customer-paths'
import { CustomerProfilePlaceholder } from './profile/CustomerProfilePlaceholder'

/** A customer is edited on her profile. */
function CustomerEditRedirect() {
  const { customerId } = useParams()
  return <Navigate to={customerId ? buildCustomerPath(customerId) : CUSTOMER_PATHS.hub} replace />
}

const formPlaceholder = (fields: number) => (
  <Container className="pb-3">
    <FormSkeleton fields={fields} action={fields > 1} />
  </Container>
)

/** The customers' area. A child shows the bottom bar unless it says otherwise. */
export const CUSTOMER_ROUTES: AppRoute[] = [
  {
    path: CUSTOMER_PATHS.hub,
    handle: { title: 'customers:title', showBottomNav: true },
    children: [
      {
        index: true,
        element: lazyPage(() => import('./directory/CustomersHubPage').then((module) => module.CustomersHubPage)),
      },
      {
        path: 'list',
        element: lazyPage(() => import('./directory/CustomersListPage').then((module) => module.CustomersListPage)),
        handle: { title: 'customers:directory.title', back: CUSTOMER_PATHS.hub },
      },
      {
        path: 'create',
        element: lazyPage(
          () => import('./create/CustomerCreatePage').then((module) => module.CustomerCreatePage),
          formPlaceholder(4),
        ),
        handle: {
          title: 'customers:create.title',
          back: CUSTOMER_PATHS.hub,
          openedFrom: [CUSTOMER_PATHS.directory],
          showBottomNav: false,
        },
      },
      {
        path: 'create/bulk/excel',
        element: lazyPage(
          () => import('./import/ImportExcelPage').then((module) => module.ImportExcelPage),
          formPlaceholder(1),
        ),
        handle: { title: 'customers:create.bulk.excel.title', back: CUSTOMER_PATHS.createMany, showBottomNav: false },
      },
      {
        path: 'create/bulk/contacts',
        element: lazyPage(
          () => import('./import/ImportContactsPage').then((module) => module.ImportContactsPage),
          formPlaceholder(1),
        ),
        handle: {
          title: 'customers:create.bulk.contacts.title',
          back: CUSTOMER_PATHS.createMany,
          showBottomNav: false,
        },
      },
      {
        path: ':customerId',
        element: lazyPage(
          () => import('./profile/CustomerDetailPage').then((module) => module.CustomerDetailPage),
          <CustomerProfilePlaceholder />,
        ),
        handle: {
          title: 'customers:detail.title',
          back: CUSTOMER_PATHS.hub,
          openedFrom: [CUSTOMER_PATHS.directory, '/maintenance/due', '/appointments/*'],
          showBottomNav: false,
        },
      },
      {
        path: ':customerId/edit',
        element: <CustomerEditRedirect />,
        handle: { title: 'customers:detail.title', back: CUSTOMER_PATHS.hub, showBottomNav: false },
      },
    ],
  },
]
