import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '../places/settings-paths'

/** The menu as a page, and its hubs. */
export const SETTINGS_ROUTES: AppRoute[] = [
  {
    path: SETTINGS_PATHS.root,
    element: lazyPage(() => import('./SettingsRootPage').then((module) => module.SettingsRootPage)),
    handle: { title: 'settings:more', showBottomNav: true },
  },
  {
    path: SETTINGS_PATHS.support,
    element: lazyPage(() => import('./SupportHubPage').then((module) => module.SupportHubPage)),
    handle: { title: 'settings:hubs.support.title', back: SETTINGS_PATHS.root },
  },
]
