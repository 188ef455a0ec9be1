/*
 * Shows the next upcoming visit as a card of its own, but only when it falls on a later day than
 * today. The section reads the visits and decides whether there is anything to show; the card only
 * formats the one it is given. A press goes through `useAppointmentSchedule`, so what opening
 * means is up to the provider around it, which on the appointment book navigates to the visit's
 * page.
 */
import { useTranslation } from 'react-i18next'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Card } from '@/ui/Card'
import { SectionGroup } from '@/ui/SectionGroup'
import { useAppointmentSchedule } from '../rows/AppointmentSchedule'
import { AppointmentStatusBadge } from '../rows/AppointmentStatusBadge'
import { formatAppointmentServiceNames } from '../visit/appointment-status'
import { getCustomerLabel } from '../visit/customer-name'
import { formatDayShortLabel, isToday } from '../visit/salon-days'
import { getAppointmentDay } from '../visit/select-visits'
import { formatAppointmentTimeRange } from '../visit/time-range'
import { useUpcomingAppointments } from '../visit-data/visits-by-day.query'

/** Who comes next once today holds nobody any more; until then today's card tells it. */
export function NextAppointmentSection({ businessId }: { businessId: string }) {
  const { t } = useTranslation('appointments')
  const { appointments, isError } = useUpcomingAppointments(businessId, 1)
  // Undefined when the list is empty, be it still loading or truly without visits; the check below
  // then hides the whole section, its title included.
  const [next] = appointments
  // While a day could not be read, nobody knows who comes next.
  if (!next || isError || isToday(getAppointmentDay(next))) return null
  return (
    <SectionGroup title={t('nextAppointment.title')}>
      <NextAppointmentCard appointment={next} />
    </SectionGroup>
  )
}

/**
 * Needs an `AppointmentScheduleProvider` above it for `openAppointment`. The day label gets a
 * fixed `false` where `PendingApprovalCard` passes `isToday(day)`: the section has already turned
 * away a visit of today. Everything inside the button is a `span`, because a button may hold only
 * inline content.
 */
function NextAppointmentCard({ appointment }: { appointment: Appointment }) {
  const { openAppointment } = useAppointmentSchedule()
  return (
    <Card>
      <button
        type="button"
        onClick={() => openAppointment(appointment)}
        className="focus-ring flex w-full flex-col rounded-card p-card text-start transition-colors duration-120 hover:bg-canvas active:bg-sunken"
      >
        <span className="font-semibold text-accent-deep text-caption">
          {formatDayShortLabel(getAppointmentDay(appointment), false)}
        </span>
        <span className="max-w-full truncate font-semibold text-body-2 text-ink">
          {getCustomerLabel(appointment.customer?.name)}
        </span>
        <span className="max-w-full truncate text-caption text-ink-3">
          {formatAppointmentServiceNames(appointment)}
        </span>
        <span className="flex w-full items-center justify-between gap-3 font-semibold text-caption text-ink">
          {formatAppointmentTimeRange(appointment)}
          <AppointmentStatusBadge appointment={appointment} />
        </span>
      </button>
    </Card>
  )
}
