import { useTranslation } from 'react-i18next'
import { formatMoney } from '../data/money'
import type { PaymentRequest, SalonVisitInvoice } from '../data/records'
import { findPaidOnTop } from './panel-rules'
import { ReviewLink } from './ReviewLink'

interface OverpaidInvoiceProps {
  invoice: SalonVisitInvoice
  appointmentId: string
  requests: readonly PaymentRequest[]
}

/** More was paid than the visit costs, as by a transfer that was confirmed after the whole price was taken in cash. */
export function OverpaidInvoice({ invoice, appointmentId, requests }: OverpaidInvoiceProps) {
  const { t } = useTranslation('finance')
  if (invoice.earningsFinalizedAt) {
    return (
      <p className="text-body-2 text-ink-2">
        {t('invoice.excessClosed', { amount: formatMoney(invoice.excessDeposit?.rials) })}
      </p>
    )
  }
  const paidOnTop = findPaidOnTop(invoice, requests)
  const hasDiscount = (invoice.discount?.rials ?? 0) > 0
  return (
    <>
      <p className="text-body-2 text-ink-2">
        {t('invoice.excessBlock')} {paidOnTop ? t('invoice.excessReverse') : hasDiscount && t('invoice.excessDiscount')}
      </p>
      {paidOnTop && <ReviewLink requestId={paidOnTop.id} appointmentId={appointmentId} />}
    </>
  )
}
