/*
 * Draws one visit as a link to its appointment: start and end time with a coloured bar, the
 * services, and who does them. The display variant decides the look of the whole row. Most of the
 * logic serves the disabled variant, whose look is put on single parts instead of on the link, so
 * that the rest stays at full strength.
 */
import { ChevronLeft } from 'lucide-react'
import { Link } from 'react-router'
import { AppointmentStatusBadge } from '@/appointments/rows/AppointmentStatusBadge'
import { MaintenanceBadge } from '@/appointments/rows/MaintenanceBadge'
import {
  formatAppointmentServiceNames,
  getAppointmentDisplayVariant,
  getAppointmentStatusColors,
  getDisplayVariantClassName,
  isMaintenanceAppointment,
} from '@/appointments/visit/appointment-status'
import { getAppointmentVisitSegments } from '@/appointments/visit/visit-segments'
import { getPersonnelDisplayName } from '@/session/salon/personnel-names'
import { joinClassNames } from '@/shared/class-names'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { formatPersianDate } from '@/shared/time/jalali-date'

/** A visit on its customer's profile, where her name goes without saying. */
export function CustomerAppointmentRow({ appointment }: { appointment: Appointment }) {
  // The times shown come from the visit's segments, not directly from the appointment's own
  // fields.
  const { displayStart, displayEnd } = getAppointmentVisitSegments(appointment)
  // The label is used only when no personnel is set: it then takes the place of the name, and the
  // status badge is left out.
  const { label, variant } = getAppointmentDisplayVariant(appointment)
  // This one variant is treated as faded; any other puts its class on the link itself.
  const isFaded = variant === 'neutralDisabled'
  const look = getDisplayVariantClassName(variant)
  // The class for the faded parts, or false when the row isn't faded. It goes on the time column,
  // the service names and the line below them, but not on the status badge or the chevron. Setting
  // it on the link would fade those as well.
  const fade = isFaded && look
  // Grey would not be readable once it has faded.
  const quiet = isFaded ? 'text-ink' : 'text-ink-3'
  // The id is encoded so that a special character, such as a slash, can't split the path.
  return (
    <Link
      to={`/appointments/${encodeURIComponent(appointment.id)}`}
      className={joinClassNames(
        'focus-ring flex min-h-16 items-center gap-2.5 px-card py-2.5 transition-colors duration-120 hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken',
        !isFaded && look,
      )}
    >
      <span className={joinClassNames('flex shrink-0 gap-2.5 self-stretch', fade)}>
        <span className="flex w-9 flex-col justify-between text-caption leading-6">
          <span className="font-semibold text-ink">{formatPersianDate(displayStart, 'HH:mm')}</span>
          <span className={quiet}>{formatPersianDate(displayEnd, 'HH:mm')}</span>
        </span>
        <span className={joinClassNames('my-1 w-0.75 rounded-full', getAppointmentStatusColors(appointment).dot)} />
      </span>
      <span className="min-w-0 flex-1">
        <span className={joinClassNames('flex items-center gap-2', fade)}>
          <span className="truncate font-semibold text-body-2 text-ink">
            {formatAppointmentServiceNames(appointment)}
          </span>
          {isMaintenanceAppointment(appointment) && <MaintenanceBadge className={isFaded ? 'text-ink' : undefined} />}
        </span>
        <span className="mt-0.5 flex h-6 items-center gap-1.5">
          <span className={joinClassNames('flex-1 truncate text-caption', quiet, fade)}>
            {appointment.personnel ? getPersonnelDisplayName(appointment.personnel) : label}
          </span>
          {appointment.personnel && <AppointmentStatusBadge appointment={appointment} />}
          <ChevronLeft aria-hidden strokeWidth={1.75} className="size-5 shrink-0 text-icon-faint" />
        </span>
      </span>
    </Link>
  )
}
