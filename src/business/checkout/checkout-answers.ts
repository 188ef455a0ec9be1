import '@/texts/payment'
import { formatNumber } from '@/shared/digits'
import { CheckoutNextAction, CheckoutWalletAction } from '@/shared/lib/api/openapi/enumerations'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'

export const FIRST_CHECKOUT_NUMBER = 1000

const amount = z.int().min(0)
const word = z.string().min(1)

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

export const snapshotSchema = z.object({
  ...split,
  checkoutId: word,
  checkoutNumber: z.int().min(FIRST_CHECKOUT_NUMBER),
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

/** Its message is never empty: it is the outcome's title, and a stop without one would not be remembered. */
export function readCheckoutSnapshot(answer: unknown): CheckoutSnapshot {
  const snapshot = readAnswer(answer, snapshotSchema)
  const statusMessage = snapshot.statusMessage.trim() || i18n.t(`payment:checkout.nextAction.${snapshot.nextAction}`)
  return { ...snapshot, statusMessage }
}

export const isGatewayAmountTooSmall = (quote: CheckoutQuote): boolean =>
  quote.blockingCode === 'GATEWAY_AMOUNT_TOO_SMALL'

/** Sooner, asking again would pass for the second half of a double tap. */
const SHORTEST_WAIT_MS = 500

/** When to ask again, if the service has said so. */
export const getPollTime = ({ nextAction, retryAfterMs }: CheckoutSnapshot): number | null =>
  nextAction === 'WAIT' && retryAfterMs ? Date.now() + Math.max(retryAfterMs, SHORTEST_WAIT_MS) : null

/**
 * The service is asked about a purchase by posting it again. If the first has ended meanwhile, that begins a second
 * one, which nobody asked for and whose answer says nothing of the first. Only "done" counts: then it was bought.
 */
export const isAboutAnother = ({ nextAction, checkoutId }: CheckoutSnapshot, askedCheckoutId: string): boolean =>
  nextAction !== 'DONE' && checkoutId !== askedCheckoutId

/** Null for what is no whole amount of rials. */
export const formatIrrAmount = (rials: number, currency: string): string | null =>
  currency === 'IRR' && amount.safeParse(rials).success ? formatNumber(rials) : null
