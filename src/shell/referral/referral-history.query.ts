import { queryOptions, useQuery } from '@tanstack/react-query'
import { useAuth } from '@/session/account/AuthContext'
import { quietly } from '@/session/error-toasts'
import { referralApi } from '@/session/operations'
import { referralQueryKeys } from '@/session/query-keys'
import { useGrowingList } from '@/session/use-growing-list'

const REFERRAL_HISTORY_PAGE_SIZE = 10

const referralHistoryQuery = (page: number, limit: number) =>
  queryOptions({
    queryKey: referralQueryKeys.history(page, limit),
    queryFn: async ({ signal }) => {
      // The statistics and the list each show what they could not read.
      const { data, meta } = await referralApi.listMyReferralHistory({ page, limit }, quietly(signal))
      return { items: data ?? [], meta }
    },
  })

export function useReferralHistory({ limit }: { limit: number }) {
  return useQuery({ ...referralHistoryQuery(1, limit), enabled: useAuth().isAuthenticated })
}

export function useGrowingReferralHistory() {
  const enabled = useAuth().isAuthenticated
  return useGrowingList((page) => referralHistoryQuery(page, REFERRAL_HISTORY_PAGE_SIZE), { enabled })
}
