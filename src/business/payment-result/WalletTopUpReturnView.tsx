import { useQueryClient } from '@tanstack/react-query'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useWalletBalanceQuery } from '@/session/salon/wallet-balance.query'
import { invalidateWalletQueries } from '@/session/shared-queries'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { ResultScreen, type ResultScreenProps } from '@/ui/screens/ResultScreen'
import { resolvePaymentReturnDestination } from '../gateway/payment-return-destination'
import { AmountRow, AmountRows } from '../wallet/Rials'
import { isRecordedAlready, type PaymentReturn, toPaymentReturnReason } from './payment-return'

/** In the phone shell the gateway is still open over this page, so nothing has been returned: the balance tells. */
export function WalletTopUpReturnView({ businessId, returned }: { businessId: string; returned: PaymentReturn }) {
  const { t } = useTranslation(['payment', 'wallet'])
  const cache = useQueryClient()
  const balance = useWalletBalanceQuery({ businessId, readsAfresh: true })
  const checksByHand = isPhoneShell()

  function describeOutcome(): ResultScreenProps {
    const status = checksByHand ? null : returned.status
    if (status === 'success') {
      return { variant: 'success', title: t('return.successTitle'), description: t('return.topUpSuccessDescription') }
    }
    if (status && isRecordedAlready(returned)) {
      return { variant: 'success', title: t('return.failure.already_completed') }
    }
    if (status === 'failed') {
      const description = t(`return.failure.${toPaymentReturnReason(returned.ref)}`)
      return { variant: 'error', title: t('return.failedTitle'), description }
    }
    return { variant: 'pending', title: t('checkout.states.Unknown'), description: t('checkout.descriptions.Unknown') }
  }

  // There the app lives on through the payment, and so does a ledger from before it.
  const readWalletAgain = () => void invalidateWalletQueries(cache, businessId)
  return (
    <ResultScreen
      {...describeOutcome()}
      details={
        balance.isFetchedAfterMount &&
        balance.isSuccess && (
          <Section>
            <AmountRows>
              <AmountRow label={t('wallet:balance.label')} amount={balance.data.balance} />
            </AmountRows>
          </Section>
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
            <Button disabled={balance.isFetching} aria-busy={balance.isFetching} onClick={readWalletAgain}>
              {t('return.checkBalance')}
            </Button>
          )}
        </>
      }
    />
  )
}
