import { useParams } from 'react-router'
import { useWorkspaceStore } from '@/session/workspace.store'
import { useAppointmentDetailQuery } from '../visit-data/appointment-detail.query'
import { AppointmentDetailSkeleton } from './AppointmentDetailSkeleton'

/** Stands in while the page's code is on the way; the visit is asked for meanwhile. */
export function AppointmentDetailPlaceholder() {
  useAppointmentDetailQuery(
    useWorkspaceStore((store) => store.currentBusinessId),
    useParams().appointmentId,
  )
  return <AppointmentDetailSkeleton />
}
