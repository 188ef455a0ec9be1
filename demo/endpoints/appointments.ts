import { createHash } from 'node:crypto'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { startOfTehranDay, toIso } from '../clock'
import { page } from '../http/answer'
import { type Endpoint, inBusiness } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import type { Salon, StoredVisit } from '../salon'
import { toPersonnel } from './team'

export function toAppointment(salon: Salon, visit: StoredVisit): Appointment {
  const { businessId, customerId, startAt, endAt, items, services, notifications, ...rest } = visit
  const customer = salon.customers.get(customerId)
  const member = salon.members.get(items[0]?.personnelId ?? '')
  const personnel = member && toPersonnel(salon, member)
  return {
    ...rest,
    scheduledDate: startAt,
    booking_items: items.map((item) => ({ ...item, resourceIds: [] })),
    services: [...services],
    customer: customer
      ? { id: customer.id, name: customer.name, phone: customer.phone, gender: customer.gender }
      : null,
    personnel: personnel ? { id: personnel.id, member: personnel.member } : null,
    trackingCode: createHash('sha1').update(visit.id).digest('hex').slice(0, 6).toUpperCase(),
    notifications: [...notifications],
  }
}

/** A bound of a list's window, as exactly as it was sent. */
function readMoment(query: URLSearchParams, name: string): string | null {
  const text = query.get(name)
  if (!text) return null
  const moment = Date.parse(text)
  if (Number.isNaN(moment)) throw new Refusal(422, 'INVALID_WINDOW', 'بازه زمانی معتبر نیست.')
  return toIso(moment)
}

// Free slots, bookings, moves, decisions and maintenance stand on demo/booking and join the list below.
export const appointmentEndpoints: readonly Endpoint[] = [
  // From today on a list runs forward; one that reaches back begins with the latest.
  inBusiness('GET /appointments', 'appointment.read', ({ salon, business, query }) => {
    const from = readMoment(query, 'from')
    const to = readMoment(query, 'to')
    const customerId = query.get('customerId')
    const visits = customerId
      ? salon.visits.where('customerId', customerId).filter(({ businessId }) => businessId === business.id)
      : salon.visits.where('businessId', business.id)
    const direction = from && from >= toIso(startOfTehranDay(salon.clock.now())) ? 1 : -1
    const found = visits
      .filter(({ startAt }) => (!from || startAt >= from) && (!to || startAt < to))
      .sort((a, b) => (a.startAt < b.startAt ? -direction : direction))
    return page(found, query, (visit) => toAppointment(salon, visit))
  }),

  inBusiness('GET /appointments/approvals/pending', 'appointment.read', ({ salon, business }) =>
    salon.visits
      .where('businessId', business.id)
      .filter(({ status }) => status === 'pending_approval')
      .sort((a, b) => (a.startAt < b.startAt ? -1 : 1))
      .map((visit) => toAppointment(salon, visit)),
  ),

  inBusiness('GET /appointments/:id', 'appointment.read', ({ salon, find }) =>
    toAppointment(salon, find(salon.visits)),
  ),
]
