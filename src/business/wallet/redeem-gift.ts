import { QUIET } from '@/session/error-toasts'
import { walletApi } from '@/session/operations'
import { sendOnce } from '@/session/writes/send-once'
import { formatNumber } from '@/shared/digits'
import { isHttpRequestError } from '@/shared/lib/api/api-errors'
import type { GiftRedemption } from '@/shared/lib/api/openapi/records/billing'
import { i18n } from '@/texts'
import { isCredit, toLedgerGroup } from './ledger-labels'
import { WALLET_PAGE_SIZE } from './wallet.query'

/**
 * When an answer gets lost, the gift may have been given all the same, and its code, sent again, is refused as used. The
 * ledger names no codes: a gift that is new there belongs to the code that was sent before it appeared.
 */
export const redeemGift = (businessId: string, code: string): Promise<GiftRedemption> =>
  sendOnce({
    subject: ['redeemGift', businessId],
    asks: code.toUpperCase(),
    send: async (options) => {
      const { data } = await walletApi.redeemBusinessWalletGift({ businessId }, { code }, { ...options, ...QUIET })
      if (!data) throw new Error('Gift redeem response unavailable')
      return data
    },
    lookUp: async (options) => {
      const firstPage = { businessId, page: 1, limit: WALLET_PAGE_SIZE }
      const { data: lines = [] } = await walletApi.listBusinessWalletLedger(firstPage, options)
      const gifts = lines.filter((line) => isCredit(line) && toLedgerGroup(line.entryType) === 'gift')
      return gifts.map(({ id, amountNet }) => ({ id, creditedAmount: amountNet }))
    },
    // It may have brought its gift also where its answer can't be read.
    alsoAfter: (error) => !isHttpRequestError(error),
    describe: ({ creditedAmount }) => ({
      name: i18n.t('wallet:gift.named', { amount: formatNumber(creditedAmount) }),
    }),
  })
