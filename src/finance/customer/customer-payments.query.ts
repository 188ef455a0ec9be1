import { queryOptions } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { salonCustomerPaymentsApi } from '@/session/operations'
import { keepPagedData } from '@/session/query-helpers'
import type { CustomerPaymentsPage, CustomerPaymentTotals } from '@/shared/lib/api/openapi/records/finance'
import { toPaginationMeta } from '@/shared/lib/api/pagination-meta'

const PAGE_SIZE = 10

export const customerPaymentsQuery = (businessId: string, customerId: string, page: number) =>
  queryOptions({
    queryKey: ['customer-payments', businessId, customerId, page],
    queryFn: ({ signal }) =>
      salonCustomerPaymentsApi.listSalonCustomerPayments(
        { businessId, customerId, page, limit: PAGE_SIZE },
        quietly(signal),
      ),
    placeholderData: keepPagedData(businessId, customerId),
    // The writes of the finance desk don't make it stale, so it is read whenever the profile opens.
    staleTime: 0,
  })

export const getPaging = ({ meta }: CustomerPaymentsPage) =>
  toPaginationMeta({ ...meta, limit: meta.limit || PAGE_SIZE })

/** Who has paid nothing yet, but owes for an invoice, still has something to show. */
export function isCustomerPaymentsEmpty(page: CustomerPaymentsPage): boolean {
  const totals: Partial<CustomerPaymentTotals> = page.meta.summary ?? {}
  const { confirmedCollectedBaseRials, openInvoiceRials, creditBalanceRials } = totals
  const counts = [page.data.length, getPaging(page).totalItems]
  return [...counts, confirmedCollectedBaseRials, openInvoiceRials, creditBalanceRials].every((value) => value === 0)
}
