/*
 * Reads the SMS campaigns of one business through React Query: a single campaign, a list that
 * grows page by page, and the saved segments of its customers. The detail and the list fetcher
 * both hold a fresh answer against what the cache has under the same key, and when a status has
 * moved they mark the balance stale, so that credit figures follow a change made elsewhere. A
 * detail answer is unwrapped and its gaps are filled before it is cached.
 */
import { type QueryKey, queryOptions, useQuery } from '@tanstack/react-query'
import { HELD, quietly, tellRefusal } from '@/session/error-toasts'
import { customersApi, smsCampaignsApi } from '@/session/operations'
import { invalidateQueryKeys } from '@/session/query-helpers'
import { smsQueryKeys } from '@/session/query-keys'
import { useGrowingList } from '@/session/use-growing-list'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { mapCampaignError } from './campaign-errors'
import {
  CAMPAIGN_PAGE_SIZE,
  type CampaignListPage,
  hasNextCampaignPage,
  normalizeCampaignListPage,
} from './campaign-list-page'
import { readCampaign } from './read-campaign'

/**
 * Every key begins with the two parts of `all`. React Query matches keys by prefix, so
 * invalidating `all` reaches each list page, detail and segment query of the business, while
 * `lists` reaches the list pages alone.
 */
export const smsCampaignKeys = {
  all: (businessId: string) => ['sms-campaigns', businessId] as const,
  lists: (businessId: string) => ['sms-campaigns', businessId, 'list'] as const,
  detail: (businessId: string, id: string) => ['sms-campaigns', businessId, 'detail', id] as const,
  segments: (businessId: string) => ['sms-campaigns', businessId, 'segments'] as const,
}

/** A campaign that moves on reserves, spends or returns credit. */
export const staleAfterStatusChange = (businessId: string): QueryKey[] => [
  smsCampaignKeys.lists(businessId),
  smsQueryKeys.balance(businessId),
]

export interface CampaignAnswer {
  campaign: SmsCampaign
  message?: string
  /** What its writer had handed in before. The campaign is the draft of her newer text. */
  handedIn?: SmsCampaign
}

/**
 * An envelope without data throws, so the query that asked ends in its error state and no empty
 * campaign gets into the cache.
 */
export function unwrapCampaignAnswer({ data, message }: ApiEnvelope<SmsCampaign>): CampaignAnswer {
  if (!data) throw new Error('SMS campaign unavailable')
  return { campaign: readCampaign(data), message }
}

const SNAPSHOT_POLL_MS = 3000

const campaignDetailQuery = (businessId: string, id: string) =>
  queryOptions({
    queryKey: smsCampaignKeys.detail(businessId, id),
    queryFn: async ({ client, queryKey, signal }) => {
      // Has to be read here, since the cache takes the new campaign once this function returns. On
      // a first load it is undefined, which differs from any status, so the lists and the balance
      // are refreshed then too.
      const before = client.getQueryData<SmsCampaign>(queryKey)
      const answer = await smsCampaignsApi
        .getSmsCampaign({ businessId, id }, { signal, ...HELD })
        .catch((error: unknown) => {
          // The page tells of a failure itself. Only where it gives way to the list does a toast have to.
          if (mapCampaignError(error).kind === 'leaveList') tellRefusal(error)
          // Thrown on, because a catch that returned nothing would pass undefined to the
          // unwrapping below and bury the real error under a TypeError.
          throw error
        })
      const { campaign } = unwrapCampaignAnswer(answer)
      if (campaign.status !== before?.status) invalidateQueryKeys(client, staleAfterStatusChange(businessId))
      return campaign
    },
    // Support, the clock and a purchase all move a campaign on without a word to this device.
    refetchOnMount: 'always',
    refetchOnWindowFocus: 'always',
    // `false` ends the polling: a campaign in SNAPSHOTTING is asked for again after 3000 ms, and
    // the first answer with another status stops it.
    refetchInterval: ({ state }) => state.data?.status === 'SNAPSHOTTING' && SNAPSHOT_POLL_MS,
  })

export const useCampaignDetailQuery = (businessId: string, id: string) => useQuery(campaignDetailQuery(businessId, id))

export async function fetchCampaignListPage(businessId: string, page: number, request: RequestOptions) {
  const answer = await smsCampaignsApi.listSmsCampaigns({ businessId, page, limit: CAMPAIGN_PAGE_SIZE }, request)
  return normalizeCampaignListPage(answer, page)
}

/**
 * Any added row, new order or changed status alters this string. An uncached page gives undefined
 * and an empty one '', so even an empty first answer counts as a change.
 */
const listStatuses = (page: CampaignListPage | undefined) => page?.items.map(({ id, status }) => id + status).join()

const campaignListPageQuery = (businessId: string, page: number) =>
  queryOptions({
    queryKey: [...smsCampaignKeys.lists(businessId), page],
    queryFn: async ({ client, queryKey, signal }) => {
      const list = await fetchCampaignListPage(businessId, page, quietly(signal))
      if (listStatuses(list) !== listStatuses(client.getQueryData<CampaignListPage>(queryKey))) {
        invalidateQueryKeys(client, [smsQueryKeys.balance(businessId)])
      }
      // The total is worked out from whether another page follows: page 2 reports 3 when one does
      // and 2 when it is the last.
      return { ...list, meta: { totalPages: hasNextCampaignPage(list) ? page + 1 : page } }
    },
    refetchOnMount: 'always',
  })

/** The service can't filter by phase, so every filter narrows the same pages. */
export const useCampaignListQuery = (businessId: string) =>
  useGrowingList((page) => campaignListPageQuery(businessId, page))

export const useSavedSegmentsQuery = (businessId: string, enabled: boolean) =>
  useQuery({
    queryKey: smsCampaignKeys.segments(businessId),
    queryFn: async ({ signal }) => {
      const { data } = await customersApi.listBusinessCustomerSavedSegments(
        { businessId, page: 1, limit: 100 },
        quietly(signal),
      )
      // React Query refuses undefined as a result, so an answer without data becomes an empty
      // list.
      return data ?? []
    },
    enabled,
  })
