import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { AppointmentSource, AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { useMoveAppointmentMutation, useVisitWrite } from '../visit-data/appointment.mutations'
import { useApprovalAnswer } from '../visit-data/use-approval-answer'
import { useStatusChange } from '../visit-data/use-status-change'

/** What the page can write to its visit, one thing at a time. */
export function useVisitWrites({ id: appointmentId, status, source }: Appointment, isRescheduling: boolean) {
  const businessId = useBusinessId()
  const approval = useApprovalAnswer(businessId)
  const { change } = useStatusChange(businessId, appointmentId)
  const { send } = useWrite(useMoveAppointmentMutation(), { open: isRescheduling })

  /** Resolves to whether the visit has the new status; of a failure the user has been told. */
  const decide = (newStatus: AppointmentStatus, rejectReason: string): Promise<boolean> => {
    const isOnlineRequest = status === AppointmentStatus.PendingApproval && source === AppointmentSource.Online
    if (isOnlineRequest && newStatus === AppointmentStatus.Confirmed) return approval.confirm(appointmentId)
    if (isOnlineRequest && newStatus === AppointmentStatus.Rejected) return approval.reject(appointmentId, rejectReason)
    return change(newStatus)
  }

  return {
    /** Any of them. */
    write: useVisitWrite(appointmentId),
    decision: { ...useVisitWrite(appointmentId, 'decision'), decide },
    move: { ...useVisitWrite(appointmentId, 'move'), send },
  }
}
