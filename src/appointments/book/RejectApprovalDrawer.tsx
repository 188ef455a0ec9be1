/*
 * Asks for confirmation, with a reason if the user types one, before an online booking is
 * rejected. The text lives in this component's state and is handed to `reject` on confirming. The
 * sheet closes only after a successful answer, and only if the user is still at the same opening
 * of it.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useStay } from '@/session/writes/use-write'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { Textarea } from '@/ui/fields/Textarea'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { getCustomerLabel } from '../visit/customer-name'
import { useVisitWrite } from '../visit-data/appointment.mutations'
import { useApprovalAnswer } from '../visit-data/use-approval-answer'

interface RejectApprovalDrawerProps {
  businessId: string
  approval: PendingApproval
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function RejectApprovalDrawer({ businessId, approval, open, onOpenChange }: RejectApprovalDrawerProps) {
  const { t } = useTranslation('appointments')
  const [reason, setReason] = useState('')
  const { reject } = useApprovalAnswer(businessId)
  const write = useVisitWrite(approval.id, 'decision')
  const beginStay = useStay(open)
  // `beginStay` has to be called before the await, as it marks the opening from which the answer
  // was sent. A failed answer leaves the sheet open with the text intact, ready to be sent again.
  const send = async () => {
    const hasStayed = beginStay()
    if ((await reject(approval.id, reason)) && hasStayed()) onOpenChange(false)
  }
  return (
    <ConfirmSheet
      open={open}
      onOpenChange={onOpenChange}
      title={t('pendingSection.rejectTitle')}
      description={getCustomerLabel(approval.customerName)}
      cancelLabel={t('reschedule.close')}
      confirmLabel={t('pendingSection.reject')}
      busyLabel={t('detail.statusConfirm.submitting')}
      write={write}
      onConfirm={() => void send()}
    >
      <Textarea
        rows={3}
        value={reason}
        disabled={write.isPending}
        placeholder={t('pendingSection.rejectReasonPlaceholder')}
        aria-label={t('pendingSection.rejectReasonPlaceholder')}
        onChange={(event) => setReason(event.target.value)}
      />
    </ConfirmSheet>
  )
}
