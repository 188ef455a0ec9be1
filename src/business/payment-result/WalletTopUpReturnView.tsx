/*
 * Shows how a wallet top-up ended, along with the balance. The outcome comes from the return
 * address and, for a settled payment, from what this tab noted earlier; it picks the title and
 * text. The balance is read separately and doesn't change the outcome. Where the payment page
 * opened above the app and the outcome is unknown, the buyer gets a button to check the balance by
 * hand.
 */
import { useQueryClient } from '@tanstack/react-query'
import { TriangleAlert } from 'lucide-react'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useWalletBalanceQuery } from '@/session/salon/wallet-balance.query'
import { invalidateWalletQueries } from '@/session/shared-queries'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { Section } from '@/ui/Section'
import { ResultScreen, type ResultScreenProps } from '@/ui/screens/ResultScreen'
import { isPaidAboveApp } from '../gateway/payment-redirect'
import { type PaymentReturn, toPaymentReturnReason } from '../gateway/payment-return'
import { resolvePaymentReturnDestination } from '../gateway/payment-return-destination'
import { noteTopUpPaid, readTopUpOutcome } from '../gateway/top-up-return'
import { AmountRow, AmountRows } from '../wallet/Rials'

/** Where the payment page opens above the app, nothing may have been returned to this one: the balance tells. */
export function WalletTopUpReturnView({ businessId, returned }: { businessId: string; returned: PaymentReturn }) {
  const { t } = useTranslation(['payment', 'wallet'])
  const cache = useQueryClient()
  const balance = useWalletBalanceQuery({ businessId, readsAfresh: true })
  // In the phone shell the address is not consulted at all, so even a status of success there
  // gives 'unknown'.
  const outcome = isPhoneShell() ? 'unknown' : readTopUpOutcome(returned.status, returned.ref)
  const checksByHand = outcome === 'unknown' && isPaidAboveApp()
  // Leaves the note that a later step back relies on: the address then says failed and
  // already_completed, and this tab's 'paid' turns that into 'paidBefore'. The outcome 'paid'
  // comes from the status alone, so writing the note doesn't change what is shown now.
  useEffect(() => {
    if (outcome === 'paid') noteTopUpPaid()
  }, [outcome])

  // There is no default, so the return type makes the compiler object when an outcome is added
  // without a case.
  function describeOutcome(): ResultScreenProps {
    switch (outcome) {
      case 'paid':
        return { variant: 'success', title: t('return.successTitle'), description: t('return.topUpSuccessDescription') }
      // Takes its title from the texts for failures, yet shows it as a success.
      case 'paidBefore':
        return { variant: 'success', title: t('return.failure.already_completed') }
      case 'over':
        return { variant: 'info', title: t('return.endedTitle'), description: t('return.endedDescription') }
      case 'failed': {
        // A ref outside the known reasons becomes 'payment_failed', so the text key is one of a
        // fixed set whatever the address holds.
        const description = t(`return.failure.${toPaymentReturnReason(returned.ref)}`)
        return { variant: 'error', title: t('return.failedTitle'), description }
      }
      case 'unknown':
        return {
          variant: 'pending',
          title: t('checkout.states.Unknown'),
          description: t('checkout.descriptions.Unknown'),
        }
    }
  }

  // The app may live on through the payment, and so does a ledger from before it.
  const readWalletAgain = () => void invalidateWalletQueries(cache, businessId)
  // A balance from before this view could pass for the result of the top-up, so it shows only once
  // fetched after mount. isFetchedAfterMount turns true after a failed fetch too, hence isSuccess
  // beside it. The warning for an error or a read paused offline is kept for those who check by
  // hand; for others the balance is just left out.
  return (
    <ResultScreen
      {...describeOutcome()}
      details={
        checksByHand && (balance.isError || balance.isPaused) ? (
          <InlineNotice variant="warning" icon={<TriangleAlert />} message={t('checkout.errors.server')} />
        ) : (
          balance.isFetchedAfterMount &&
          balance.isSuccess && (
            <Section>
              <AmountRows>
                <AmountRow label={t('wallet:balance.label')} amount={balance.data.balance} />
              </AmountRows>
            </Section>
          )
        )
      }
      actions={
        <>
          <Button asChild variant={checksByHand ? 'outline' : 'default'} className={checksByHand ? 'max-w-fit' : ''}>
            <Link replace to={resolvePaymentReturnDestination(businessId, '/wallet')} onClick={readWalletAgain}>
              {t('checkout.back')}
            </Link>
          </Button>
          {checksByHand && (
            <Button loading={balance.isFetching} busyLabel={t('return.checkBalance')} onClick={readWalletAgain}>
              {t('return.checkBalance')}
            </Button>
          )}
        </>
      }
    />
  )
}
