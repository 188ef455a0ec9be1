import { type QueryClient, useMutation } from '@tanstack/react-query'
import { checkoutApi } from '@/session/operations'
import { checkoutQueryKeys, queryInvalidationSets } from '@/session/query-keys'
import { invalidateWalletQueries } from '@/session/shared-queries'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import type { CreateCheckoutBody } from '@/shared/lib/api/openapi/records/billing'
import { CheckoutFlowError } from '../gateway/checkout-flow-error'
import { openPaymentUrl } from '../gateway/payment-redirect'
import { savePaymentReturnDestination } from '../gateway/payment-return-destination'
import { fetchCheckoutQuote } from './checkout.query'
import { type CheckoutSnapshot, readCheckoutSnapshot } from './checkout-answers'
import { logCheckoutStep } from './checkout-log'
import { buildCheckoutUrl, type CheckoutProduct, getCheckoutReturnPath } from './checkout-product'
import {
  applyCheckoutResult,
  type Buyer,
  type CheckoutIntent,
  type CheckoutRequest,
  createCheckoutIntent,
  isSameCheckoutIntent,
  isUnaskedFor,
  noteCheckoutMayBePaid,
  type Purchase,
  probeCheckoutStorage,
  readCheckoutIntent,
  removeCheckoutIntent,
  toCreateCheckoutBody,
  withCheckoutLock,
} from './checkout-records'

async function postCheckout(businessId: string, body: CreateCheckoutBody): Promise<CheckoutSnapshot> {
  return readCheckoutSnapshot(await checkoutApi.createCheckout({ businessId }, body, { skipErrorToast: true }))
}

/**
 * The request carries no id: a purchase is resumed by posting exactly what began it. An earlier one of something else
 * stays noted until the service has taken this one in its place.
 */
async function resumeOrBegin(purchase: Purchase): Promise<CheckoutRequest | CheckoutIntent> {
  const stored = readCheckoutIntent(purchase)
  if (!stored || !isSameCheckoutIntent(stored, purchase)) return createCheckoutIntent(purchase)
  if (stored.mayBePaid && stored.gatewayAmount) await refuseToChargeWalletInstead(stored)
  noteCheckoutMayBePaid(stored)
  return stored
}

const describeEnd = (request: CheckoutRequest | CheckoutIntent): CheckoutFlowError => {
  const hasLapsed = 'expiresAt' in request && Date.parse(request.expiresAt ?? '') <= Date.now()
  return new CheckoutFlowError(hasLapsed ? 'lapsed' : 'ended')
}

/** If the wallet alone would pay now, what was at the gateway has ended, and asking about it would buy once more. */
async function refuseToChargeWalletInstead(intent: CheckoutIntent): Promise<void> {
  const { businessId, product, useWallet } = intent
  const quote = await fetchCheckoutQuote(businessId, { ...product, useWallet })
  if (quote.paymentRequired) return
  removeCheckoutIntent(intent)
  throw describeEnd(intent)
}

function createCheckoutLocked(purchase: Purchase): Promise<CheckoutSnapshot> {
  const { userId, businessId } = purchase
  const { productId } = purchase.product
  return withCheckoutLock(`business:${userId}:${businessId}`, async () => {
    probeCheckoutStorage()
    logCheckoutStep('creation_started', { productId })
    try {
      const request = await resumeOrBegin(purchase)
      const snapshot = await postCheckout(businessId, toCreateCheckoutBody(request))
      applyCheckoutResult(request, snapshot)
      if (isUnaskedFor(request, snapshot)) throw describeEnd(request)
      logCheckoutStep('creation_completed', { productId, checkoutId: snapshot.checkoutId })
      return snapshot
    } catch (error) {
      logCheckoutStep('creation_failed', { productId })
      throw error
    }
  })
}

const running = new Map<string, Promise<CheckoutSnapshot>>()

/** Begins a purchase, or learns how it stands. Whoever asks for the same meanwhile shares the one answer. */
export function createCheckoutOnce(purchase: Purchase): Promise<CheckoutSnapshot> {
  const { userId, businessId, product, useWallet } = purchase
  const key = [userId, businessId, product.productType, product.productId, useWallet].join(':')
  const creation = running.get(key) ?? createCheckoutLocked(purchase).finally(() => running.delete(key))
  running.set(key, creation)
  return creation
}

export async function invalidateAfterCheckoutFulfilled(cache: QueryClient, businessId: string): Promise<void> {
  const keys = queryInvalidationSets.checkout.afterFulfillment(businessId)
  await Promise.all(keys.map((queryKey) => cache.invalidateQueries({ queryKey })))
}

/** Without an answer that can be understood, the money may have moved all the same. */
export function readAfterFailedCheckout(cache: QueryClient, businessId: string, error: unknown): void {
  const staleKeys = [...queryInvalidationSets.checkout.afterFulfillment(businessId), checkoutQueryKeys.quotes]
  if (error instanceof CheckoutFlowError) applyWrite(cache, { staleKeys })
  else readAfterFailure(cache, error, staleKeys)
}

export const checkoutCreationKey = ({ userId, businessId }: Buyer) => ['checkout-create', userId, businessId]

export function useCreateCheckoutMutation({ userId, businessId }: Buyer) {
  return useMutation({
    mutationKey: checkoutCreationKey({ userId, businessId }),
    scope: { id: `checkout-create:${userId}:${businessId}` },
    mutationFn: (order: Pick<Purchase, 'product' | 'useWallet'>) =>
      createCheckoutOnce({ userId, businessId, ...order }),
    // Nothing is bought later by itself, and nothing a second time.
    networkMode: 'always',
    retry: false,
    meta: { connectionToast: false },
    onSuccess: ({ nextAction }, _, __, { client }) => {
      // Not awaited: until the outcome shows, a reload would lead to the order again.
      if (nextAction === 'DONE') void invalidateAfterCheckoutFulfilled(client, businessId)
      // The wallet's share has been reserved, or freed.
      else if (nextAction !== 'OPEN_GATEWAY') void invalidateWalletQueries(client, businessId)
    },
    onError: (error, _, __, { client }) => readAfterFailedCheckout(client, businessId, error),
  })
}

/** Notes the way back and opens the gateway; promises whether it is opening. */
export function openCheckoutGateway(businessId: string, product: CheckoutProduct, { paymentUrl }: CheckoutSnapshot) {
  const { productType } = product
  const destination = getCheckoutReturnPath(productType)
  savePaymentReturnDestination({ businessId, destination, summaryPath: buildCheckoutUrl(product), productType })
  return openPaymentUrl(paymentUrl)
}
