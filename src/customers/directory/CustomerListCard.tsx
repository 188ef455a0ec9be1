/*
 * Draws customers as a divided list in which a click on a row opens that customer's profile.
 * `CustomerRows` owns the navigation and keys the rows by id, while the card knows no route and
 * just calls the `onClick` it is given. `compact` shrinks the row and its avatar together.
 */
import { ChevronLeft } from 'lucide-react'
import type { Ref } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { toPersianDigits } from '@/shared/digits'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { Avatar } from '@/ui/Avatar'
import { Badge } from '@/ui/Badge'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { showCustomerName } from '../customer-name'
import { buildCustomerPath } from '../customer-paths'

interface CustomerListCardProps {
  customer: Customer
  onClick: () => void
  compact?: boolean
}

export function CustomerListCard({ customer, onClick, compact = false }: CustomerListCardProps) {
  const { t } = useTranslation('customers')
  const { id, name, gender, isVip, visitCount, lastVisitDate } = customer
  // A phone of blanks trims to an empty string, so it gets the same "unknown" text as a missing
  // one. A real one is set in a left-to-right span, which keeps its digits in order inside
  // right-to-left text.
  const phone = customer.phone?.trim()
  // Three outcomes: a count above 0 is shown, no count and no date reads as never visited, and a
  // count of 0 with a last visit date gives false, so the subtitle ends after the phone.
  const visits = visitCount
    ? t('list.visitCount', { count: toPersianDigits(visitCount) })
    : !lastVisitDate && t('list.neverVisited')
  return (
    <ActionListItem
      grouped
      size={compact ? 'sm' : 'md'}
      title={showCustomerName(name)}
      subtitle={
        <>
          {phone ? <span dir="ltr">{toPersianDigits(phone)}</span> : t('list.unknownPhone')}
          {visits && ` · ${visits}`}
        </>
      }
      leadingVisual="media"
      leadingIcon={<Avatar aria-hidden size={compact ? 'sm' : 'md'} seed={id} gender={gender} />}
      badge={isVip && <Badge variant="gold">{t('badges.vip')}</Badge>}
      trailingIcon={<ChevronLeft aria-hidden />}
      onClick={onClick}
    />
  )
}

interface CustomerRowsProps {
  customers: readonly Customer[]
  compact?: boolean
  rowsRef?: Ref<HTMLUListElement>
}

/** Rows that lead to their profiles. */
export function CustomerRows({ customers, compact, rowsRef }: CustomerRowsProps) {
  const navigate = useNavigate()
  return (
    <ActionList
      showDividers
      items={customers}
      rowsRef={rowsRef}
      getKey={({ id }) => id}
      renderItem={(customer) => (
        <CustomerListCard
          customer={customer}
          compact={compact}
          onClick={() => navigate(buildCustomerPath(customer.id))}
        />
      )}
    />
  )
}
