/*
 * Maps the addresses of the price list and the service forms to pages that are imported
 * dynamically. The three form routes share one placeholder and one handle: their way back is the
 * price list unless the returnTo parameter names another place. The list itself leads back to the
 * settings.
 */
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute, RouteHandle } from '@/shell/page/route-handle'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'

/**
 * One element serves all the form routes, which works because it holds nothing that depends on the
 * route.
 */
const formPlaceholder = (
  <Container>
    <FormSkeleton fields={4} />
  </Container>
)

/** A form that was opened in the middle of something else, as of a booking, leads back there. */
const FORM: RouteHandle = { back: '/services', backSearchParam: 'returnTo' }

/** The price list, and the forms of a service. */
export const SERVICE_ROUTES: AppRoute[] = [
  {
    path: '/services',
    element: lazyPage(() => import('./list/ServicesListPage').then((module) => module.ServicesListPage)),
    handle: { title: 'business:services', back: '/settings' },
  },
  {
    path: '/services/create',
    element: lazyPage(
      () => import('./create/ServiceCreatePage').then((module) => module.ServiceCreatePage),
      formPlaceholder,
    ),
    handle: { ...FORM, title: 'services:create.title' },
  },
  {
    path: '/services/create/custom',
    element: lazyPage(
      () => import('./create/ServiceCreatePage').then((module) => module.CreateCustomServiceRedirect),
      formPlaceholder,
    ),
    handle: { ...FORM, title: 'services:create.title' },
  },
  {
    path: '/services/:serviceId/edit',
    element: lazyPage(() => import('./edit/ServiceFormPage').then((module) => module.ServiceFormPage), formPlaceholder),
    handle: { ...FORM, title: 'services:edit.title' },
  },
]
