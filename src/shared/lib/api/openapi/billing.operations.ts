import { ApiOperations, data, json, query } from './operation'
import type { WalletBalance } from './records/billing'

const business = '/v1/business/{businessId}'

export class WalletApi extends ApiOperations {
  getWalletBalance = this.operation('GET', `${business}/wallet`, data<WalletBalance>())
  listBusinessWalletLedger = this.operation('GET', `${business}/wallet/ledger`, query())
  createBusinessWalletTopUp = this.operation('POST', `${business}/wallet/top-up`, json())
  redeemBusinessWalletGift = this.operation('POST', `${business}/wallet/gift/redeem`, json())
}

export class InvoicesApi extends ApiOperations {
  listBusinessInvoices = this.operation('GET', `${business}/invoices`, query())
  getBusinessInvoice = this.operation('GET', `${business}/invoices/{id}`)
}

export class CheckoutApi extends ApiOperations {
  quoteCheckout = this.operation('GET', `${business}/checkout/quote`, query())
  createCheckout = this.operation('POST', `${business}/checkout`, json())
  getCheckout = this.operation('GET', `${business}/checkout/{checkoutId}`)
}
