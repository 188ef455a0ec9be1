import { useState } from 'react'
import type { Read } from '@/session/read-state'
import {
  listAllPaymentReviews,
  listPaymentReviews,
  listPaymentReviewsByStatus,
  type ReviewFilters,
} from '../data/calls'
import { parseDigitsInput, parseTomanToRials } from '../data/money'
import type { PaymentRequest } from '../data/records'
import { useFinanceQuery } from '../data/use-finance-query'

/** What can't be read as a number filters nothing. */
export const readReviewFilters = (address: URLSearchParams): ReviewFilters => ({
  requestedAmountRials: parseTomanToRials(address.get('amount') ?? '') ?? undefined,
  suffixToman: parseDigitsInput(address.get('suffix') ?? '') ?? undefined,
})

function listView(businessId: string, view: string, filters: ReviewFilters) {
  if (view === 'all') return listAllPaymentReviews(businessId, filters)
  if (view === 'open') return listPaymentReviewsByStatus(businessId, 'open', filters)
  return listPaymentReviews(businessId, filters)
}

export const useReviewQueue = (view: string, filters: ReviewFilters) =>
  useFinanceQuery(['reviews', view, filters.requestedAmountRials ?? '', filters.suffixToman ?? ''], (businessId) =>
    listView(businessId, view, filters),
  )

/** The service can't be asked for one request, so all its lists are searched. Null when none holds it. */
export function useReviewedRequest(requestId: string): Read<PaymentRequest | null> {
  const lookup = useFinanceQuery(['reviews', 'lookup', requestId], listAllPaymentReviews)
  const found = lookup.data?.find(({ id }) => id === requestId)
  // A request that changes its status between two of these lists can be missing from both: what is shown stays.
  const [shown, setShown] = useState(found)
  if (found && found !== shown) setShown(found)
  return { ...lookup, data: found ?? shown ?? (lookup.data && null) }
}
