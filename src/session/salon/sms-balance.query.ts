/*
 * Reads the SMS balance of a business and answers simple questions about it. The helpers accept a
 * balance that is still loading or absent and count it as zero, so screens can pass the query's
 * data straight in.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import type { SmsBalance } from '@/shared/lib/api/openapi/records/sms'
import { quietly } from '../error-toasts'
import { smsApi } from '../operations'
import { smsQueryKeys } from '../query-keys'
import { useHasPermission } from '../workspace/PermissionsContext'
import { PERMISSIONS } from '../workspace/permission-catalogue'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'

type Balance = SmsBalance | null | undefined

/**
 * Exactly zero credits counts as none, as does a missing balance.
 */
export const hasSmsCredits = (balance: Balance): boolean => (balance?.availableCredits ?? 0) > 0

/** Messages that wait for credit. */
export const getQueuedSmsCount = (balance: Balance): number => balance?.inQueueSms ?? 0

export const hasQueuedSms = (balance: Balance): boolean => getQueuedSmsCount(balance) > 0

const smsBalanceQuery = (businessId: string) =>
  queryOptions({
    queryKey: smsQueryKeys.balance(businessId),
    queryFn: async ({ signal }) => {
      // Where the balance is missing, the page says so itself or goes without it.
      const { data } = await smsApi.getSmsBalance({ businessId }, quietly(signal))
      // Throwing puts the query in its error state after one retry, so an absent balance isn't
      // cached as an answer.
      if (!data) throw new Error('SMS balance unavailable')
      return data
    },
    retry: 1,
  })

interface BalanceOptions {
  businessId: string
  enabled?: boolean
  refetchOnMount?: boolean | 'always'
  refetchInterval?: number
}

export function useSmsBalanceQuery({ businessId, enabled = true, ...reading }: BalanceOptions) {
  const canView = useHasPermission(PERMISSIONS.SMS_VIEW)
  // The caller's refetch settings come after the shared query and add to it; `enabled` comes last,
  // so the permission check can't be bypassed.
  return useQuery({
    ...smsBalanceQuery(businessId),
    ...reading,
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && canView }),
  })
}
