import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { lazyPage } from '../page/lazy-page'
import type { AppRoute } from '../page/route-handle'
import { SETTINGS_PATHS } from '../places/settings-paths'
import { TicketSkeleton, TicketsListSkeleton } from './TicketSkeletons'
import { TICKET_PATHS } from './ticket-paths'

/** Support can be asked before there is a business. */
export const TICKET_ROUTES: AppRoute[] = [
  {
    path: TICKET_PATHS.list,
    element: lazyPage(
      () => import('./TicketsListPage').then((module) => module.TicketsListPage),
      <TicketsListSkeleton />,
    ),
    handle: { title: 'tickets:title', back: SETTINGS_PATHS.support, backWithoutBusiness: '/workspace' },
  },
  {
    path: TICKET_PATHS.create,
    element: lazyPage(
      () => import('./CreateTicketPage').then((module) => module.CreateTicketPage),
      <Container>
        <FormSkeleton fields={['field', 'textarea']} />
      </Container>,
    ),
    handle: { title: 'tickets:createTicket', back: TICKET_PATHS.list },
  },
  {
    path: '/tickets/:ticketId',
    element: lazyPage(() => import('./TicketDetailPage').then((module) => module.TicketDetailPage), <TicketSkeleton />),
    handle: { title: 'tickets:ticketDetails', back: TICKET_PATHS.list },
  },
]
