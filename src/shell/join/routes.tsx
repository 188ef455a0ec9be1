import type { AppRoute } from '@/shell/page/route-handle'

/** Invitation links; they stand outside of both layouts. */
export const JOIN_ROUTES: AppRoute[] = []
