import type { AppRoute } from '@/shell/page/route-handle'

/** Choosing and founding a business. */
export const WORKSPACE_ROUTES: AppRoute[] = []
