import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Badge } from '@/ui/Badge'
import { getAppointmentDisplayVariant, getAppointmentStatusLabel } from './appointment-status'

/** The badge of a visit's row, as it looks at this moment. */
export function AppointmentStatusBadge({ appointment, className }: { appointment: Appointment; className?: string }) {
  const isOver = getAppointmentDisplayVariant(appointment).variant === 'neutralDisabled'
  const { label, variant } = getAppointmentStatusLabel(appointment)
  // A visit that went as planned has nothing left to tell; a cancelled or missed one keeps its colour.
  return (
    <Badge variant={isOver && variant === 'success' ? 'outline' : variant} className={className}>
      {label}
    </Badge>
  )
}
