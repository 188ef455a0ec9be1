import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import { NotificationSettingsSkeleton } from '@/shell/page/NotificationSettingsSkeleton'
import type { AppRoute } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'

/** The SMS credit. */
export const SMS_ROUTES: AppRoute[] = [
  {
    path: SETTINGS_PATHS.sms,
    element: lazyPage(
      () => import('./sms-credit/SmsDashboardPage').then((module) => module.SmsDashboardPage),
      <NotificationSettingsSkeleton />,
    ),
    handle: { title: 'sms:title', back: SETTINGS_PATHS.root },
  },
  { path: '/settings/sms-packages', element: <Navigate to={SETTINGS_PATHS.sms} replace /> },
]
