import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'

/** Choosing and founding a business. */
export const WORKSPACE_ROUTES: AppRoute[] = [
  {
    path: '/workspace',
    element: lazyPage(() => import('./WorkspaceHubPage').then((module) => module.WorkspaceHubPage)),
    handle: { title: 'workspace:hub.title' },
  },
  {
    path: '/workspace/create',
    element: lazyPage(() => import('./WorkspaceCreatePage').then((module) => module.WorkspaceCreatePage)),
    handle: { title: 'workspace:create.title' },
  },
]
