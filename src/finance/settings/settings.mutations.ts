import { mutationOptions } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { businessWriteKey } from '@/session/writes/write-key'
import {
  type CardSettings,
  getFinanceSettings,
  updateCancellationPolicy,
  updateFinanceSettings,
  updateOnlineCollectionMode,
} from '../data/calls'
import { toFinanceFailure } from '../data/failure'
import type { FinanceSettings } from '../data/records'
import { readAgain } from '../data/use-finance-mutation'
import { financeQueryKey } from '../data/use-finance-query'
import { type CollectionRule, type DepositPolicy, toCardSettings } from './settings-values'

/** A write that answers with all of the settings, which take the place of the cached ones. */
function settingsWrite<Changes>(
  businessId: string,
  group: string,
  mutationFn: (changes: Changes) => Promise<FinanceSettings | null>,
) {
  const queryKey = financeQueryKey(businessId, 'settings')
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, group),
    // One after the other, so that an older answer never wins.
    scope: { id: `finance-settings:${businessId}` },
    retry: false,
    mutationFn,
    onSuccess: async (settings, _, __, { client }) => {
      if (!settings) return readAgain(client, businessId, ['settings'])
      await client.cancelQueries({ queryKey })
      client.setQueryData(queryKey, settings)
    },
    onError: async (error, _, __, { client }) => {
      const { unknown, conflict } = toFinanceFailure(error)
      if (unknown || conflict) await readAgain(client, businessId, ['settings'])
    },
  })
}

// The service takes the card and the policy whole. So the changes are laid over what is stored by then: a colleague may
// have replaced the card meanwhile, and customers pay into the one that is stored.

export const changeCardMutation = (businessId: string) =>
  settingsWrite(businessId, 'changeFinanceCard', async (changes: Partial<CardSettings>) => {
    const stored = toCardSettings(await getFinanceSettings(businessId, QUIET))
    return updateFinanceSettings(businessId, { ...stored, ...changes })
  })

export const changeDepositPolicyMutation = (businessId: string) =>
  settingsWrite(businessId, 'changeDepositPolicy', async (changes: Partial<DepositPolicy>) => {
    const stored = await getFinanceSettings(businessId, QUIET)
    const { onCustomerCancel, onSalonCancel } = { ...stored, ...changes }
    return updateCancellationPolicy(businessId, { onCustomerCancel, onSalonCancel })
  })

export const changeCollectionModeMutation = (businessId: string) =>
  settingsWrite(businessId, 'changeCollectionMode', ({ onlineCollectionMode = 'none' }: Partial<CollectionRule>) =>
    updateOnlineCollectionMode(businessId, onlineCollectionMode),
  )
