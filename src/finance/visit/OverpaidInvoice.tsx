import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { reviewPath, visitInvoicePath, withReturnTo } from '../books/paths'
import { useFinancePermissions } from '../books/permissions'
import type { PaymentRequest, SalonVisitInvoice } from '../books/records'

interface OverpaidInvoiceProps {
  invoice: SalonVisitInvoice
  requests: readonly PaymentRequest[]
}

/** More was paid than the visit costs, as by a transfer that was confirmed after the whole price was taken in cash. */
export function OverpaidInvoice({ invoice, requests }: OverpaidInvoiceProps) {
  const { t } = useTranslation('finance')
  const mayReview = useFinancePermissions().review
  const confirmed = requests.findLast(({ status }) => status === 'confirmed')
  const hasDiscount = (invoice.discount?.rials ?? 0) > 0
  return (
    <>
      <p className="text-body-2 text-ink-2">
        {t('invoice.excessBlock')} {confirmed ? t('invoice.excessReverse') : hasDiscount && t('invoice.excessDiscount')}
      </p>
      {confirmed && mayReview && (
        <Button asChild tinted>
          <Link to={withReturnTo(reviewPath(confirmed.id), visitInvoicePath(invoice.appointmentId ?? ''))}>
            {t('invoice.reviewLink')}
          </Link>
        </Button>
      )}
    </>
  )
}
