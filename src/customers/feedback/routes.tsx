/*
 * Declares the routes for the feedback hub, staff performance and survey settings, plus a redirect
 * from a fixed settings path. Each page loads on demand, and its `handle` carries a translation
 * key for the title and the path that back leads to.
 */
import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { CUSTOMER_PATHS } from '../customer-paths'

/**
 * The pages are named exports, so each import picks its component by hand. `replace` on the
 * redirect keeps the old path out of the history; otherwise going back would only redirect again.
 */
export const FEEDBACK_ROUTES: AppRoute[] = [
  {
    path: CUSTOMER_PATHS.feedback,
    element: lazyPage(() => import('./ratings/FeedbackHubPage').then((module) => module.FeedbackHubPage)),
    handle: { title: 'feedback:hub.title', back: CUSTOMER_PATHS.hub, showBottomNav: false },
  },
  {
    path: CUSTOMER_PATHS.feedbackPerformance,
    element: lazyPage(() =>
      import('./ratings/FeedbackPerformancePage').then((module) => module.FeedbackPerformancePage),
    ),
    handle: { title: 'feedback:performance.title', back: CUSTOMER_PATHS.feedback, showBottomNav: false },
  },
  {
    path: SETTINGS_PATHS.feedback,
    element: lazyPage(() => import('./settings/FeedbackSettingsPage').then((module) => module.FeedbackSettingsPage)),
    handle: {
      title: 'feedback:settings.title',
      back: CUSTOMER_PATHS.feedback,
      // Whoever may set the survey up, but not read its answers, comes from there.
      openedFrom: [CUSTOMER_PATHS.hub],
      showBottomNav: false,
    },
  },
  { path: '/settings/feedback', element: <Navigate to={SETTINGS_PATHS.feedback} replace /> },
]
