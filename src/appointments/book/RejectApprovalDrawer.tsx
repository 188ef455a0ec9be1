import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { Button } from '@/ui/Button'
import { Textarea } from '@/ui/fields/Textarea'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { getCustomerLabel } from '../visit/customer-name'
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
  const { reject, isRejecting } = useApprovalAnswer(businessId)
  const changeOpen = (isOpen: boolean) => {
    if (!isOpen) setReason('')
    onOpenChange(isOpen)
  }
  const send = async () => {
    if (await reject(approval.id, reason)) changeOpen(false)
  }
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={changeOpen}
      dismissible={!isRejecting}
      title={t('pendingSection.rejectTitle')}
      description={getCustomerLabel(approval.customerName)}
      footer={
        <div className="grid w-full grid-cols-2 gap-2">
          <Button variant="outline" disabled={isRejecting} onClick={() => changeOpen(false)}>
            {t('reschedule.close')}
          </Button>
          <Button variant="destructive" disabled={isRejecting} aria-busy={isRejecting} onClick={() => void send()}>
            {t(isRejecting ? 'detail.statusConfirm.submitting' : 'pendingSection.reject')}
          </Button>
        </div>
      }
    >
      <Textarea
        rows={3}
        value={reason}
        disabled={isRejecting}
        placeholder={t('pendingSection.rejectReasonPlaceholder')}
        aria-label={t('pendingSection.rejectReasonPlaceholder')}
        onChange={(event) => setReason(event.target.value)}
      />
    </ResponsiveDrawer>
  )
}
