import { useParams } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAppointmentDetailQuery } from '../visit-data/appointment-detail.query'
import { AppointmentDetailSkeleton } from './AppointmentDetailSkeleton'

/** Stands in while the page's code is on the way; the visit is asked for meanwhile. */
export function AppointmentDetailPlaceholder() {
  useAppointmentDetailQuery(useBusinessId(), useParams().appointmentId)
  return <AppointmentDetailSkeleton />
}
