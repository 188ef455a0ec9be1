import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Badge } from '@/ui/Badge'
import { getAppointmentDisplayVariant, getAppointmentStatusLabel } from './appointment-status'

const BADGE_VARIANTS = { warning: 'warning', danger: 'destructive', neutralDisabled: 'outline' } as const

/** The badge of a visit's row, as it looks at this moment. */
export function AppointmentStatusBadge({ appointment, className }: { appointment: Appointment; className?: string }) {
  const { label, variant } = getAppointmentDisplayVariant(appointment)
  const isOpen = variant === 'inProgress' || variant === 'normal'
  return (
    <Badge
      variant={isOpen ? getAppointmentStatusLabel(appointment).variant : BADGE_VARIANTS[variant]}
      className={className}
    >
      {label}
    </Badge>
  )
}
