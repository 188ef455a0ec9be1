import { useDeferredValue } from 'react'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { AppointmentRow } from './AppointmentRow'

const ROW_PX = 88
const ROWS_AT_ONCE = 6

/** A day's visits. The first stand at once, the others follow between two frames: 200 of a busy week would hold up a tap. */
export function AppointmentRows({ appointments }: { appointments: Appointment[] }) {
  // A later visit joins them at once: with some of its rows gone for a frame, a page would lose the place it was scrolled to.
  const count = useDeferredValue(Infinity, ROWS_AT_ONCE)
  const missing = Math.max(0, appointments.length - count)
  return (
    <>
      {appointments.slice(0, count).map((appointment) => (
        <AppointmentRow key={appointment.id} appointment={appointment} />
      ))}
      {missing > 0 && <div style={{ height: missing * ROW_PX }} />}
    </>
  )
}
