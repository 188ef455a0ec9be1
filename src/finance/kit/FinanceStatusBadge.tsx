import { serverLabel } from '@/texts/server-label'
import { Badge } from '@/ui/Badge'

const SETTLED = ['confirmed', 'paid', 'deposit_kept']
const WAITING_FOR_STAFF = ['awaiting_confirmation', 'pending_financial_settlement']

export function FinanceStatusBadge({ status }: { status: string }) {
  const unsettled = WAITING_FOR_STAFF.includes(status) ? 'warning' : 'secondary'
  return (
    <Badge size="sm" variant={SETTLED.includes(status) ? 'success' : unsettled}>
      {serverLabel('finance:status', status)}
    </Badge>
  )
}
