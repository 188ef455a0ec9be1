import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { ProfileSkeleton } from './ProfileSkeleton'

/** The user's own profile and security. */
export const ACCOUNT_ROUTES: AppRoute[] = [
  {
    path: '/profile',
    element: lazyPage(() => import('./ProfilePage').then((module) => module.ProfilePage), <ProfileSkeleton />),
    handle: { title: 'profile:title', back: '/settings' },
  },
  {
    path: '/settings/privacy',
    element: lazyPage(() => import('./SecurityPrivacyPage').then((module) => module.SecurityPrivacyPage)),
    handle: { title: 'privacy:title', back: '/settings/support' },
  },
]
