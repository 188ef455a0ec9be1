import { queryOptions } from '@tanstack/react-query'
import { QUIET, quietly } from '@/session/error-toasts'
import { checkoutApi, smsApi, walletApi } from '@/session/operations'
import { keepPagedData } from '@/session/query-helpers'
import { checkoutQueryKeys } from '@/session/query-keys'
import { LOOK_UP_TIMEOUT_MS } from '@/session/writes/unanswered-writes'
import type { CheckoutOrder, WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { isCredit, toLedgerGroup } from '../wallet/ledger-labels'
import { WALLET_PAGE_SIZE } from '../wallet/wallet.query'
import { type CheckoutQuote, readCheckoutQuote } from './checkout-answers'
import type { CheckoutProduct } from './checkout-product'

export async function fetchCheckoutQuote(businessId: string, order: CheckoutOrder, signal?: AbortSignal) {
  return readCheckoutQuote(await checkoutApi.quoteCheckout({ businessId, ...order }, quietly(signal)))
}

export const checkoutQuoteQuery = (businessId: string, product: CheckoutProduct, useWallet: boolean) =>
  queryOptions<CheckoutQuote>({
    queryKey: checkoutQueryKeys.quote(businessId, product.productType, product.productId, useWallet),
    queryFn: ({ signal }) => fetchCheckoutQuote(businessId, { ...product, useWallet }, signal),
    // A split holds only while it is on the screen: the next purchase finds another wallet.
    staleTime: 0,
    gcTime: 0,
    // Another tab may have bought meanwhile.
    refetchOnWindowFocus: true,
    // A purchase may follow upon the answer, so the question never waits for the connection.
    networkMode: 'always',
    retry: false,
    placeholderData: keepPagedData(businessId, product.productType, product.productId),
  })

async function readNewestLines(businessId: string): Promise<WalletLedgerEntry[]> {
  const firstPage = { businessId, page: 1, limit: WALLET_PAGE_SIZE }
  const { data } = await walletApi.listBusinessWalletLedger(firstPage, { ...QUIET, timeout: LOOK_UP_TIMEOUT_MS })
  return data ?? []
}

/** By their ids: the clocks of the service and of this device need not agree. */
export const readNewestLineIds = async (businessId: string): Promise<string[]> =>
  (await readNewestLines(businessId)).map(({ id }) => id)

/** Whether all that has moved the wallet since can be seen, and is nothing of that kind. */
async function hasSeenNone(
  isOfKind: (line: WalletLedgerEntry) => boolean,
  businessId: string,
  since: { time: number; earlierIds?: string[] | null },
): Promise<boolean> {
  const lines = await readNewestLines(businessId)
  const isNew = ({ id, postedAt }: WalletLedgerEntry) =>
    !since.earlierIds?.includes(id) && !(Date.parse(postedAt) < since.time)
  const newer = lines.filter(isNew)
  return newer.length < WALLET_PAGE_SIZE && !newer.some(isOfKind)
}

export const isWalletUnfilledSince = (businessId: string, time: number): Promise<boolean> =>
  hasSeenNone(isCredit, businessId, { time })

const isForPackage = ({ entryType, sourceType }: WalletLedgerEntry) =>
  [entryType, sourceType].some((type) => toLedgerGroup(type) === 'sms_package')

/** Whether the wallet has paid for no package since. */
export const hasBoughtNothingSince = (businessId: string, time: number, earlierIds?: string[] | null) =>
  hasSeenNone(isForPackage, businessId, { time, earlierIds })

/** Null for a product that is not on sale. */
export const checkoutProductQuery = (businessId: string, product: CheckoutProduct) =>
  queryOptions({
    queryKey: checkoutQueryKeys.product(businessId, product),
    queryFn: async ({ signal }) => {
      const { data } = await smsApi.listSmsPackages({ businessId }, quietly(signal))
      const found = data?.find(({ id, isActive }) => id === product.productId && isActive)
      return found ? { name: found.name, catalogAmount: found.price } : null
    },
    retry: false,
  })

/** Whoever buys waits for this answer, and can do without it. */
const SUPPLY_TIMEOUT_MS = 3000

/** All SMS that the salon has had, in hand or sent: sending leaves them as many. Null if nobody can say. */
export async function readSmsSupply(businessId: string): Promise<number | null> {
  const business = { businessId }
  const options = { ...QUIET, timeout: SUPPLY_TIMEOUT_MS }
  try {
    const [balance, summary] = await Promise.all([
      smsApi.getSmsBalance(business, options),
      smsApi.getBusinessSmsReportSummary(business, options),
    ])
    return balance.data && summary.data ? (balance.data.availableCredits ?? 0) + summary.data.totalSent : null
  } catch {
    return null
  }
}
