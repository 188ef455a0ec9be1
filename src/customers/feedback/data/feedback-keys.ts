/*
 * Builds the cache keys for feedback data. Each starts with `all(businessId)`, and TanStack Query
 * matches keys by prefix, so marking that one stale reaches the rest.
 */
import { feedbackKey as all } from '@/session/query-keys'
import type { FeedbackGroupBy } from '@/shared/lib/api/openapi/enumerations'
import type { FeedbackListFilters } from '@/shared/lib/api/openapi/records/feedback'

export const feedbackKeys = {
  all,
  settings: (businessId: string) => [...all(businessId), 'settings'] as const,
  overview: (businessId: string) => [...all(businessId), 'overview'] as const,
  // Keys are compared by content, so equal filters in a new object find the same entry.
  list: (businessId: string, filters: FeedbackListFilters) => [...all(businessId), 'list', filters] as const,
  detail: (businessId: string, id: string) => [...all(businessId), 'detail', id] as const,
  performance: (businessId: string, params: { groupBy: FeedbackGroupBy }) =>
    [...all(businessId), 'performance', params] as const,
  personnel: (businessId: string, personnelId: string) => [...all(businessId), 'personnel', personnelId] as const,
  // Shares its start with `consent`; the last word keeps the two entries apart.
  customerExport: (businessId: string, customerId: string) =>
    [...all(businessId), 'customer', customerId, 'export'] as const,
  consent: (businessId: string, customerId: string) => [...all(businessId), 'customer', customerId, 'consent'] as const,
}
