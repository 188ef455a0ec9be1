import type { QueryClient } from '@tanstack/react-query'
import { walletApi } from '@/session/operations'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { isCredit, toLedgerGroup } from './ledger-labels'
import { WALLET_PAGE_SIZE, walletLedgerQuery } from './wallet.query'

/** For codes whose answer got lost: the lines that the ledger had before. By the next try it may show the gift. */
const linesBefore = new Map<string, readonly string[]>()

/** A gift whose answer got lost has left a new line in the ledger. Sent again, its code would only pass for used. */
export function proveGift(cache: QueryClient, businessId: string, code: string) {
  const key = `${businessId}:${code}`
  const shown = cache.getQueryData(walletLedgerQuery(businessId, 1).queryKey)?.items.map(({ id }) => id)
  const before = linesBefore.get(key) ?? shown
  const isNewGift = (line: WalletLedgerEntry) =>
    before?.includes(line.id) === false && isCredit(line) && toLedgerGroup(line.entryType) === 'gift'
  return {
    holds: {},
    read: async (options: RequestOptions) => {
      if (before) linesBefore.set(key, before)
      const paging = { page: 1, limit: WALLET_PAGE_SIZE }
      const { data } = await walletApi.listBusinessWalletLedger({ businessId, ...paging }, options)
      const gift = data?.find(isNewGift)
      if (!before || !gift) return { success: true, data: null }
      linesBefore.set(key, [...before, gift.id])
      return { success: true, data: { creditedAmount: gift.amountNet } }
    },
  }
}
