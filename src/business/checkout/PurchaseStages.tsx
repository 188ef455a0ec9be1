import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useLocation, useNavigate } from 'react-router'
import { useSmsBalanceQuery } from '@/session/salon/sms-balance.query'
import { formatNumber } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { readReturnState } from '../gateway/payment-return'
import { CheckoutAmountsList, CheckoutStatusScreen, SupportLink } from './CheckoutStatusScreen'
import { CHECKOUT_PATH } from './checkout-product'
import { forgetPurchase, type Purchase } from './purchase-record'
import { getFreeCredit, getWaitMs } from './purchase-rules'
import type { Checkout } from './use-checkout'

interface StageProps {
  purchase: Purchase
  returnPath: string
  checkout: Checkout
}

/** Nobody knows yet whether it is paid, or the service still looks for the money. */
export function OpenPurchase({ purchase, returnPath, checkout }: StageProps) {
  const { t } = useTranslation('payment')
  const { stage, isAsking, ask } = checkout
  const isWaiting = stage === 'waiting'
  const asksLater = Boolean(getWaitMs(purchase))
  const state = isAsking ? 'VerifyingPayment' : 'Unknown'
  return (
    <CheckoutStatusScreen
      purchase={purchase}
      busy={isAsking || asksLater}
      variant="pending"
      title={isWaiting ? purchase.snapshot?.statusMessage : t(`checkout.states.${state}`)}
      description={t(`checkout.descriptions.${isWaiting ? 'VerifyingPayment' : state}`)}
      actions={
        <>
          <Button asChild variant="outline">
            <Link to={returnPath}>{t('checkout.back')}</Link>
          </Button>
          {!asksLater && (
            <Button disabled={isAsking} onClick={ask}>
              {t('checkout.checkStatus')}
            </Button>
          )}
        </>
      }
    />
  )
}

/**
 * A reload shows the outcome again. Whoever leaves it has seen it, and may buy anew; support may ask for its code. The
 * page's place in the history outlives the record, and must not offer once more what she has bought.
 */
function useToldOutcome(purchase: Purchase): void {
  const navigate = useNavigate()
  const { search, state } = useLocation()
  useEffect(() => {
    if (!state?.hasToldOutcome) void navigate({ search }, { replace: true, state: { ...state, hasToldOutcome: true } })
  }, [navigate, search, state])
  useEffect(
    () => () => {
      if (![CHECKOUT_PATH, '/tickets'].includes(window.location.pathname)) forgetPurchase(purchase)
    },
    [purchase],
  )
}

/** Done, or stopped by the service, so that only support can take it further. */
export function EndedPurchase({ purchase, returnPath }: StageProps) {
  const { t } = useTranslation('payment')
  const { checkoutId } = readReturnState(useLocation().state)
  useToldOutcome(purchase)
  const { snapshot } = purchase
  if (!snapshot) return null
  const isDone = snapshot.nextAction === 'DONE'
  const isEarlier = checkoutId !== snapshot.checkoutId
  return (
    <CheckoutStatusScreen
      purchase={purchase}
      variant={isDone ? 'success' : 'pending'}
      title={snapshot.statusMessage}
      description={isDone && isEarlier && t('checkout.earlierFirst')}
      actions={
        <>
          <Button asChild variant={isDone ? 'default' : 'outline'}>
            {/* The way back from the next page must not lead to an outcome that is settled. */}
            <Link replace to={returnPath}>
              {t('checkout.back')}
            </Link>
          </Button>
          {!isDone && <SupportLink />}
        </>
      }
    >
      <Section title={t(isDone ? 'checkout.summaryTitle' : 'checkout.recovery.title')}>
        <CheckoutAmountsList snapshot={snapshot} />
      </Section>
    </CheckoutStatusScreen>
  )
}

function CreditRow({ label, credit }: { label: string; credit: number | undefined }) {
  const { t } = useTranslation('payment')
  return (
    <div className="flex items-baseline justify-between gap-3">
      <dt className="text-ink-3">{label}</dt>
      <dd className="font-semibold text-ink">
        {credit === undefined ? t('checkout.unavailable') : formatNumber(credit)}
      </dd>
    </div>
  )
}

const CREDIT_POLL_MS = 3000

/** Nobody can say how it has ended. The salon's credit may tell her, and she decides. */
export function DoubtfulPurchase({ purchase, returnPath }: StageProps) {
  const { t } = useTranslation('payment', { keyPrefix: 'checkout' })
  const { businessId, creditBefore } = purchase
  // The service may still be at work on it.
  const balance = useSmsBalanceQuery({ businessId, refetchOnMount: 'always', refetchInterval: CREDIT_POLL_MS })
  useToldOutcome(purchase)
  return (
    <CheckoutStatusScreen
      purchase={purchase}
      variant="pending"
      title={t('doubt.title')}
      description={t('doubt.description')}
      actions={
        <Button asChild>
          <Link replace to={returnPath}>
            {t('backSms')}
          </Link>
        </Button>
      }
    >
      <Section>
        <dl className="flex flex-col gap-3 text-body-2">
          <CreditRow label={t('doubt.creditBefore')} credit={creditBefore ?? undefined} />
          <CreditRow
            label={t('doubt.creditNow')}
            credit={balance.isFetchedAfterMount && balance.data ? getFreeCredit(balance.data) : undefined}
          />
        </dl>
      </Section>
    </CheckoutStatusScreen>
  )
}
