/*
 * Builds the screens that tell how a purchase stands, or why nothing can be bought. Title, variant
 * and actions pass straight through to `ResultScreen`, while the body is filled from the purchase
 * record and a product query. The amounts list and the support link are separate pieces, which
 * callers place among the children or actions.
 */
import { useQuery } from '@tanstack/react-query'
import { Headset } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { ResultScreen, type ResultScreenProps } from '@/ui/screens/ResultScreen'
import { AmountRow, AmountRows } from '../wallet/Rials'
import { OrderCard } from './CheckoutSections'
import { checkoutProductQuery } from './checkout.query'
import type { CheckoutSnapshot } from './checkout-answers'
import { type CheckoutErrorCode, describeCheckoutErrorCode } from './checkout-errors'
import type { Purchase } from './purchase-record'

/**
 * With `select-all`, one click marks the whole code for copying.
 */
export function TrackingCodeRow({ code }: { code: number }) {
  const { t } = useTranslation('payment')
  return (
    <Card>
      <dl className="flex min-h-13 items-center justify-between gap-3 px-card text-body-2">
        <dt className="text-ink-3">{t('return.trackingCode')}</dt>
        <dd className="select-all font-semibold text-ink">{toPersianDigits(code)}</dd>
      </dl>
    </Card>
  )
}

/**
 * The amounts come from the purchase's own snapshot and not from a quote. Unlike in the order
 * summary, the wallet's share has no minus sign, and rows of zero stay.
 */
export function CheckoutAmountsList({ snapshot }: { snapshot: CheckoutSnapshot }) {
  const { t } = useTranslation('payment', { keyPrefix: 'checkout.amounts' })
  return (
    <AmountRows>
      <AmountRow label={t('total')} amount={snapshot.totalAmount} />
      <AmountRow label={t('wallet')} amount={snapshot.walletAmount} />
      <AmountRow label={t('gateway')} amount={snapshot.gatewayAmount} />
    </AmountRows>
  )
}

export function SupportLink() {
  const { t } = useTranslation('payment')
  return (
    <Button asChild>
      <Link to="/tickets">
        <Headset aria-hidden />
        {t('checkout.support')}
      </Link>
    </Button>
  )
}

/**
 * Callers can't pass `details`; what they want to add goes in `children`, below the order.
 */
interface CheckoutStatusScreenProps extends Omit<ResultScreenProps, 'details'> {
  purchase: Purchase
  children?: ReactNode
}

/** How a purchase stands. It need not be the one whose page she has opened, so the screen says which it is. */
export function CheckoutStatusScreen({ purchase, children, ...result }: CheckoutStatusScreenProps) {
  const { businessId, product, snapshot } = purchase
  // The product is looked up by the record's own business and product. While that runs, the order
  // card shows its loading text; if it fails with no data, the card is dropped and the rest of the
  // screen stays. The tracking code needs no query, only a snapshot in the record.
  const offer = useQuery(checkoutProductQuery(businessId, product))
  return (
    <ResultScreen {...result}>
      <div className="flex flex-col gap-3">
        {snapshot && <TrackingCodeRow code={snapshot.checkoutNumber} />}
        {(offer.isPending || offer.data) && <OrderCard name={offer.data?.name} />}
        {children}
      </div>
    </ResultScreen>
  )
}

/** For what can't be bought here at all. */
export function CheckoutErrorScreen({ code, message }: { code: CheckoutErrorCode; message?: string }) {
  // Only a missing message falls back to the words for the code: an empty string would be kept as
  // the title.
  return <ResultScreen variant="error" title={message ?? describeCheckoutErrorCode(code)} actions={<SupportLink />} />
}
