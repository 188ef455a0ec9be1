/*
 * Registers the notifications page as a route that is loaded on demand and leads back to the
 * settings root.
 */
import { Container } from '@/ui/Container'
import { ListSkeleton } from '@/ui/Placeholders'
import { lazyPage } from '../page/lazy-page'
import type { AppRoute } from '../page/route-handle'
import { SETTINGS_PATHS } from '../places/settings-paths'

/**
 * The placeholder has the same rows as the page's own, so the skeleton stays alike while first the
 * code and then the data load.
 */
export const NOTIFICATION_ROUTES: AppRoute[] = [
  {
    path: '/notifications',
    element: lazyPage(
      () => import('./NotificationsPage').then((module) => module.NotificationsPage),
      <Container className="pt-13">
        <ListSkeleton card rows={5} leading="tile" lines={3} />
      </Container>,
    ),
    handle: { title: 'notifications:title', back: SETTINGS_PATHS.root },
  },
]
