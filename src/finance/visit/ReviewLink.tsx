import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { reviewPath, visitInvoicePath, withReturnTo } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'

interface ReviewLinkProps {
  requestId: string
  appointmentId: string
  variant?: 'default' | 'ghost'
}

/** Leads to the review of a transfer, and from there back here. Hidden from members who may not review. */
export function ReviewLink({ requestId, appointmentId, variant = 'default' }: ReviewLinkProps) {
  const { t } = useTranslation('finance')
  if (!useFinancePermissions().review) return null
  return (
    <Button asChild variant={variant} tinted={variant === 'default'}>
      <Link to={withReturnTo(reviewPath(requestId), visitInvoicePath(appointmentId))}>{t('invoice.reviewLink')}</Link>
    </Button>
  )
}
