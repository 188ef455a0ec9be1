import type { AppRoute } from '@/shell/page/route-handle'

/** Under the sign-in layout. */
export const SIGN_IN_ROUTES: AppRoute[] = []
