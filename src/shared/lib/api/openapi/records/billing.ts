import type { CheckoutProductType } from '../enumerations'

// Every amount here is a whole number of rials.

export interface WalletBalance {
  balance: number
  creditBalance: number
  giftedBalance: number
  currency: string
}

export interface WalletLedgerEntry {
  id: string
  direction: string
  entryType: string
  sourceType: string
  postedAt: string
  amountNet: number
  amountTax: number
}

export interface WalletTopUp {
  paymentUrl?: string | null
}

export interface GiftRedemption {
  creditedAmount: number
  availableBalance?: number
  creditExpiresAt?: string | null
}

export interface WalletInvoice {
  id: string
  invoiceNumber: string | number
  invoiceKind: string
  status: string
  /** For what is billed by the hour. */
  billingHourStartAt?: string | null
  issuedAt?: string | null
  createdAt: string
  totalAmount: number
  subtotal: number
  discount: number
  tax: number
  items: { id: string; title: string; quantity: number; unitPrice: number; total: number }[]
}

/** A product and whether the wallet pays its share. */
export interface CheckoutOrder {
  productType: CheckoutProductType
  productId: string
  useWallet: boolean
}

export interface CreateCheckoutBody extends CheckoutOrder {
  /** Where the gateway sends the browser back to. */
  returnUrl: string
}
