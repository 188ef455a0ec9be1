import type { DiscountBody } from '../books/calls'
import { parseDigitsInput, parseTomanToRials } from '../books/money'
import { isActionableRequest, type PaymentRequest } from '../books/records'

const BASIS_POINTS_PER_PERCENT = 100

/** Of a visit's requests, the settlement that is under way, and the one whose instructions show. */
export function pickRequests(listed: readonly PaymentRequest[], createdLast?: PaymentRequest | null) {
  const isListed = !createdLast || listed.some(({ id }) => id === createdLast.id)
  const requests = isListed ? listed : [...listed, createdLast]
  const actionable = requests.filter(isActionableRequest)
  const openSettlement = actionable.find(({ kind }) => kind === 'settlement')
  return { openSettlement, shown: openSettlement ?? actionable[0] ?? requests[0] }
}

export type DiscountMode = 'amount' | 'percent'

/** No percentage at all takes the discount back. */
export function parseDiscount(mode: DiscountMode, text: string): DiscountBody | null {
  if (mode === 'amount') {
    const discountAmountRials = parseTomanToRials(text)
    return discountAmountRials === null ? null : { discountAmountRials }
  }
  const percent = parseDigitsInput(text.trim() || '0')
  return percent === null || percent > 100 ? null : { discountBps: percent * BASIS_POINTS_PER_PERCENT }
}
