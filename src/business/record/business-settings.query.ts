import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { businessApi } from '@/session/operations'
import { businessSettingsQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'

export const businessSettingsQuery = (businessId: string) =>
  queryOptions({
    queryKey: businessSettingsQueryKeys.byBusiness(businessId),
    queryFn: async ({ signal }) => {
      // The pages that show it say when it can't be read.
      return (await businessApi.getBusiness({ businessId }, quietly(signal))).data ?? null
    },
    retry: 1,
  })

/** The business's own record; null if the answer held none. Its pages change it, so each of them reads it afresh. */
export function useBusinessSettingsQuery({ businessId, enabled }: { businessId: string; enabled?: boolean }) {
  return useQuery({
    ...businessSettingsQuery(businessId),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
    refetchOnMount: 'always',
  })
}
