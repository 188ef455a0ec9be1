/*
 * Holds the ledger, the invoices and the gift codes, and the functions that write money into them.
 * moveMoney changes the balance and adds the matching ledger line together, which keeps the two in
 * agreement. writeLine alone leaves the balance untouched and suits a caller that has already
 * accounted for it, as the seed has. issueInvoice moves nothing and only describes a movement, so
 * a top-up calls both.
 */
import type { WalletInvoice, WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { defineTable, newId, type Records, type Salon } from '../salon'

/** Oldest first, like the invoices. A business's lines add up to its wallet. */
export const ledger = defineTable<WalletLedgerEntry & { businessId: string }>()
export const invoices = defineTable<WalletInvoice & { businessId: string }>()

export interface Movement {
  entryType: string
  sourceType: string
  /** Rials; below zero for what leaves the wallet. */
  amount: number
  /**
   * Already contained in the amount, not added to it.
   */
  tax?: number
}

export function writeLine(records: Records, businessId: string, postedAt: string, movement: Movement): void {
  const { entryType, sourceType, amount, tax = 0 } = movement
  // The sign survives only here, since the sums are stored without it: -120,000 becomes a debit of
  // 120,000.
  const direction = amount < 0 ? 'debit' : 'credit'
  const sums = { amountNet: Math.abs(amount), amountTax: tax }
  ledger(records).put({ id: newId(), businessId, direction, entryType, sourceType, postedAt, ...sums })
}

/** Gifts are kept apart from what was paid in, and are spent first. */
export function moveMoney(salon: Salon, businessId: string, movement: Movement): void {
  const business = salon.businesses.get(businessId)
  // An unknown business or a zero amount leaves neither a change nor a line.
  if (!business || movement.amount === 0) return
  const { charged, gifted } = business.wallet
  const { amount, entryType } = movement
  // The part of the amount that falls to gifts. With 300,000 gifted, spending 500,000 gives
  // max(-500,000, -300,000), so gifts lose 300,000 and charged the other 200,000. Money coming in
  // gives 0 and goes to charged, unless it is a redeemed gift. The caller must see that the wallet
  // covers the sum, as charged can go below zero.
  const ofGifts = entryType === 'gift_redemption' ? amount : Math.max(Math.min(amount, 0), -gifted)
  salon.businesses.put({ ...business, wallet: { charged: charged + amount - ofGifts, gifted: gifted + ofGifts } })
  writeLine(salon, businessId, salon.clock.iso(), movement)
}

export interface Bill {
  invoiceKind: string
  title: string
  quantity?: number
  discount?: number
}

/**
 * Numbers go on from here by the count of invoices of all businesses, so the third gets 20,403.
 * Removing a row would make a number repeat.
 */
const FIRST_INVOICE_NUMBER = 20_401

export function issueInvoice(records: Records, businessId: string, at: string, bill: Bill, movement: Movement): void {
  const { invoiceKind, title, quantity = 1, discount = 0 } = bill
  const { amount, tax = 0 } = movement
  const totalAmount = Math.abs(amount)
  // Works back from what was paid to the price before discount and tax. A daily package of 300,000
  // with neither stays 300,000, or 100,000 for each of its three days.
  const subtotal = totalAmount - tax + discount
  invoices(records).put({
    id: newId(),
    businessId,
    invoiceNumber: FIRST_INVOICE_NUMBER + invoices(records).all().length,
    invoiceKind,
    status: invoiceKind === 'credit_note' ? 'issued' : 'paid',
    billingHourStartAt: invoiceKind === 'payg_hour_consumption' ? at : null,
    issuedAt: at,
    createdAt: at,
    items: [{ id: newId(), title, quantity, unitPrice: subtotal / quantity, total: subtotal }],
    subtotal,
    discount,
    tax,
    totalAmount,
  })
}

export const topUpOf = (amount: number): Movement => ({ entryType: 'topup', sourceType: 'wallet_topup_intent', amount })
export const TOP_UP_RECEIPT: Bill = { invoiceKind: 'topup_receipt', title: 'افزایش اعتبار کیف پول' }

/**
 * The ledger line and the receipt are made from the same movement, so their amounts agree.
 */
export function creditTopUp(salon: Salon, businessId: string, amount: number): void {
  moveMoney(salon, businessId, topUpOf(amount))
  issueInvoice(salon, businessId, salon.clock.iso(), TOP_UP_RECEIPT, topUpOf(amount))
}

export const giftCodes = defineTable<{ id: string; amount: number; validUntil: number; isUsed: boolean }>()
