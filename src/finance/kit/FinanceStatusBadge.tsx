/*
 * Gives the settled statuses the success look and any other status, an unknown one too, the
 * neutral one.
 */
import { serverLabel } from '@/texts/server-label'
import { Badge } from '@/ui/Badge'

const SETTLED = ['confirmed', 'paid', 'deposit_kept']

export function FinanceStatusBadge({ status }: { status: string }) {
  return (
    <Badge size="sm" variant={SETTLED.includes(status) ? 'success' : 'secondary'}>
      {serverLabel('finance:status', status)}
    </Badge>
  )
}
