/*
 * Shows the status label of a visit, in a muted outline once the visit's display variant is the
 * disabled one.
 */
import { joinClassNames } from '@/shared/class-names'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Badge } from '@/ui/Badge'
import { getAppointmentDisplayVariant, getAppointmentStatusLabel } from '../visit/appointment-status'

/** The badge of a visit's row, as it looks at this moment. */
export function AppointmentStatusBadge({ appointment, className }: { appointment: Appointment; className?: string }) {
  // The label stays the same either way; being over replaces just the colour that the status would
  // bring.
  const isOver = getAppointmentDisplayVariant(appointment).variant === 'neutralDisabled'
  const { label, variant } = getAppointmentStatusLabel(appointment)
  return (
    <Badge
      variant={isOver ? 'outline' : variant}
      className={joinClassNames(isOver && 'text-ink opacity-60', className)}
    >
      {label}
    </Badge>
  )
}
