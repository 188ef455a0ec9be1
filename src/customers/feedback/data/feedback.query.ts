import { queryOptions } from '@tanstack/react-query'
import { feedbackApi } from '@/session/operations'
import { DEFAULT_STALE_TIME_MS } from '@/session/query-client'
import { FeedbackConsent, type FeedbackGroupBy } from '@/shared/lib/api/openapi/enumerations'
import type { PagedEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type { FeedbackInvite, FeedbackListFilters } from '@/shared/lib/api/openapi/records/feedback'
import { isRecord } from '@/shared/record'
import { feedbackKeys } from './feedback-keys'

const FEEDBACK_OVERVIEW_STALE_TIME = 45_000
const PAGE_SIZE = 10

/** Every screen here shows by itself what it could not read. */
const quietly = (signal: AbortSignal) => ({ signal, skipErrorToast: true })

/** An answer without its record shows as a failure, so the next opening asks again. */
const freshOnlyWithData = ({ state }: { state: { data: unknown } }) => (state.data ? DEFAULT_STALE_TIME_MS : 0)

const toInvitePage = ({ data, meta }: PagedEnvelope<FeedbackInvite>) => ({ items: data ?? [], meta })

export const feedbackOverviewQuery = (businessId: string) =>
  queryOptions({
    queryKey: feedbackKeys.overview(businessId),
    queryFn: async ({ signal }) =>
      (await feedbackApi.getBusinessFeedbackOverview({ businessId }, quietly(signal))).data ?? null,
    staleTime: FEEDBACK_OVERVIEW_STALE_TIME,
  })

export const feedbackListQuery = (businessId: string, filters: FeedbackListFilters) =>
  queryOptions({
    queryKey: feedbackKeys.list(businessId, filters),
    queryFn: async ({ signal }) =>
      toInvitePage(
        await feedbackApi.listBusinessFeedback({ businessId, page: 1, limit: PAGE_SIZE, ...filters }, quietly(signal)),
      ),
  })

export const feedbackDetailQuery = (businessId: string, id: string) =>
  queryOptions({
    queryKey: feedbackKeys.detail(businessId, id),
    queryFn: async ({ signal }) =>
      (await feedbackApi.getBusinessFeedbackFollowUpDetail({ businessId, id }, quietly(signal))).data ?? null,
    staleTime: freshOnlyWithData,
  })

export const feedbackPerformanceQuery = (businessId: string, groupBy: FeedbackGroupBy) =>
  queryOptions({
    queryKey: feedbackKeys.performance(businessId, { groupBy }),
    queryFn: async ({ signal }) =>
      (await feedbackApi.listBusinessFeedbackPerformance({ businessId, groupBy }, quietly(signal))).data ?? [],
  })

export const feedbackPersonnelReviewsQuery = (businessId: string, personnelId: string, page: number) =>
  queryOptions({
    queryKey: [...feedbackKeys.personnel(businessId, personnelId), page],
    queryFn: async ({ signal }) => {
      const fields = { businessId, personnelId, page, limit: PAGE_SIZE }
      return toInvitePage(await feedbackApi.listBusinessFeedbackPersonnelDetail(fields, quietly(signal)))
    },
  })

export const feedbackSettingsQuery = (businessId: string) =>
  queryOptions({
    queryKey: feedbackKeys.settings(businessId),
    queryFn: async ({ signal }) =>
      (await feedbackApi.getBusinessFeedbackSettings({ businessId }, quietly(signal))).data ?? null,
    staleTime: freshOnlyWithData,
  })

export const feedbackCustomerExportQuery = (businessId: string, customerId: string) =>
  queryOptions({
    queryKey: feedbackKeys.customerExport(businessId, customerId),
    queryFn: async ({ signal }) =>
      (await feedbackApi.exportBusinessFeedbackCustomerData({ businessId, customerId }, quietly(signal))).data ?? null,
  })

function parseFeedbackConsentState(data: unknown): FeedbackConsent | null {
  return Object.values(FeedbackConsent).find((state) => isRecord(data) && data.state === state) ?? null
}

/** A customer without a consent record is answered with a 404. */
export const feedbackConsentQuery = (businessId: string, customerId: string) =>
  queryOptions({
    queryKey: feedbackKeys.consent(businessId, customerId),
    queryFn: async ({ signal }) => {
      const { data } = await feedbackApi.getBusinessFeedbackCustomerConsent({ businessId, customerId }, quietly(signal))
      return { state: parseFeedbackConsentState(data) }
    },
  })
