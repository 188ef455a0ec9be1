/*
 * Reads customer feedback through TanStack Query, with a cache key from feedbackKeys and an abort
 * signal passed on by `quietly` in each query function. The two paged lists run through
 * useGrowingList, which asks for one page of options at a time; the other hooks read a single
 * answer. An answer without data becomes null or an empty list, because TanStack Query treats
 * undefined from a query function as a failure. How soon an answer counts as stale differs from
 * query to query and decides whether an opening reads again.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { feedbackApi } from '@/session/operations'
import { DEFAULT_STALE_TIME_MS } from '@/session/query-client'
import { useGrowingList } from '@/session/use-growing-list'
import { FeedbackConsent, type FeedbackGroupBy } from '@/shared/lib/api/openapi/enumerations'
import type { FeedbackListFilters } from '@/shared/lib/api/openapi/records/feedback'
import { unwrapPage } from '@/shared/lib/api/unwrap-envelope'
import { isRecord } from '@/shared/record'
import { feedbackKeys } from './feedback-keys'

/** The list of complaints is as fresh as the tile that counts them. */
const FEEDBACK_OVERVIEW_STALE_TIME = 45_000
/**
 * Shared by both paged lists. In feedbackListQuery the filters are spread after it, so a limit
 * among the filters would win over these 10.
 */
const PAGE_SIZE = 10

/** An answer without its record shows as a failure, so the next opening asks again. */
const freshOnlyWithData = ({ state }: { state: { data: unknown } }) => (state.data ? DEFAULT_STALE_TIME_MS : 0)

export const useFeedbackOverviewQuery = (businessId: string) =>
  useQuery({
    queryKey: feedbackKeys.overview(businessId),
    queryFn: async ({ signal }) =>
      (await feedbackApi.getBusinessFeedbackOverview({ businessId }, quietly(signal))).data ?? null,
    staleTime: FEEDBACK_OVERVIEW_STALE_TIME,
  })

/**
 * The filters, page included, go to both the key and the request. One without the other would let
 * two different pages or statuses share a cached answer.
 */
const feedbackListQuery = (businessId: string, filters: FeedbackListFilters) =>
  queryOptions({
    queryKey: feedbackKeys.list(businessId, filters),
    queryFn: async ({ signal }) =>
      unwrapPage(await feedbackApi.listBusinessFeedback({ businessId, limit: PAGE_SIZE, ...filters }, quietly(signal))),
    staleTime: FEEDBACK_OVERVIEW_STALE_TIME,
  })

export const useFeedbackListQuery = (businessId: string, filters: FeedbackListFilters) =>
  useGrowingList((page) => feedbackListQuery(businessId, { ...filters, page }), { keepsPages: true })

/** Read at every opening: a colleague may have closed the complaint since. */
export const useFeedbackDetailQuery = (businessId: string, id: string, enabled: boolean) =>
  useQuery({
    enabled,
    queryKey: feedbackKeys.detail(businessId, id),
    // Runs only while `enabled` is true. With a stale time of 0 the cached record is stale at
    // once, so enabling the query again shows it and reads anew.
    queryFn: async ({ signal }) =>
      (await feedbackApi.getBusinessFeedbackFollowUpDetail({ businessId, id }, quietly(signal))).data ?? null,
    staleTime: 0,
  })

/**
 * Sets no stale time of its own, so the client's default applies. A missing list becomes an empty
 * one, and callers can map over the data without a null check.
 */
export const useFeedbackPerformanceQuery = (businessId: string, groupBy: FeedbackGroupBy) =>
  useQuery({
    queryKey: feedbackKeys.performance(businessId, { groupBy }),
    queryFn: async ({ signal }) =>
      (await feedbackApi.listBusinessFeedbackPerformance({ businessId, groupBy }, quietly(signal))).data ?? [],
  })

/**
 * The page comes last in the key, so the personnel key alone is a prefix that matches all pages of
 * this person when the cache is invalidated.
 */
const feedbackPersonnelReviewsQuery = (businessId: string, personnelId: string, page: number) =>
  queryOptions({
    queryKey: [...feedbackKeys.personnel(businessId, personnelId), page],
    queryFn: async ({ signal }) => {
      const fields = { businessId, personnelId, page, limit: PAGE_SIZE }
      return unwrapPage(await feedbackApi.listBusinessFeedbackPersonnelDetail(fields, quietly(signal)))
    },
  })

export const useFeedbackPersonnelReviewsQuery = (businessId: string, personnelId: string, enabled: boolean) =>
  useGrowingList((page) => feedbackPersonnelReviewsQuery(businessId, personnelId, page), { enabled, keepsPages: true })

export const feedbackSettingsQuery = (businessId: string) =>
  queryOptions({
    queryKey: feedbackKeys.settings(businessId),
    queryFn: async ({ signal }) =>
      (await feedbackApi.getBusinessFeedbackSettings({ businessId }, quietly(signal))).data ?? null,
    staleTime: freshOnlyWithData,
  })

/**
 * 'always' reads again on mount even when the cached settings are still fresh by
 * `freshOnlyWithData`; the cached ones show meanwhile.
 */
export const useFeedbackSettingsQuery = (businessId: string) =>
  useQuery({ ...feedbackSettingsQuery(businessId), refetchOnMount: 'always' })

async function fetchFeedbackCustomerExport(businessId: string, customerId: string, signal: AbortSignal) {
  return (
    (await feedbackApi.exportBusinessFeedbackCustomerData({ businessId, customerId }, quietly(signal))).data ?? null
  )
}

export const useFeedbackCustomerExportQuery = (businessId: string, customerId: string) =>
  useQuery({
    queryKey: feedbackKeys.customerExport(businessId, customerId),
    queryFn: ({ signal }) => fetchFeedbackCustomerExport(businessId, customerId, signal),
  })

/**
 * Compares with the known enum values instead of casting. An answer that isn't a record, or whose
 * state is none of them, gives null, so an unknown state is never taken for a yes or a no.
 */
function parseFeedbackConsentState(data: unknown): FeedbackConsent | null {
  return Object.values(FeedbackConsent).find((state) => isRecord(data) && data.state === state) ?? null
}

/** A customer without a consent record is answered with a 404. */
export const feedbackConsentQuery = (businessId: string, customerId: string) =>
  queryOptions({
    queryKey: feedbackKeys.consent(businessId, customerId),
    queryFn: async ({ signal }) => {
      const { data } = await feedbackApi.getBusinessFeedbackCustomerConsent({ businessId, customerId }, quietly(signal))
      // The state is wrapped in an object, so an answer that came but couldn't be read, { state:
      // null }, stays distinct from having no data yet.
      return { state: parseFeedbackConsentState(data) }
    },
  })

/** Her profile changes it, so it opens on the answer as it is now. */
export const useFeedbackConsentQuery = (businessId: string, customerId: string) =>
  useQuery({ ...feedbackConsentQuery(businessId, customerId), refetchOnMount: 'always' })
