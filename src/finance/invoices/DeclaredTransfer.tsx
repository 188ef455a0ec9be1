import { TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useLocation } from 'react-router'
import { InlineNotice } from '@/ui/InlineNotice'
import { formatMoney } from '../data/money'
import { reviewPath, withReturnTo } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import type { PaymentRequest } from '../data/records'

/** Warns of a declared transfer: the same money taken in cash would overpay the invoice, which then can't be closed. */
export function DeclaredTransfer({ request, rials }: { request: PaymentRequest; rials: number }) {
  const { t } = useTranslation('finance')
  const { pathname } = useLocation()
  const mayReview = useFinancePermissions().review
  return (
    <InlineNotice
      variant="warning"
      icon={<TriangleAlert />}
      message={
        <>
          {t('desk.transferDeclared', { amount: formatMoney(rials) })}{' '}
          {mayReview && (
            <Link
              to={withReturnTo(reviewPath(request.id), pathname)}
              className="whitespace-nowrap font-semibold underline focus-ring"
            >
              {t('invoice.reviewLink')}
            </Link>
          )}
        </>
      }
    />
  )
}
