/*
 * Shows one payment of a customer as a list row: its kind and status, a line of details and the
 * amount. The row is built once and then either returned bare or wrapped in a link, depending on
 * whether the payment belongs to an appointment. Kinds and statuses come from the service as plain
 * strings, so each lookup has a fallback for a word it doesn't know.
 */
import { ChevronLeft } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import type { CustomerPayment } from '@/shared/lib/api/openapi/records/finance'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { serverLabel } from '@/texts/server-label'
import { Badge, type BadgeVariant } from '@/ui/Badge'
import { ActionListItem } from '@/ui/lists/ActionList'
import { FinanceMoney } from '../kit/FinanceMoney'

/**
 * `Partial` makes a lookup possibly undefined, which forces the fallback: a status missing here
 * gets the `secondary` badge.
 */
const customerPaymentStatusVariants: Partial<Record<string, BadgeVariant>> = {
  confirmed: 'success',
  paid: 'success',
  approved: 'success',
  awaiting_confirmation: 'warning',
  additional_information_needed: 'warning',
  processing: 'warning',
  open: 'outline',
  requested: 'outline',
  rejected: 'rose',
  failed: 'rose',
}

export function CustomerPaymentRow({ payment }: { payment: CustomerPayment }) {
  const { t } = useTranslation('customers')
  const contentId = useId()
  const { kind, status, direction, appointmentId } = payment
  // One neutral word serves as the fallback label for both an unknown kind and an unknown status.
  const recorded = t('detail.payments.status.recorded')
  // An entry may be null or false, when there is no direction or no proof. These are filtered out
  // before joining, so no stray separator is left.
  const details = [
    formatPersianDate(payment.occurredAt, 'DD MMMM YYYY'),
    direction && t(`detail.payments.direction.${direction}`),
    // Its words stay together when a large amount beside them leaves too little room.
    payment.proofCount > 0 && t('detail.payments.proof').replaceAll(' ', '\u00a0'),
  ]
  const content = (
    <ActionListItem
      grouped
      title={
        <span className="flex items-center gap-2">
          {serverLabel('customers:detail.payments.kind', kind, recorded)}
          <Badge size="sm" variant={customerPaymentStatusVariants[status] ?? 'secondary'}>
            {serverLabel('customers:detail.payments.status', status, recorded)}
          </Badge>
        </span>
      }
      subtitleClassName="line-clamp-2"
      subtitle={details.filter(Boolean).join(' · ')}
      badge={<FinanceMoney rials={payment.amountRials} />}
      trailingIcon={appointmentId && <ChevronLeft aria-hidden />}
    />
  )
  // The chevron hangs on the same condition, so a row that leads nowhere doesn't look as if it
  // could be opened.
  if (!appointmentId) return content
  // The `aria-label` replaces the link's content as its accessible name. Pointing
  // `aria-describedby` at the content lets a screen reader still tell the kind, status and amount;
  // the id comes from `useId` because many rows share the page.
  return (
    <Link
      to={`/appointments/${encodeURIComponent(appointmentId)}`}
      aria-label={t('detail.payments.openAppointment')}
      aria-describedby={contentId}
      className="block transition-colors duration-120 focus-ring hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken"
    >
      <div id={contentId}>{content}</div>
    </Link>
  )
}
