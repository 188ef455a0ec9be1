/*
 * Leads `/join/:token` to the invitation page, whose code is fetched by a dynamic import and which
 * stands inside an error boundary of its own.
 */
import { Outlet } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'
import { ErrorBoundary } from '../page/ErrorBoundary'

/**
 * The import yields a whole module, so its named export is picked out.
 */
const joinPage = lazyPage(
  () => import('./PersonnelJoinPage').then((module) => module.PersonnelJoinPage),
  <BootstrapScreen state="loading" />,
)

/** Invitation links; they stand outside of both layouts. */
export const JOIN_ROUTES: AppRoute[] = [
  {
    element: (
      <ErrorBoundary>
        <Outlet />
      </ErrorBoundary>
    ),
    children: [{ path: '/join/:token', element: joinPage }],
  },
]
