/*
 * Provides the wallet's two writes, asking for a top-up and redeeming a gift code. The top-up
 * stores where its result should lead, requests a payment and gives back the address, which the
 * caller has to open. The gift write refreshes the wallet's queries and then tells what was
 * received in up to three toasts.
 */
import { useMutation } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { walletApi } from '@/session/operations'
import { TRIED_ONCE } from '@/session/query-client'
import { walletQueryKeys } from '@/session/query-keys'
import { invalidateWalletQueries } from '@/session/shared-queries'
import { readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { formatNumber } from '@/shared/digits'
import type { GiftRedemption } from '@/shared/lib/api/openapi/records/billing'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import { buildCheckoutReturnUrl, savePaymentReturnDestination } from '../gateway/payment-return-destination'
import { noteTopUpBegun } from '../gateway/top-up-return'
import { redeemGift } from './redeem-gift'

interface TopUp {
  amount: number
  /** Where the result page leads on to. */
  returnTo: string
}

/** Gives the address at which it is paid. Nothing is stale yet: the money moves at the gateway. */
export function useWalletTopUpMutation(businessId: string) {
  return useMutation({
    mutationKey: businessWriteKey(businessId, 'walletTopUp'),
    mutationFn: async ({ amount, returnTo }: TopUp) => {
      // Stored ahead of the request, so the destination is in place before anyone can leave for
      // the gateway.
      savePaymentReturnDestination({ businessId, destination: returnTo, summaryPath: returnTo })
      const body = { amount, returnUrl: buildCheckoutReturnUrl() }
      const { data } = await walletApi.createBusinessWalletTopUp({ businessId }, body, QUIET)
      // Without an address there is nothing to open, so such an answer counts as a failure. The
      // top-up is noted as begun after this check, and a failed request leaves no note.
      if (!data?.paymentUrl) throw new Error('Wallet top-up payment URL unavailable')
      noteTopUpBegun()
      return data.paymentUrl
    },
    ...TRIED_ONCE,
    meta: { connectionToast: false },
  })
}

function tellOfGift({ creditedAmount, availableBalance, creditExpiresAt }: GiftRedemption): void {
  toast.success(i18n.t('wallet:gift.success', { amount: formatNumber(creditedAmount) }))
  // Tests the type and not the truth of the value, because a balance of 0 should be shown too.
  if (typeof availableBalance === 'number') {
    toast.info(i18n.t('wallet:gift.availableBalance', { amount: formatNumber(availableBalance) }))
  }
  if (creditExpiresAt) {
    const date = formatPersianDate(creditExpiresAt, 'YYYY/MM/DD')
    toast.info(i18n.t('wallet:gift.expiresAt', { date }))
  }
}

export function useRedeemGiftMutation(businessId: string) {
  return useMutation({
    mutationKey: businessWriteKey(businessId, 'redeemGift'),
    mutationFn: (code: string) => redeemGift(businessId, code),
    onSuccess: async (gift, _, __, { client }) => {
      // The mutation stays pending until this has settled, and the toasts follow it.
      await invalidateWalletQueries(client, businessId)
      tellOfGift(gift)
    },
    // A gift may have been given even though its answer got lost, so the error is passed on with
    // the key of this business's wallet data.
    onError: (error, _, __, { client }) => readAfterFailure(client, error, [walletQueryKeys.business(businessId)]),
  })
}
