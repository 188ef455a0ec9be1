import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ResponsiveDrawer } from '@/ui/ResponsiveDrawer'
import { Textarea } from '@/ui/Textarea'
import { useApprovalAnswer } from '../use-approval-answer'

interface RejectApprovalDrawerProps {
  businessId: string
  appointmentId: string
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function RejectApprovalDrawer({ businessId, appointmentId, open, onOpenChange }: RejectApprovalDrawerProps) {
  const { t } = useTranslation('appointments')
  const [reason, setReason] = useState('')
  const { reject, isRejecting } = useApprovalAnswer(businessId)
  const changeOpen = (isOpen: boolean) => {
    if (!isOpen) setReason('')
    onOpenChange(isOpen)
  }
  const send = async () => {
    if (await reject(appointmentId, reason)) changeOpen(false)
  }
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={changeOpen}
      dismissible={!isRejecting}
      title={t('pendingSection.rejectTitle')}
      footer={
        <div className="flex gap-2 *:flex-1">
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
