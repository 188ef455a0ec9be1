/** Amounts in rials. */
export interface WalletBalance {
  balance: number
  creditBalance: number
  giftedBalance: number
  currency: string
}
