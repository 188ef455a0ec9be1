import type { AppRoute } from '@/shell/page/route-handle'

/** The book, a single appointment and the booking of a new one. */
export const APPOINTMENT_ROUTES: AppRoute[] = []
