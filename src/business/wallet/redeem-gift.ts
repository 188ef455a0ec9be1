import { hashKey, type QueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { walletApi } from '@/session/operations'
import { endTry, findTry, noteTry } from '@/session/writes/tries'
import { isOutcomeUnknown } from '@/shared/api-errors'
import type { GiftRedemption, WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { isCredit, toLedgerGroup } from './ledger-labels'
import { WALLET_PAGE_SIZE, walletLedgerQuery } from './wallet.query'

const LOOK_UP_TIMEOUT_MS = 8000

async function findNewGift(businessId: string, known: readonly string[]): Promise<WalletLedgerEntry | undefined> {
  const options = { ...QUIET, signal: AbortSignal.timeout(LOOK_UP_TIMEOUT_MS) }
  const firstPage = { businessId, page: 1, limit: WALLET_PAGE_SIZE }
  const { data } = await walletApi.listBusinessWalletLedger(firstPage, options)
  return data?.find((line) => !known.includes(line.id) && isCredit(line) && toLedgerGroup(line.entryType) === 'gift')
}

/**
 * A gift whose answer got lost has left a new line in the ledger, while its code, sent again, only passes for used. The
 * code goes first all the same: the ledger doesn't name it, and the line may be another gift's.
 */
export async function redeemGift(cache: QueryClient, businessId: string, code: string): Promise<GiftRedemption> {
  const key = hashKey(['redeemGift', businessId, code])
  const knownToEarlier = await findTry(key)
  const shown = cache.getQueryData(walletLedgerQuery(businessId, 1).queryKey)?.items.map(({ id }) => id)
  const known = knownToEarlier ?? shown
  if (known) await noteTry(key, known)
  try {
    const { data } = await walletApi.redeemBusinessWalletGift({ businessId }, { code }, QUIET)
    if (!data) throw new Error('Gift redeem response unavailable')
    await endTry(key)
    return data
  } catch (error) {
    const mayBeGiven = knownToEarlier !== undefined || isOutcomeUnknown(error)
    const gift = mayBeGiven && known ? await findNewGift(businessId, known).catch(() => undefined) : undefined
    if (gift || !mayBeGiven) await endTry(key)
    if (!gift) throw error
    return { creditedAmount: gift.amountNet }
  }
}
