import { useTranslation } from 'react-i18next'
import { useWorkspaceStore } from '@/session/workspace/workspace.store'
import { AppointmentSource, AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { toast } from '@/ui/toast'
import { useMoveAppointmentMutation, useUpdateAppointmentStatusMutation } from '../appointment.mutations'
import { useApprovalAnswer } from '../use-approval-answer'

/** What the page can write to its visit, one thing at a time. */
export function useVisitWrites({ id: appointmentId, status, source }: Appointment) {
  const { t } = useTranslation('appointments')
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const approval = useApprovalAnswer(businessId)
  const update = useUpdateAppointmentStatusMutation()
  const move = useMoveAppointmentMutation()

  const changeStatus = async (newStatus: AppointmentStatus): Promise<boolean> => {
    try {
      await update.mutateAsync({ businessId, appointmentId, status: newStatus })
      toast.success(t('messages.statusUpdated'))
      return true
    } catch {
      return false
    }
  }
  /** Resolves to whether the visit has the new status; of a failure the user has been told. */
  const decide = (newStatus: AppointmentStatus, rejectReason: string): Promise<boolean> => {
    const isOnlineRequest = status === AppointmentStatus.PendingApproval && source === AppointmentSource.Online
    if (isOnlineRequest && newStatus === AppointmentStatus.Confirmed) return approval.confirm(appointmentId)
    if (isOnlineRequest && newStatus === AppointmentStatus.Rejected) return approval.reject(appointmentId, rejectReason)
    return changeStatus(newStatus)
  }

  return {
    isBusy: approval.isConfirming || approval.isRejecting || update.isPending || move.isPending,
    decide,
    move: move.mutateAsync,
  }
}
