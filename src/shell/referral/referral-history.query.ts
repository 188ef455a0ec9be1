/*
 * Reads the user's referral history in two ways from one query definition: a single first page of
 * a chosen size, and a list that grows by pages of ten. Both wait until the user is signed in.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { useAuth } from '@/session/account/AuthContext'
import { quietly } from '@/session/error-toasts'
import { referralApi } from '@/session/operations'
import { referralQueryKeys } from '@/session/query-keys'
import { useGrowingList } from '@/session/use-growing-list'
import { unwrapPage } from '@/shared/lib/api/unwrap-envelope'

const REFERRAL_HISTORY_PAGE_SIZE = 10

/**
 * Page and size both go into the key, as each pair asks for a different answer.
 */
const referralHistoryQuery = (page: number, limit: number) =>
  queryOptions({
    queryKey: referralQueryKeys.history(page, limit),
    // The statistics and the list each show what they could not read.
    queryFn: ({ signal }) => referralApi.listMyReferralHistory({ page, limit }, quietly(signal)).then(unwrapPage),
  })

export function useReferralHistory({ limit }: { limit: number }) {
  return useQuery({ ...referralHistoryQuery(1, limit), enabled: useAuth().isAuthenticated })
}

export function useGrowingReferralHistory() {
  const enabled = useAuth().isAuthenticated
  return useGrowingList((page) => referralHistoryQuery(page, REFERRAL_HISTORY_PAGE_SIZE), { enabled })
}
