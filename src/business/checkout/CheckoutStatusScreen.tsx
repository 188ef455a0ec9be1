import { useQuery } from '@tanstack/react-query'
import { Headset } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Section } from '@/ui/Section'
import { ResultScreen } from '@/ui/screens/ResultScreen'
import { AmountRow, AmountRows } from '../wallet/Rials'
import { OrderCard } from './CheckoutSections'
import { checkoutProductQuery } from './checkout.query'
import type { CheckoutSnapshot } from './checkout-answers'
import { type CheckoutErrorCode, describeCheckoutErrorCode } from './checkout-errors'
import type { CheckoutProduct } from './checkout-product'
import { type Buyer, type CheckoutStopRecord, removeCheckoutStopRecord, unlessStorageFails } from './checkout-records'

/** Shows nothing without a code. */
export function TrackingCodeRow({ code }: { code: number | null | undefined }) {
  const { t } = useTranslation('payment')
  if (!code) return null
  return (
    <Card>
      <dl className="flex min-h-13 items-center justify-between gap-3 px-card text-body-2">
        <dt className="text-ink-3">{t('return.trackingCode')}</dt>
        <dd className="select-all font-semibold text-ink">{toPersianDigits(code)}</dd>
      </dl>
    </Card>
  )
}

interface WaysOnProps {
  exitPath?: string
  /** Comes first where asking again may help. */
  askAgain?: { label: string; onPress: () => void; isRunning?: boolean }
  onLeave?: () => void
  offersSupport?: boolean
  /** The way out leads to the salon's credit, which tells more than support. */
  looksFirst?: boolean
}

/** The buttons under an outcome. */
export function WaysOn({ exitPath, askAgain, onLeave, offersSupport = false, looksFirst = false }: WaysOnProps) {
  const { t } = useTranslation('payment')
  const isExitSmall = !looksFirst && (offersSupport || askAgain !== undefined)
  return (
    <>
      {exitPath && (
        <Button asChild variant={isExitSmall ? 'outline' : 'default'} className={isExitSmall ? 'max-w-fit' : ''}>
          {/* The way back from the next page must not lead to an outcome that is settled. */}
          <Link replace to={exitPath} onClick={onLeave}>
            {t(looksFirst ? 'checkout.backSms' : 'checkout.back')}
          </Link>
        </Button>
      )}
      {askAgain && (
        <Button loading={askAgain.isRunning} onClick={askAgain.onPress}>
          {askAgain.label}
        </Button>
      )}
      {offersSupport && (
        <Button asChild variant={looksFirst ? 'outline' : 'default'}>
          <Link to="/tickets">
            <Headset aria-hidden />
            {t('checkout.support')}
          </Link>
        </Button>
      )}
    </>
  )
}

function CheckoutAmountsList({ snapshot }: { snapshot: CheckoutSnapshot }) {
  const { t } = useTranslation('payment', { keyPrefix: 'checkout.amounts' })
  return (
    <AmountRows>
      <AmountRow label={t('total')} amount={snapshot.totalAmount} />
      <AmountRow label={t('wallet')} amount={snapshot.walletAmount} />
      <AmountRow label={t('gateway')} amount={snapshot.gatewayAmount} />
    </AmountRows>
  )
}

interface CheckoutStatusScreenProps {
  buyer: Buyer
  product: CheckoutProduct
  /** The service's last answer, or what is remembered of a stop. */
  outcome: CheckoutSnapshot | CheckoutStopRecord
  exitPath: string
}

/** How a purchase has ended: done, or stopped. A stop is remembered until its screen is left by the way back. */
export function CheckoutStatusScreen({ buyer, product, outcome, exitPath }: CheckoutStatusScreenProps) {
  const { t } = useTranslation('payment')
  const snapshot = 'nextAction' in outcome ? outcome : null
  const isDone = snapshot?.nextAction === 'DONE'
  // It may be an earlier purchase than the one that she has just ordered.
  const { data: offer } = useQuery(checkoutProductQuery(buyer.businessId, product))
  const forgetStop = () => unlessStorageFails(() => removeCheckoutStopRecord(buyer))
  return (
    <ResultScreen
      variant={isDone ? 'success' : 'pending'}
      title={outcome.statusMessage}
      actions={<WaysOn exitPath={exitPath} offersSupport={!isDone} onLeave={isDone ? undefined : forgetStop} />}
    >
      <div className="flex flex-col gap-3">
        <TrackingCodeRow code={outcome.checkoutNumber} />
        {offer && <OrderCard name={offer.name} />}
        {snapshot && (
          <Section title={t(isDone ? 'checkout.summaryTitle' : 'checkout.recovery.title')}>
            <CheckoutAmountsList snapshot={snapshot} />
          </Section>
        )}
      </div>
    </ResultScreen>
  )
}

interface CheckoutErrorScreenProps {
  code: CheckoutErrorCode
  /** In place of the code's own words. */
  message?: string
  trackingCode?: number | null
  exitPath?: string
  onAskAgain?: () => void
}

/** What passes, so that the same question may be answered a moment later. */
const PASSING: readonly CheckoutErrorCode[] = ['offline', 'timeout', 'rateLimit', 'server', 'conflict']

export function CheckoutErrorScreen({ code, message, trackingCode, exitPath, onAskAgain }: CheckoutErrorScreenProps) {
  const { t } = useTranslation('payment')
  const label = t(code === 'offline' ? 'return.retry' : 'checkout.checkStatus')
  const askAgain = onAskAgain && PASSING.includes(code) ? { label, onPress: onAskAgain } : undefined
  return (
    <ResultScreen
      // What may be answered a moment later has not failed: she may have paid.
      variant={askAgain ? 'pending' : 'error'}
      title={message ?? describeCheckoutErrorCode(code)}
      details={<TrackingCodeRow code={trackingCode} />}
      actions={<WaysOn exitPath={exitPath} askAgain={askAgain} offersSupport={!askAgain} />}
    />
  )
}
