import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query'
import { useSyncExternalStore } from 'react'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { getAccessToken, isLogoutPending, subscribeTokens } from '@/shared/token-store'
import { normalizeUserProfile } from './account/session-state'
import { quietly } from './error-toasts'
import { businessApi, businessPermissionsApi, referralApi, servicesApi, usersApi } from './operations'
import { shouldRetryQuery } from './query-client'
import {
  assignableStaffQueryKeys,
  BUSINESS_PERMISSIONS_QUERY_KEY,
  BUSINESSES_QUERY_KEY,
  PROFILE_QUERY_KEY,
  referralQueryKeys,
  SESSION_QUERY_KEYS,
  type ServicesListFilter,
  walletQueryKeys,
} from './query-keys'

// Read quietly: the gates show a screen of their own when these can't be read, and nobody waits for the referral summary.

export const profileQuery = queryOptions({
  queryKey: PROFILE_QUERY_KEY,
  queryFn: async ({ signal }) => unwrapEnvelope(await usersApi.getMyUserProfile(quietly(signal))),
  // The app opens with it: offline the question must fail, not wait unsent behind a spinner.
  networkMode: 'always',
})

export const referralQuery = queryOptions({
  queryKey: referralQueryKeys.me(),
  queryFn: async ({ signal }) => (await referralApi.getMyReferral(quietly(signal))).data ?? null,
})

export const businessesQuery = queryOptions({
  queryKey: BUSINESSES_QUERY_KEY,
  queryFn: async ({ signal }) => (await businessApi.listMyBusinesses(quietly(signal))).data ?? [],
})

/** The codes that the signed-in member holds in the business. */
export const businessPermissionsQuery = (businessId: string) =>
  queryOptions({
    queryKey: [...BUSINESS_PERMISSIONS_QUERY_KEY, businessId],
    queryFn: async ({ signal }) => {
      const { data } = await businessPermissionsApi.getBusinessPermissions({ businessId }, quietly(signal))
      return Array.isArray(data) ? data : []
    },
    retry: shouldRetryQuery,
  })

/**
 * Whether the browser holds the tokens of a signed-in user; draws the component anew when that changes. Tokens that are
 * kept only until the service has heard of a sign-out don't count.
 */
function useHasAccessToken(): boolean {
  return useSyncExternalStore(subscribeTokens, () => getAccessToken() !== null && !isLogoutPending())
}

export function useUserProfile(options?: { refetchOnMount: 'always' }) {
  return useQuery({ ...profileQuery, ...options, enabled: useHasAccessToken(), select: normalizeUserProfile })
}

/** The profile as the service sends it. */
export function useRawUserProfile() {
  return useQuery({ ...profileQuery, enabled: useHasAccessToken() })
}

export function useMyReferral() {
  return useQuery({ ...referralQuery, enabled: useHasAccessToken() })
}

export function useHasActiveReferralCampaign(): boolean {
  return useMyReferral().data?.hasActiveCampaign === true
}

export async function fetchBusinessServices(
  businessId: string,
  { locationId, includeMaintenances = false }: ServicesListFilter = {},
  signal?: AbortSignal,
  options?: RequestOptions,
) {
  const location = locationId?.trim()
  const { data } = await servicesApi.listBusinessServices(
    { businessId, includeMaintenances, ...(location && { locationId: location }) },
    { signal, ...options },
  )
  return Array.isArray(data) ? data : []
}

export function invalidateWalletQueries(cache: QueryClient, businessId: string): Promise<void> {
  return cache.invalidateQueries({ queryKey: walletQueryKeys.business(businessId) })
}

export function invalidateAssignableStaff(cache: QueryClient): Promise<void> {
  return cache.invalidateQueries({ queryKey: assignableStaffQueryKeys.all })
}

/** Reads anew what belongs to the user; resolves when that is done. What was read at or after `since` counts as new. */
export async function invalidateSessionQueries(cache: QueryClient, since = Number.POSITIVE_INFINITY): Promise<void> {
  await Promise.all(
    SESSION_QUERY_KEYS.map((queryKey) =>
      cache.invalidateQueries({ queryKey, predicate: ({ state }) => state.dataUpdatedAt < since }),
    ),
  )
}

/** Forgets what belongs to the user. Screens that show the profile see at once that there is none. */
export function removeSessionQueries(cache: QueryClient): void {
  cache.setQueryData(PROFILE_QUERY_KEY, null)
  for (const queryKey of SESSION_QUERY_KEYS) cache.removeQueries({ queryKey })
}

/** Fails when the profile can't be read. */
export async function reloadUserProfile(cache: QueryClient, since = Number.POSITIVE_INFINITY): Promise<void> {
  await cache.fetchQuery({ ...profileQuery, staleTime: Math.max(0, Date.now() - since) })
}

/** The entry of a business that was just created or joined, for the list of the user's businesses. */
export function toWorkspaceSummary(
  business: Pick<BusinessSummary, 'id' | 'name'> & { slug?: string | null },
  membership: Partial<Pick<BusinessSummary, 'access' | 'isOwner'>> = {},
): BusinessSummary {
  return {
    id: business.id,
    name: business.name,
    slug: business.slug ?? null,
    access: membership.access ?? 'owner',
    isOwner: membership.isOwner ?? true,
  }
}

/** The next answer to an earlier question would not know the new business yet, so the list is asked for again. */
export function addToBusinessList(cache: QueryClient, business: BusinessSummary): void {
  const queryKey = BUSINESSES_QUERY_KEY
  if (cache.getQueryData(businessesQuery.queryKey)?.some(({ id }) => id === business.id)) return
  void cache.cancelQueries({ queryKey })
  cache.setQueryData(businessesQuery.queryKey, (list = []) => [...list, business])
  void cache.invalidateQueries({ queryKey })
}
