/*
 * Shows which customers should return for a follow-up service, and when. listFollowUps works out
 * the follow-ups from a set of visits; the code here filters, sorts and shapes them. Suggestions
 * cover one customer, due or not, while the due list and its key figures share listDue and so
 * agree on what counts as due.
 */
import type { MaintenanceDueRow, MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import { type FollowUp, listFollowUps } from '../booking/follow-ups'
import { page } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import type { Salon } from '../salon'

/**
 * Due from the day the interval is reached: at an interval of 30, day 30 is due and zero days
 * overdue.
 */
const isDue = ({ days, interval }: FollowUp): boolean => days >= interval

/**
 * prefill carries the ids needed to start a booking for this very service.
 */
const toSuggestion = (followUp: FollowUp): MaintenanceSuggestion => ({
  serviceId: followUp.service.id,
  baseServiceId: followUp.parent.id,
  maintenanceServiceName: followUp.service.name,
  parentServiceName: followUp.parent.name,
  intervalDays: followUp.interval,
  daysSinceBaseline: followUp.days,
  timerBaselineDate: followUp.lastVisitAt,
  isDue: isDue(followUp),
  hasFutureMaintenanceAppointment: followUp.isBooked,
  prefill: { customerId: followUp.customerId, serviceIds: [followUp.service.id] },
})

/**
 * daysOverdue is never negative for rows from listDue: 45 days at an interval of 30 give 15.
 */
function toDueRow(salon: Salon, { customerId, service, days, interval, isBooked }: FollowUp): MaintenanceDueRow {
  const customer = salon.customers.get(customerId)
  return {
    customerId,
    customerName: customer?.name ?? '',
    customerPhone: customer?.phone,
    serviceId: service.id,
    maintenanceServiceName: service.name,
    daysOverdue: days - interval,
    hasFutureMaintenanceAppointment: isBooked,
  }
}

/** Of the customers that are still there, the longest overdue first. */
const listDue = ({ salon, business }: BusinessCall): FollowUp[] =>
  listFollowUps(salon, business.id, salon.visits.where('businessId', business.id))
    .filter((followUp) => isDue(followUp) && salon.customers.get(followUp.customerId))
    .sort((a, b) => b.days - b.interval - (a.days - a.interval))

/**
 * The suggestions keep follow-ups that are not yet due and mark them through isDue, so the client
 * can tell them apart.
 */
export const maintenanceEndpoints: readonly Endpoint[] = [
  inBusiness('GET /services/maintenance-suggestions', 'appointment.create', ({ salon, business, query }) =>
    listFollowUps(salon, business.id, salon.visits.where('customerId', query.get('customerId') ?? '')).map(
      toSuggestion,
    ),
  ),

  inBusiness('GET /services/maintenance-due', 'appointment.read', (call) => {
    const { salon, query } = call
    const serviceId = query.get('serviceId')
    // Only the exact text "true" counts; any other value leaves out follow-ups that already have
    // an appointment.
    const withBooked = query.get('includeBooked') === 'true'
    const found = listDue(call).filter(
      ({ service, isBooked }) => (!serviceId || service.id === serviceId) && (withBooked || !isBooked),
    )
    return page(found, query, (followUp) => toDueRow(salon, followUp))
  }),

  inBusiness('GET /services/maintenance-kpi', 'appointment.read', (call) => {
    const due = listDue(call)
    const booked = due.filter(({ isBooked }) => isBooked).length
    // The two figures do not overlap: ten due with four booked give a dueCount of 6 and a
    // bookedCount of 4. dueCount thus matches the length of the due list without filters.
    return { dueCount: due.length - booked, bookedCount: booked }
  }),
]
