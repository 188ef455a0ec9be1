import type { FinanceAccount, FinanceReceipt } from '@/shared/lib/api/openapi/records/finance'
import { parseDigitsInput, parseTomanToRials, rialsToToman } from '../data/money'
import { isDeclaredRequest, isLapsedRequest, type PaymentRequest, sortByTime } from '../data/records'

/** Whether the customer says that she has paid it, and the invoice doesn't show it. */
export const isClaimed = (request: PaymentRequest): boolean => isDeclaredRequest(request) || isLapsedRequest(request)

/**
 * Finds what the customer says she has transferred and the invoice doesn't show. A lapsed transfer that was asked for
 * and declared once more since is the same money, also where the deposit has come as a settlement.
 */
export function findClaims(requests: readonly PaymentRequest[]) {
  const isRepeated = ({ kind, base }: PaymentRequest, since: readonly PaymentRequest[]) =>
    since.some(
      (later) =>
        (isDeclaredRequest(later) || later.status === 'confirmed') &&
        (later.kind === kind || (base && later.base?.rials === base.rials)),
    )
  const byTime = sortByTime(requests)
  const lapsed = byTime.findLast(
    (request, place) => isLapsedRequest(request) && !isRepeated(request, byTime.slice(place + 1)),
  )
  return { waiting: requests.filter(isDeclaredRequest), lapsed }
}

export const sumBase = (requests: readonly PaymentRequest[]): number =>
  requests.reduce((sum, { base }) => sum + (base?.rials ?? 0), 0)

export interface ReceiptAmount {
  text: string
  /** Typed in rials, because the balance is no whole toman. */
  isRials: boolean
}

/** Most customers pay all that is open. A transfer that waits for its review is left out: it counts once confirmed. */
export function proposeAmount(openRials: number, declaredRials = 0): ReceiptAmount {
  const rials = Math.max(0, openRials - declaredRials)
  const toman = rialsToToman(rials)
  return { text: String((toman ?? rials) || ''), isRials: toman === null }
}

/** The rials, or the name of the text that tells why they are refused. */
export function checkAmount({ text, isRials }: ReceiptAmount, openRials: number) {
  const rials = isRials ? parseDigitsInput(text) : parseTomanToRials(text)
  if (!rials) return { rials: null, fault: isRials ? 'invalidRials' : 'invalidAmount' } as const
  return rials > openRials ? ({ rials: null, fault: 'aboveBalance' } as const) : { rials, fault: null }
}

/** A method's only account needs no choice. A method without accounts sends none. */
export function chooseAccount(accounts: readonly FinanceAccount[], method: FinanceReceipt['method'], pickedId: string) {
  const eligible = accounts.filter(({ isActive, kind }) => isActive && kind === method)
  const chosen = eligible.length === 1 ? eligible[0] : eligible.find(({ id }) => id === pickedId)
  return { eligible, chosen, isMissing: eligible.length > 1 && !chosen }
}
