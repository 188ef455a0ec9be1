/*
 * Checks the service's raw answers about a checkout and turns them into typed quotes and
 * snapshots. Both readers go through `readAnswer`, so whatever doesn't fit its schema ends as the
 * same `invalidResponse` error. The types are inferred from the schemas and change along with
 * them.
 */
import '@/texts/payment'
import { formatNumber } from '@/shared/digits'
import { CheckoutNextAction, CheckoutWalletAction } from '@/shared/lib/api/openapi/enumerations'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'

/**
 * Zero passes; -1, 12.5 and integers too large for a number to hold exactly do not.
 */
const amount = z.int().min(0)
const word = z.string().min(1)

/**
 * An answer in any other currency fails as a whole, so its amounts can't be shown as rials.
 */
const split = {
  currency: z.literal('IRR'),
  totalAmount: amount,
  walletAmount: amount,
  gatewayAmount: amount,
  paymentRequired: z.boolean(),
}

const quoteSchema = z.object({
  ...split,
  catalogAmount: amount,
  discountAmount: amount,
  gatewayMinimumRials: amount,
  blockingCode: z.string().nullable(),
  suggestedAction: z.enum(CheckoutWalletAction),
})

/**
 * `EndedCheckout` also reads snapshots back from the tab's history with this schema. A new
 * required field would make those already kept there unreadable, unless it has a default, as
 * `retryAfterMs` has.
 */
export const snapshotSchema = z.object({
  ...split,
  checkoutId: word,
  checkoutNumber: z.int().min(1000),
  productType: word,
  productId: word,
  nextAction: z.enum(CheckoutNextAction),
  status: word,
  paymentState: word,
  walletReservationStatus: z.string().nullable(),
  fulfillmentStatus: word,
  paymentUrl: z.string().nullable(),
  paymentReference: z.string().nullable(),
  expiresAt: z.string(),
  reconciliationInProgress: z.boolean(),
  userActionRequired: z.boolean(),
  statusMessage: z.string(),
  retryAfterMs: z.int().min(0).nullable().default(null),
})

/** How the price of a product would be split between the wallet and the gateway. */
export type CheckoutQuote = z.infer<typeof quoteSchema>
/** How one purchase stands, and what is to be done next. */
export type CheckoutSnapshot = z.infer<typeof snapshotSchema>

function readAnswer<Data>(answer: unknown, schema: z.ZodType<Data>): Data {
  const result = z.object({ success: z.literal(true), data: schema }).safeParse(answer)
  if (!result.success) throw new CheckoutFlowError('invalidResponse')
  return result.data.data
}

export const readCheckoutQuote = (answer: unknown): CheckoutQuote => readAnswer(answer, quoteSchema)

/** Its message is never empty: it is the outcome's title. */
export function readCheckoutSnapshot(answer: unknown): CheckoutSnapshot {
  const snapshot = readAnswer(answer, snapshotSchema)
  // A message of blanks trims to an empty string, which is falsy, so the text for the next action
  // stands in, such as `payment:checkout.nextAction.WAIT`.
  const statusMessage = snapshot.statusMessage.trim() || i18n.t(`payment:checkout.nextAction.${snapshot.nextAction}`)
  return { ...snapshot, statusMessage }
}

/**
 * `blockingCode` is parsed as a free string, so a code unknown here doesn't fail the quote; it
 * just gives false.
 */
export const isGatewayAmountTooSmall = (quote: CheckoutQuote): boolean =>
  quote.blockingCode === 'GATEWAY_AMOUNT_TOO_SMALL'

/** Null for what is no whole amount of rials. */
export const formatIrrAmount = (rials: number, currency: string): string | null =>
  currency === 'IRR' && amount.safeParse(rials).success ? formatNumber(rials) : null
