/*
 * Routes the notification settings path to a page that is loaded on demand; the skeleton is
 * imported directly, so that it can be drawn while the page's module is still on its way.
 */
import { lazyPage } from '@/shell/page/lazy-page'
import { NotificationSettingsSkeleton } from '@/shell/page/NotificationSettingsSkeleton'
import type { AppRoute } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'

export const NOTIFICATION_SETTINGS_ROUTES: AppRoute[] = [
  {
    path: '/settings/notifications',
    element: lazyPage(
      () => import('./NotificationSettingsPage').then((module) => module.NotificationSettingsPage),
      <NotificationSettingsSkeleton />,
    ),
    handle: { title: 'notificationSettings:title', back: SETTINGS_PATHS.root },
  },
]
