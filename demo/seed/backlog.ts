import { startOfTehranDay, toIso } from '../clock'
import type { StoredVisit } from '../salon'

/**
 * What waits for an answer stands above today's visits. For a first look, two waiting bookings and one visit without
 * an outcome show how that works and leave the day in sight.
 */
export function clearBacklog(visits: readonly StoredVisit[], now: number): StoredVisit[] {
  const today = toIso(startOfTehranDay(now))
  const isWaiting = ({ status }: StoredVisit) => status === 'pending_approval'
  const lacksOutcome = ({ status, endAt }: StoredVisit) => status === 'confirmed' && endAt < today
  const left = new Set([
    ...visits.filter((visit) => isWaiting(visit) && visit.source === 'online').slice(0, 2),
    ...visits.filter(lacksOutcome).slice(-1),
  ])
  return visits.map((visit) => {
    if (left.has(visit)) return visit
    if (isWaiting(visit)) return { ...visit, status: 'confirmed' }
    return lacksOutcome(visit) ? { ...visit, status: 'completed', completionSource: 'manual' } : visit
  })
}
