import { queryOptions } from '@tanstack/react-query'
import { referralApi } from '@/session/operations'
import { referralQueryKeys } from '@/session/query-keys'

export const referralHistoryQuery = (page: number, limit: number) =>
  queryOptions({
    queryKey: referralQueryKeys.history(page, limit),
    queryFn: async ({ signal }) => {
      // The statistics and the list each show what they could not read.
      const { data, meta } = await referralApi.listMyReferralHistory({ page, limit }, { signal, skipErrorToast: true })
      return { items: data ?? [], meta }
    },
  })
