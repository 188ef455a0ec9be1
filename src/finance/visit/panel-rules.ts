import type { DiscountBody } from '../data/calls'
import { parseTomanOrZeroToRials, parseWholeNumber } from '../data/money'
import {
  isActionableRequest,
  isDeclaredRequest,
  type PaymentRequest,
  type SalonVisitInvoice,
  sortByTime,
} from '../data/records'
import { isDepositDecided } from './invoice-gate'

const BASIS_POINTS_PER_PERCENT = 100

/** Finds the declared transfer to review, the settlement under way, and the request whose instructions show. */
export function pickRequests(listed: readonly PaymentRequest[], createdLast?: PaymentRequest | null) {
  const isListed = !createdLast || listed.some(({ id }) => id === createdLast.id)
  const requests = isListed ? listed : [...listed, createdLast]
  const actionable = requests.filter(isActionableRequest)
  const declared = actionable.find(isDeclaredRequest)
  const settlements = actionable.filter(({ kind }) => kind === 'settlement')
  const openSettlement = settlements.find(isDeclaredRequest) ?? settlements[0]
  return { declared, openSettlement, shown: declared ?? openSettlement ?? actionable[0] ?? requests[0] }
}

export type DiscountMode = 'amount' | 'percent'

/** 0 takes the discount back, and so does an empty percentage. The service knows that as a percentage alone. */
export function parseDiscount(mode: DiscountMode, text: string): DiscountBody | null {
  if (mode === 'amount') {
    const discountAmountRials = parseTomanOrZeroToRials(text)
    if (discountAmountRials === 0) return { discountBps: 0 }
    return discountAmountRials === null ? null : { discountAmountRials }
  }
  const percent = parseWholeNumber(text.trim() || '0')
  return percent === null || percent > 100 ? null : { discountBps: percent * BASIS_POINTS_PER_PERCENT }
}

/** Whether the invoice has the discount that was sent, to the rial. */
export function hasDiscount(
  { discount, subtotal }: Pick<SalonVisitInvoice, 'discount' | 'subtotal'>,
  sent: DiscountBody | undefined,
): boolean {
  if (!sent || !discount || !subtotal) return false
  const rials =
    'discountBps' in sent ? Math.floor((subtotal.rials * sent.discountBps) / 10_000) : sent.discountAmountRials
  return discount.rials === rials
}

type PaidInvoice = Pick<
  SalonVisitInvoice,
  'status' | 'finalService' | 'confirmedDepositBase' | 'confirmedSettlementBase' | 'excessDeposit'
>

/**
 * What was taken at the desk beyond the price. It is the customer's credit, and the invoice can be closed with it. Of a
 * cancelled visit the salon decides whose the deposit is.
 */
export function getCreditRials(invoice: PaidInvoice): number {
  const { status, finalService, confirmedDepositBase, confirmedSettlementBase, excessDeposit } = invoice
  if (!finalService || status === 'pending_financial_settlement' || isDepositDecided(status)) return 0
  const paid = (confirmedDepositBase?.rials ?? 0) + (confirmedSettlementBase?.rials ?? 0)
  return Math.max(0, paid - finalService.rials - (excessDeposit?.rials ?? 0))
}

/**
 * Finds the transfer to give back of an overpaid invoice: the last one that is no larger than the excess. Where all are
 * larger, a discount of that size has made the excess and there is nothing to give back; otherwise it is the last transfer.
 */
export function findPaidOnTop(
  { excessDeposit, discount }: Pick<SalonVisitInvoice, 'excessDeposit' | 'discount'>,
  requests: readonly PaymentRequest[],
): PaymentRequest | undefined {
  const confirmed = sortByTime(requests).filter(({ status }) => status === 'confirmed')
  const excess = excessDeposit?.rials ?? 0
  const fitting = confirmed.findLast(({ base }) => base && base.rials <= excess)
  return fitting ?? (discount && discount.rials >= excess ? undefined : confirmed.at(-1))
}
