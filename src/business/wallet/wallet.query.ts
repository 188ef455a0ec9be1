/*
 * Defines the queries for the ledger, the invoice list and a single invoice as options that
 * components and cache lookups can share. Both lists use one page size, which goes into the key
 * and the request alike, so the two can't drift apart.
 */
import { queryOptions } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { invoicesApi, walletApi } from '@/session/operations'
import { shouldRetryQuery } from '@/session/query-client'
import { walletQueryKeys } from '@/session/query-keys'
import { unwrapPage } from '@/shared/lib/api/unwrap-envelope'

/** Of the ledger and of the invoices. */
export const WALLET_PAGE_SIZE = 10
const limit = WALLET_PAGE_SIZE

const retry = (failures: number, error: Error) => shouldRetryQuery(failures, error, 1)

export const walletLedgerQuery = (businessId: string, page: number) =>
  queryOptions({
    queryKey: walletQueryKeys.ledger(businessId, { page, limit }),
    queryFn: ({ signal }) =>
      walletApi.listBusinessWalletLedger({ businessId, page, limit }, quietly(signal)).then(unwrapPage),
    retry,
  })

export const walletInvoicesQuery = (businessId: string, page: number) =>
  queryOptions({
    queryKey: walletQueryKeys.invoices(businessId, { page, limit }),
    queryFn: ({ signal }) =>
      invoicesApi.listBusinessInvoices({ businessId, page, limit }, quietly(signal)).then(unwrapPage),
    retry,
  })

export const walletInvoiceQuery = (businessId: string, id: string) =>
  queryOptions({
    queryKey: walletQueryKeys.invoice(businessId, id),
    queryFn: async ({ signal }) => {
      const { data } = await invoicesApi.getBusinessInvoice({ businessId, id }, quietly(signal))
      // A query function may not resolve to undefined in TanStack Query. Throwing makes a missing
      // invoice a failed query, and whoever reads the data gets a whole invoice.
      if (!data) throw new Error('Invoice unavailable')
      return data
    },
    retry,
  })
