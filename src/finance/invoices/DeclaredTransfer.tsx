import { TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useLocation } from 'react-router'
import { InlineNotice } from '@/ui/InlineNotice'
import { formatMoney } from '../data/money'
import { reconciliationPath, reviewPath, withReturnTo } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import type { PaymentRequest } from '../data/records'

/** Warns of a declared transfer: the same money taken in cash would overpay the invoice, which then can't be closed. */
export function DeclaredTransfer({ request, rials }: { request: PaymentRequest; rials: number }) {
  const { t } = useTranslation('finance')
  return (
    <TransferWarning
      message={t('desk.transferDeclared', { amount: formatMoney(rials) })}
      path={reviewPath(request.id)}
      label={t('invoice.reviewLink')}
    />
  )
}

/** Warns of a transfer that can't be confirmed any more: the customer may have paid it all the same. */
export function LapsedTransfer({ request, rials }: { request: PaymentRequest; rials: number }) {
  const { t } = useTranslation('finance')
  return (
    <TransferWarning
      message={t('desk.transferLapsed', { amount: formatMoney(rials) })}
      path={reconciliationPath(request.id)}
      label={t('reconcile.title')}
    />
  )
}

/** The link is for reviewers, and the page that it opens leads back here. */
function TransferWarning({ message, path, label }: { message: string; path: string; label: string }) {
  const { pathname } = useLocation()
  const mayReview = useFinancePermissions().review
  return (
    <InlineNotice
      variant="warning"
      icon={<TriangleAlert />}
      message={
        <>
          {message}{' '}
          {mayReview && (
            <Link to={withReturnTo(path, pathname)} className="whitespace-nowrap font-semibold underline focus-ring">
              {label}
            </Link>
          )}
        </>
      }
    />
  )
}
