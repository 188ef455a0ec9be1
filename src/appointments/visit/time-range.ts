import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { getAppointmentVisitSegments } from './visit-segments'

// Apart from the segments, which the app's start needs without any calendar.

export function formatAppointmentTimeRange(appointment: Appointment): string {
  const { displayStart, displayEnd } = getAppointmentVisitSegments(appointment)
  const [start, end] = [formatPersianDate(displayStart, 'HH:mm'), formatPersianDate(displayEnd, 'HH:mm')]
  return Date.parse(displayEnd) > Date.parse(displayStart) ? `${start} تا ${end}` : start
}
