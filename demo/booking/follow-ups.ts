import { DAY_MS, toIso } from '../clock'
import type { Salon, StoredService, StoredVisit } from '../salon'

/** A customer on the way to a follow-up of something they had done. */
export interface FollowUp {
  customerId: string
  service: StoredService
  parent: StoredService
  /** The latest visit for the service or an earlier follow-up: the days count from there. */
  lastVisitAt: string
  days: number
  interval: number
  isBooked: boolean
}

/** Who needs which follow-up, as the visits tell. */
export function listFollowUps(salon: Salon, businessId: string, visits: readonly StoredVisit[]): FollowUp[] {
  const now = salon.clock.now()
  return salon.services.where('businessId', businessId).flatMap((service) => {
    const parent = salon.services.get(service.baseServiceId ?? '')
    const interval = service.intervalDays
    if (!parent || !interval || !service.isActive) return []
    const { last, booked } = readVisits(visits, service.id, parent.id, toIso(now))
    return Array.from(last, ([customerId, lastVisitAt]) => {
      const days = Math.floor((now - Date.parse(lastVisitAt)) / DAY_MS)
      return { customerId, service, parent, lastVisitAt, days, interval, isBooked: booked.has(customerId) }
    })
  })
}

function readVisits(visits: readonly StoredVisit[], serviceId: string, parentId: string, now: string) {
  const last = new Map<string, string>()
  const booked = new Set<string>()
  for (const { customerId, status, startAt, services } of visits) {
    if (status === 'completed' && services.some(({ id }) => id === serviceId || id === parentId)) {
      if (startAt > (last.get(customerId) ?? '')) last.set(customerId, startAt)
    }
    const isAhead = startAt > now && ['pending_approval', 'scheduled', 'confirmed'].includes(status)
    if (isAhead && services.some(({ id }) => id === serviceId)) booked.add(customerId)
  }
  return { last, booked }
}
