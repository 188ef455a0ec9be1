import { useTranslation } from 'react-i18next'
import { useWrite } from '@/session/writes/use-write'
import type { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import { useUpdateAppointmentStatusMutation } from './appointment.mutations'

/**
 * Gives a visit another status and says so, also when its card is gone by then. `change` promises whether it was
 * carried out; of a failure the member has been told.
 */
export function useStatusChange(businessId: string, appointmentId: string) {
  const { t } = useTranslation('appointments')
  const { send, isPending, variables } = useWrite(useUpdateAppointmentStatusMutation())
  const change = (status: AppointmentStatus) =>
    send({ businessId, appointmentId, status }, { success: t('messages.statusUpdated') })
  return { change, sendingStatus: (isPending && variables?.status) || null }
}
