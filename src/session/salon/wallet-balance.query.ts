import { useQuery } from '@tanstack/react-query'
import { quietly } from '../error-toasts'
import { walletApi } from '../operations'
import { walletQueryKeys } from '../query-keys'
import { useHasPermission } from '../workspace/PermissionsContext'
import { PERMISSIONS } from '../workspace/permission-catalogue'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'

/** `readsAfresh` is for screens where money moves: they ask the service however young the cached balance is. */
export function useWalletBalanceQuery({ businessId, readsAfresh }: { businessId: string; readsAfresh?: boolean }) {
  const canView = useHasPermission(PERMISSIONS.ACCOUNTING_VIEW)
  return useQuery({
    queryKey: walletQueryKeys.balance(businessId),
    queryFn: async ({ signal }) => {
      // The wallet's page tells of a failure itself; the others do without the figure.
      const { data } = await walletApi.getWalletBalance({ businessId }, quietly(signal))
      if (!data) throw new Error('Wallet balance unavailable')
      return data
    },
    enabled: useBusinessQueryEnabled({ businessId, enabled: canView }),
    refetchOnMount: readsAfresh ? 'always' : true,
    refetchOnWindowFocus: readsAfresh && 'always',
    retry: 1,
  })
}
