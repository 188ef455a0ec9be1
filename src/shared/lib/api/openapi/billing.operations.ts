/*
 * Declares a salon's money calls: wallet, invoices and checkout, under the salon's own path. The
 * ledger and the invoice list are both read in pages with the same `Paging` query.
 */
import { ApiOperations, data, json, page, query } from './operation'
import type { CheckoutOrder, CreateCheckoutBody, GiftRedemption, WalletBalance, WalletInvoice, WalletLedgerEntry, WalletTopUp } from './records/billing'
import type { Paging } from './records/envelope'

const business = '/v1/business/{businessId}'

export class WalletApi extends ApiOperations {
  getWalletBalance = this.operation('GET', `${business}/wallet`, data<WalletBalance>())
  listBusinessWalletLedger = this.operation('GET', `${business}/wallet/ledger`, query<Paging>(), page<WalletLedgerEntry>())
  createBusinessWalletTopUp = this.operation('POST', `${business}/wallet/top-up`, json<{ amount: number; returnUrl: string }>(), data<WalletTopUp>())
  /**
   * A refused code arrives as an error, whose text `getGiftRedeemErrorKey` picks.
   */
  redeemBusinessWalletGift = this.operation('POST', `${business}/wallet/gift/redeem`, json<{ code: string }>(), data<GiftRedemption>())
}

export class InvoicesApi extends ApiOperations {
  listBusinessInvoices = this.operation('GET', `${business}/invoices`, query<Paging>(), page<WalletInvoice>())
  getBusinessInvoice = this.operation('GET', `${business}/invoices/{id}`, data<WalletInvoice>())
}

export class CheckoutApi extends ApiOperations {
  /**
   * Being a GET, the quote carries its order in the query, while `createCheckout` sends a body.
   */
  quoteCheckout = this.operation('GET', `${business}/checkout/quote`, query<CheckoutOrder>())
  createCheckout = this.operation('POST', `${business}/checkout`, json<CreateCheckoutBody>())
  /**
   * The placeholder here is `checkoutId`, not `id` as for invoices.
   */
  getCheckout = this.operation('GET', `${business}/checkout/{checkoutId}`)
}
