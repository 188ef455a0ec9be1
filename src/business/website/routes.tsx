import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { BookingPageSkeleton } from './page/BookingPageSkeleton'

/** The settings of the public booking page. */
export const WEBSITE_ROUTES: AppRoute[] = [
  { path: SETTINGS_PATHS.website, element: <Navigate to={SETTINGS_PATHS.websitePublish} replace /> },
  { path: '/booking', element: <Navigate to={SETTINGS_PATHS.websiteBooking} replace /> },
  {
    path: SETTINGS_PATHS.websitePublish,
    element: lazyPage(
      () => import('./publish/WebsiteSettingsPage').then((module) => module.WebsiteSettingsPage),
      <BookingPageSkeleton variant="website" />,
    ),
    handle: { title: 'booking:websiteSettings.title', back: SETTINGS_PATHS.root },
  },
  {
    path: SETTINGS_PATHS.websiteBooking,
    element: lazyPage(
      () => import('./rules/BookingRulesPage').then((module) => module.BookingRulesPage),
      <BookingPageSkeleton variant="booking" />,
    ),
    handle: { title: 'booking:bookingSettings.title', back: SETTINGS_PATHS.root },
  },
  {
    path: SETTINGS_PATHS.websiteAppearance,
    element: lazyPage(
      () => import('./appearance/AppearanceSettingsPage').then((module) => module.AppearanceSettingsPage),
      <BookingPageSkeleton variant="appearance" />,
    ),
    handle: { title: 'booking:appearanceSettings.title', back: SETTINGS_PATHS.root },
  },
]
