/*
 * Answers for the wallet of a business: its balance, its ledger and invoices with the newest
 * first, top-ups and gift codes. Reading needs the accounting right, while the two calls that
 * bring money in also require the owner. A top-up changes no balance here: it opens a payment
 * attempt, and the wallet is credited when the gateway settles it. A gift is credited at once.
 */
import { z } from 'zod'
import type { GiftRedemption, WalletBalance, WalletTopUp } from '@/shared/lib/api/openapi/records/billing'
import { DAY_MS, toIso } from '../clock'
import { page } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import { beginAttempt, returnUrlSchema, toPaymentUrl } from './attempts'
import { getUsableWallet } from './checkouts'
import { giftCodes, invoices, ledger, moveMoney } from './wallet'

/**
 * In rials, and both ends are allowed: 100,000 passes and 99,999 is too low.
 */
const TOP_UP_LIMITS = { min: 100_000, max: 500_000_000 }
/**
 * Counted from the moment of redeeming, unlike validUntil, which is the last date for using the
 * code itself.
 */
const GIFT_LIFE_MS = 90 * DAY_MS

/**
 * The businessId is stored to filter rows by and is left out of answers.
 */
const show = <Row extends { businessId: string }>({ businessId: _, ...row }: Row) => row

/**
 * Reads the usable wallet, so what an open purchase has reserved is not in the balance.
 */
function readBalance({ salon, business }: BusinessCall): WalletBalance {
  const { charged, gifted } = getUsableWallet(salon, business)
  return { balance: charged + gifted, creditBalance: charged, giftedBalance: gifted, currency: 'IRR' }
}

/** The wallet has a code of its own for this refusal. */
function requireOwner({ business, user }: BusinessCall): void {
  if (business.ownerId !== user.id) {
    throw new Refusal(403, 'WALLET_OWNER_REQUIRED', 'این کار فقط از صاحب کسب‌وکار برمی‌آید.')
  }
}

export const walletEndpoints: readonly Endpoint[] = [
  inBusiness('GET /wallet', 'accounting.view', readBalance),

  inBusiness('GET /wallet/ledger', 'accounting.view', ({ salon, business, query }) =>
    page(ledger(salon).where('businessId', business.id).toReversed(), query, show),
  ),

  inBusiness('POST /wallet/top-up', 'accounting.view', (call): WalletTopUp => {
    // Comes before the body is read, so anyone but the owner gets the 403 whatever was sent.
    requireOwner(call)
    const { salon, business, read } = call
    // The schema asks only for a whole number; the limits are checked apart from it so that each
    // has its own error code.
    const { amount, returnUrl } = read(z.object({ amount: z.int(), returnUrl: returnUrlSchema }))
    if (amount < TOP_UP_LIMITS.min) throw new Refusal(422, 'WALLET_TOPUP_AMOUNT_TOO_LOW', 'مبلغ کمتر از حد مجاز است.')
    if (amount > TOP_UP_LIMITS.max) throw new Refusal(422, 'WALLET_TOPUP_AMOUNT_TOO_HIGH', 'مبلغ بیش از حد مجاز است.')
    // A null checkoutId is what makes the gateway credit the wallet instead of marking a purchase
    // paid.
    const attempt = beginAttempt(salon, { businessId: business.id, checkoutId: null, amount, returnUrl })
    return { paymentUrl: toPaymentUrl(attempt) }
  }),

  inBusiness('POST /wallet/gift/redeem', 'accounting.view', (call): GiftRedemption => {
    requireOwner(call)
    const { salon, business, read } = call
    const now = salon.clock.now()
    // Upper-cased because the stored codes are, so a code typed in small letters is found.
    const gift = giftCodes(salon).get(read(z.object({ code: z.string().toUpperCase() })).code)
    if (!gift) throw new Refusal(422, 'WALLET_GIFT_INVALID', 'چنین کدی وجود ندارد.')
    // Checked before the date, so a code both used and out of date is answered as used. At
    // validUntil itself a code has already expired.
    if (gift.isUsed) throw new Refusal(409, 'WALLET_GIFT_ALREADY_REDEEMED', 'این کد به کار رفته است.')
    if (gift.validUntil <= now) throw new Refusal(410, 'WALLET_GIFT_EXPIRED', 'مهلت این کد گذشته است.')
    // Has to be read before moveMoney, or the gift would count twice: 1,000,000 and a gift of
    // 750,000 give 1,750,000.
    const availableBalance = readBalance(call).balance + gift.amount
    giftCodes(salon).put({ ...gift, isUsed: true })
    moveMoney(salon, business.id, { entryType: 'gift_redemption', sourceType: 'gift', amount: gift.amount })
    return { creditedAmount: gift.amount, availableBalance, creditExpiresAt: toIso(now + GIFT_LIFE_MS) }
  }),

  inBusiness('GET /invoices', 'accounting.view', ({ salon, business, query }) =>
    page(invoices(salon).where('businessId', business.id).toReversed(), query, show),
  ),

  inBusiness('GET /invoices/:id', 'accounting.view', ({ salon, find }) => show(find(invoices(salon)))),
]
