/*
 * Shows one online booking as a `DecisionCard` with the two answers to it. Confirming is sent
 * right from the card, while rejecting only calls `onReject`, since the reason is asked for in a
 * sheet that the section owns. Users who may not approve still get the card and can open the
 * visit, but no buttons.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { Button } from '@/ui/Button'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import { canApproveAppointments } from '../visit/appointment-status-transitions'
import { getCustomerLabel } from '../visit/customer-name'
import { formatDayShortLabel, isToday } from '../visit/salon-days'
import { useVisitWrite } from '../visit-data/appointment.mutations'
import { useApprovalAnswer } from '../visit-data/use-approval-answer'
import { DecisionCard } from './DecisionCard'

interface PendingApprovalCardProps {
  businessId: string
  approval: PendingApproval
  onReject: () => void
}

export function PendingApprovalCard({ businessId, approval, onReject }: PendingApprovalCardProps) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  const { hasPermission } = usePermissions()
  const { confirm, isConfirming } = useApprovalAnswer(businessId)
  // The default covers a missing list only. An empty one joins to an empty string, which is why
  // the card uses `||` and not `??` to reach its fallback text.
  const { id, customerName, serviceNames = [], scheduledDate } = approval
  // Looked up by the visit's id. While it is pending both answers are disabled, so a second one
  // cannot be pressed on top of the first; `isConfirming` only decides whether the confirm button
  // shows itself as busy.
  const write = useVisitWrite(id)
  const day = new Date(scheduledDate)
  return (
    <DecisionCard
      day={formatDayShortLabel(day, isToday(day))}
      customer={getCustomerLabel(customerName)}
      services={serviceNames.join('، ') || t('list.empty')}
      time={formatPersianDate(day, 'HH:mm')}
      onOpen={() => navigate(`/appointments/${id}`)}
    >
      {canApproveAppointments(hasPermission) && (
        <ActionsUnlessWaiting write={write}>
          <Button
            disabled={write.isPending}
            loading={isConfirming}
            busyLabel={t('detail.statusConfirm.submitting')}
            onClick={() => void confirm(id)}
          >
            {t('pendingSection.confirm')}
          </Button>
          <Button variant="destructive" tinted disabled={write.isPending} onClick={onReject}>
            {t('pendingSection.reject')}
          </Button>
        </ActionsUnlessWaiting>
      )}
    </DecisionCard>
  )
}
