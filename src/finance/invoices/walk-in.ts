/*
 * Turns the typed texts of a walk-in invoice into the body to send, or into the faults to show.
 * `checkLine` reads one draft line against the services, and `checkWalkIn` gathers the lines'
 * payloads, takes off the discount and gives a body once nothing is wrong. Drafts hold toman as
 * text; services, payloads and results hold rials.
 */
import type { WalkInBody, WalkInLine } from '@/shared/lib/api/openapi/records/finance'
import { randomUuid } from '@/shared/random-uuid'
import { isAmount, parseTomanOrZeroToRials, parseWholeNumber, rialsToToman } from '../data/money'

/**
 * Counted after trimming. `checkLine` withholds the payload of a longer reason without setting one
 * of its `faults`.
 */
export const MAX_REASON_LENGTH = 240

export interface PricedService {
  id: string
  name: string
  /** Rials. */
  price: number
}

/** A line as it is being typed. */
export interface WalkInLineDraft {
  key: string
  serviceId: string
  quantity: string
  /** Toman. */
  price: string
  /**
   * Required when the price differs from the list price; choosing a service clears it.
   */
  reason: string
}

interface WalkInDraft {
  customerId?: string
  lines: readonly WalkInLineDraft[]
  /** Toman. */
  discount: string
}

export const newLineDraft = (): WalkInLineDraft => ({
  key: randomUuid(),
  serviceId: '',
  quantity: '1',
  price: '',
  reason: '',
})

/** Proposes the list price, unless it is no whole toman: such a price can't be typed. */
export const chooseService = (line: WalkInLineDraft, { id, price }: PricedService): WalkInLineDraft => ({
  ...line,
  serviceId: id,
  price: String(rialsToToman(price) ?? ''),
  reason: '',
})

/** What is wrong with a line, and what is sent of it when nothing is. */
export function checkLine(line: WalkInLineDraft, services: readonly PricedService[]) {
  const service = services.find(({ id }) => id === line.serviceId)
  const quantity = parseWholeNumber(line.quantity)
  const unitRials = parseTomanOrZeroToRials(line.price)
  const reason = line.reason.trim()
  // A quantity that can't be read counts as 0 here, so the price isn't marked for it too. The
  // reason waits until both the service and the price are known.
  const faults = {
    service: !service,
    quantity: !quantity,
    price: unitRials === null || !isAmount(unitRials * (quantity ?? 0)),
    reason: service !== undefined && unitRials !== null && unitRials !== service.price && !reason,
  }
  const isValid = !Object.values(faults).includes(true) && reason.length <= MAX_REASON_LENGTH
  // Price is compared with null because 0 is a valid price, given a reason. For a list price of
  // 250,000, a typed 20000 becomes `agreedUnitRials` 200,000.
  const payload: WalkInLine | null =
    isValid && quantity && unitRials !== null
      ? { serviceId: line.serviceId, quantity, agreedUnitRials: unitRials, priceChangeReason: reason || undefined }
      : null
  return { faults, payload }
}

const sumLines = (lines: readonly WalkInLine[]): number =>
  lines.reduce((total, { agreedUnitRials, quantity }) => total + agreedUnitRials * quantity, 0)

/**
 * The discount comes off the invoice once, not off each line.
 */
export const getFinalRials = ({ lines, discountRials }: WalkInBody): number => sumLines(lines) - discountRials

/**
 * A service that is no longer listed is skipped.
 */
export const nameServices = ({ lines }: WalkInBody, services: readonly PricedService[]): string =>
  lines.flatMap(({ serviceId }) => services.find(({ id }) => id === serviceId)?.name ?? []).join('، ')

/** The final amount and the body exist only while all of the form is valid. */
export function checkWalkIn({ customerId, lines, discount }: WalkInDraft, services: readonly PricedService[]) {
  // A line with a fault drops out here, and the shorter list gives it away below.
  const payloads = lines.flatMap((line) => checkLine(line, services).payload ?? [])
  const total = sumLines(payloads)
  const discountRials = parseTomanOrZeroToRials(discount.trim() || '0')
  const isDiscountValid = discountRials !== null && discountRials <= total
  // The sum needs its own check: lines that are each within range can add up to more than an
  // amount may be.
  if (!isDiscountValid || payloads.length < lines.length || !isAmount(total)) {
    return { isDiscountValid, finalRials: null, body: null }
  }
  const body: WalkInBody = { customerId, discountRials, lines: payloads }
  return { isDiscountValid, finalRials: getFinalRials(body), body }
}
