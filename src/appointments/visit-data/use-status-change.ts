import { useTranslation } from 'react-i18next'
import type { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import { toast } from '@/ui/toast'
import { useUpdateAppointmentStatusMutation } from './appointment.mutations'

/**
 * Gives a visit another status and says so, also when its card is gone by then. `change` promises whether it was
 * carried out; of a failure the member has been told.
 */
export function useStatusChange(businessId: string, appointmentId: string) {
  const { t } = useTranslation('appointments')
  const { mutateAsync, isPending, variables } = useUpdateAppointmentStatusMutation()
  const change = async (status: AppointmentStatus): Promise<boolean> => {
    try {
      await mutateAsync({ businessId, appointmentId, status })
    } catch {
      return false
    }
    toast.success(t('messages.statusUpdated'))
    return true
  }
  return { change, sendingStatus: isPending ? variables.status : null }
}
