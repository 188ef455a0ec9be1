import { getMaintenanceSuggestionStatus } from '@/appointments/visit/appointment-status'
import { getAppointmentDay } from '@/appointments/visit/select-visits'
import { getAppointmentVisitSegments } from '@/appointments/visit/visit-segments'
import { toPersianDigits } from '@/shared/digits'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import { type PaginationMeta, takePage } from '@/shared/lib/api/pagination-meta'
import { formatPersianDate, jalaliDate, toGregorianDateKey } from '@/shared/time/jalali-date'
import { i18n } from '@/texts'

export const CUSTOMER_APPOINTMENT_FILTERS = ['upcoming', 'past', 'all'] as const
export type CustomerAppointmentFilter = (typeof CUSTOMER_APPOINTMENT_FILTERS)[number]

export const CUSTOMER_APPOINTMENTS_PAGE_SIZE = 10

const getStart = (appointment: Appointment) => Date.parse(getAppointmentVisitSegments(appointment).displayStart)

/** By the start alone: a visit in progress is past, a cancelled one of tomorrow upcoming. */
export function filterCustomerAppointments(
  appointments: readonly Appointment[],
  filter: CustomerAppointmentFilter,
  now: Date,
): Appointment[] {
  return appointments.filter(
    (visit) => filter === 'all' || getStart(visit) >= now.getTime() === (filter === 'upcoming'),
  )
}

/** What is nearest to now comes first. */
export function sortCustomerAppointments(
  appointments: readonly Appointment[],
  filter: CustomerAppointmentFilter,
): Appointment[] {
  const direction = filter === 'upcoming' ? 1 : -1
  return [...appointments].sort((a, b) => direction * (getStart(a) - getStart(b)))
}

export interface CustomerAppointmentsPage {
  items: Appointment[]
  pagination: PaginationMeta | null
}

/** One page of the whole history; the last one when the history has shrunk below the page asked for. */
export function pageCustomerAppointments(
  appointments: readonly Appointment[],
  filter: CustomerAppointmentFilter,
  wantedPage: number,
  now: Date = new Date(),
): CustomerAppointmentsPage {
  const all = sortCustomerAppointments(filterCustomerAppointments(appointments, filter, now), filter)
  return takePage(all, wantedPage, CUSTOMER_APPOINTMENTS_PAGE_SIZE)
}

const NEAR_DAYS = [
  [0, 'today'],
  [1, 'tomorrow'],
  [-1, 'yesterday'],
] as const

export function formatCustomerAppointmentDayLabel(day: Date, now: Date = new Date()): string {
  const today = jalaliDate(now)
  const near = NEAR_DAYS.find(([offset]) => today.add(offset, 'day').isSame(day, 'day'))
  if (near) return i18n.t(`customers:detail.appointments.groups.${near[1]}`)
  return formatPersianDate(day, today.isSame(day, 'week') ? 'dddd' : 'D MMMM YYYY')
}

/** Days and their visits keep the order in which they are given. */
export function groupCustomerAppointmentsByDay(appointments: readonly Appointment[], now?: Date) {
  const groups = new Map<string, { id: string; label: string; items: Appointment[] }>()
  for (const appointment of appointments) {
    const day = getAppointmentDay(appointment)
    const id = toGregorianDateKey(day)
    const group = groups.get(id) ?? { id, label: formatCustomerAppointmentDayLabel(day, now), items: [] }
    group.items.push(appointment)
    groups.set(id, group)
  }
  return [...groups.values()]
}

type SuggestionTiming = Pick<
  MaintenanceSuggestion,
  'isDue' | 'hasFutureMaintenanceAppointment' | 'daysSinceBaseline' | 'intervalDays'
>

export function formatMaintenanceSuggestionSubtitle(suggestion: SuggestionTiming): string {
  const overdue = suggestion.daysSinceBaseline - suggestion.intervalDays
  const days = (count: number) => ({ count: toPersianDigits(Math.max(0, count)) })
  switch (getMaintenanceSuggestionStatus(suggestion)) {
    case 'booked':
      return i18n.t('customers:detail.maintenanceSuggestions.booked')
    case 'due':
      return i18n.t('appointments:maintenance.due.daysOverdue', days(overdue))
    case 'early':
      return i18n.t('customers:detail.maintenanceSuggestions.daysUntilDue', days(-overdue))
  }
}
