/*
 * Draws the blocks of a checkout page: what is bought, whether the wallet helps to pay, who pays
 * how much, and the online method. The switch's state and the quote query come in as props, so the
 * caller decides when a new split is asked for. The summary tests for failure first, then for
 * data, and only a loaded quote reaches the rows of the split.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Check, CreditCard, MessageSquareText, Wallet } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import type { WalletBalance } from '@/shared/lib/api/openapi/records/billing'
import { Button } from '@/ui/Button'
import { Switch, type SwitchProps } from '@/ui/fields/Switch'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { AmountRow, AmountRows } from '../wallet/Rials'
import { type CheckoutQuote, formatIrrAmount } from './checkout-answers'
import { checkoutErrorMessage, classifyCheckoutError } from './checkout-errors'

/**
 * An undefined name reads as still loading. `CheckoutStatusScreen` leaves the whole card out once
 * its product query has failed without data. Without `changePath` there is no button.
 */
export function OrderCard({ name, changePath }: { name: string | undefined; changePath?: string }) {
  const { t } = useTranslation('payment')
  return (
    <Section
      title={t('checkout.yourOrder')}
      action={
        changePath && (
          <Button asChild variant="outline" size="xs">
            <Link to={changePath}>{t('checkout.change')}</Link>
          </Button>
        )
      }
    >
      <IconInfoRow
        icon={<MessageSquareText aria-hidden />}
        iconColor="primary"
        title={name ?? <span className="font-normal text-ink-3">{t('checkout.loadingProduct')}</span>}
      />
    </Section>
  )
}

/**
 * The caller owns the switch: nothing here turns it off or disables it when the wallet is empty or
 * not loaded yet.
 */
interface WalletChoiceProps extends Pick<SwitchProps, 'checked' | 'disabled' | 'onCheckedChange'> {
  wallet: WalletBalance | undefined
  hint: string | undefined
}

export function WalletChoice({ wallet, hint, ...choice }: WalletChoiceProps) {
  const { t } = useTranslation('payment')
  // Undefined until the wallet is loaded, and null for a currency other than IRR or a balance that
  // is no whole amount. Either way the balance text is left out, while the switch stays.
  const amount = wallet && formatIrrAmount(wallet.balance, wallet.currency)
  return (
    <Section className="flex flex-col gap-2">
      <IconInfoRow
        className="min-h-11"
        icon={<Wallet aria-hidden />}
        title={t('checkout.useWallet')}
        description={amount && t('checkout.walletBalance', { amount: t('checkout.rials', { amount }) })}
        action={<Switch id="checkout-wallet" aria-label={t('checkout.useWallet')} {...choice} />}
      />
      {hint && <p className="text-caption text-ink-3">{hint}</p>}
    </Section>
  )
}

function Split({ quote, usesWallet }: { quote: CheckoutQuote; usesWallet: boolean }) {
  const { t } = useTranslation('payment', { keyPrefix: 'checkout.amounts' })
  // With the switch off, the quote's wallet share is ignored and the gateway row takes the whole
  // total. For a total of 500,000 with a wallet share of 200,000, the two rows read 200,000 and
  // 300,000 with the wallet, but 0 and 500,000 without it.
  const walletAmount = usesWallet ? quote.walletAmount : 0
  return (
    <AmountRows>
      <AmountRow label={t('catalog')} amount={quote.catalogAmount} />
      {quote.discountAmount > 0 && <AmountRow label={t('discount')} amount={quote.discountAmount} />}
      <AmountRow label={t('wallet')} amount={walletAmount} sign={walletAmount > 0 ? '−' : undefined} />
      <AmountRow isTotal label={t('gateway')} amount={usesWallet ? quote.gatewayAmount : quote.totalAmount} />
    </AmountRows>
  )
}

/** Unlike other reads, a quote whose refresh has failed is not shown on: it may no longer be what is charged. */
export function OrderSummary({ quote, usesWallet }: { quote: UseQueryResult<CheckoutQuote>; usesWallet: boolean }) {
  const { t } = useTranslation('payment')
  // React Query keeps the last data when a refetch fails, so this test must come before the one
  // for `quote.data`, or the old split would stay on the screen.
  if (quote.isError) {
    const isLineDown = ['offline', 'timeout'].includes(classifyCheckoutError(quote.error))
    // For a lost line no title or description is passed, which leaves the wording to
    // `ConnectionErrorState`. Any other failure is told in its own message, and the null takes the
    // description's place.
    const ownWords = isLineDown ? {} : { title: checkoutErrorMessage(quote.error), description: null }
    return (
      <Section>
        <ConnectionErrorState
          {...ownWords}
          size="compact"
          isRetrying={quote.isFetching}
          onRetry={() => void quote.refetch()}
        />
      </Section>
    )
  }
  return (
    <Section title={t('checkout.summaryTitle')}>
      {quote.data ? <Split quote={quote.data} usesWallet={usesWallet} /> : <Skeleton className="h-27" />}
    </Section>
  )
}

/** There is one way to pay online, so it is told and not asked. */
export function PaymentMethod() {
  const { t } = useTranslation('payment')
  return (
    <Section title={t('checkout.paymentMethod.title')}>
      <IconInfoRow
        icon={<CreditCard aria-hidden />}
        title={t('checkout.paymentMethod.zarinpal')}
        action={<Check aria-hidden className="size-5 text-accent" />}
      />
    </Section>
  )
}
