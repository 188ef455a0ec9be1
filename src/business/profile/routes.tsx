/*
 * Declares the route of the business profile settings: the page's code comes through a dynamic
 * import, with a skeleton as its placeholder, and back leads to the settings root.
 */
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { BusinessSettingsSkeleton } from './BusinessSettingsSkeleton'

export const BUSINESS_PROFILE_ROUTES: AppRoute[] = [
  {
    path: SETTINGS_PATHS.businessProfile,
    element: lazyPage(
      () => import('./BusinessSettingsPage').then((module) => module.BusinessSettingsPage),
      <BusinessSettingsSkeleton />,
    ),
    handle: { title: 'business:profile', back: SETTINGS_PATHS.root },
  },
]
