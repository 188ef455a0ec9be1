import type { AppRoute } from '@/shell/page/route-handle'

/** The user's own profile and security. */
export const ACCOUNT_ROUTES: AppRoute[] = []
