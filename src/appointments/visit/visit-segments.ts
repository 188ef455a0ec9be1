/*
 * Works out when a visit starts and ends and which phase it is in. Booking items decide if there
 * are any; otherwise one segment is made up from the scheduled date and the summed service
 * minutes. Times stay strings as received, and an unreadable one is passed on, not thrown, so
 * callers must be ready for NaN when they parse it.
 */
import { isPresent } from '@/session/query-helpers'
import type { Appointment, AppointmentService, BookingItem } from '@/shared/lib/api/openapi/records/appointments'
import { MINUTE_MS } from '@/shared/time/time-units'

export interface VisitSegments {
  segments: BookingItem[]
  displayStart: string
  displayEnd: string
}

export type AppointmentVisitPhase = 'upcoming' | 'in_progress' | 'ended'

/**
 * Whole minutes, and 0 for a missing, negative or unreadable duration, so one bad service can't
 * spoil the sum.
 */
export function getServiceMinutes({ duration }: Pick<AppointmentService, 'duration'>): number {
  const minutes = Number(duration)
  return Number.isFinite(minutes) && minutes > 0 ? Math.round(minutes) : 0
}

/**
 * An empty list counts as none and falls back to the single `service`, which may be absent as
 * well.
 */
export const getBookedServices = ({ services, service }: Appointment): AppointmentService[] =>
  services?.length ? services : [service].filter(isPresent)

function addMinutes(instant: string, minutes: number): string {
  const start = Date.parse(instant)
  // The check for NaN is needed because `toISOString` throws on an invalid date. With nothing to
  // add, the string comes back as it was.
  return minutes > 0 && !Number.isNaN(start) ? new Date(start + minutes * MINUTE_MS).toISOString() : instant
}

/** Older answers carry no booking items: such a visit lasts as long as its services together. */
function getUndividedVisit(appointment: Appointment): VisitSegments {
  const { id, scheduledDate } = appointment
  // Services of 60 and 30 minutes from 10:00 end the visit at 11:30; with no services it ends as
  // it starts.
  const minutes = getBookedServices(appointment).reduce((sum, service) => sum + getServiceMinutes(service), 0)
  const displayEnd = addMinutes(scheduledDate, minutes)
  return {
    segments: [{ id: `${id}-legacy`, startAt: scheduledDate, endAt: displayEnd }],
    displayStart: scheduledDate,
    displayEnd,
  }
}

/** Where the visit stands in the book. It ends with the segment that starts last, as calendars draw it. */
export function getAppointmentVisitSegments(appointment: Appointment): VisitSegments {
  // `filter` makes a new array, so the sort doesn't reorder the record's own items.
  const segments = (appointment.booking_items ?? [])
    .filter(isPresent)
    .sort((a, b) => Date.parse(a.startAt) - Date.parse(b.startAt))
  const [first, last] = [segments[0], segments.at(-1)]
  if (!first || !last) return getUndividedVisit(appointment)
  return { segments, displayStart: first.startAt, displayEnd: last.endAt }
}

export function getAppointmentPhase(appointment: Appointment, now: Date = new Date()): AppointmentVisitPhase {
  const { displayStart, displayEnd } = getAppointmentVisitSegments(appointment)
  const [start, end] = [Date.parse(displayStart), Date.parse(displayEnd)]
  // A visit with an unreadable time counts as upcoming, so it is never declared over by mistake.
  if (Number.isNaN(start) || Number.isNaN(end) || now.getTime() < start) return 'upcoming'
  // The end is exclusive: at 11:00 sharp a visit until 11:00 has ended.
  return now.getTime() < end ? 'in_progress' : 'ended'
}
