import type { AppRoute } from '@/shell/page/route-handle'

/** The menu as a page, and its hubs. */
export const SETTINGS_ROUTES: AppRoute[] = []
