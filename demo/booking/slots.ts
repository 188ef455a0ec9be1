import type { AvailableSlot } from '@/shared/lib/api/openapi/records/appointments'
import { DAY_MS, MINUTE_MS, toIso } from '../clock'
import type { Salon, StoredBusiness, StoredMember } from '../salon'
import { type Obstacle, readBook } from './obstacles'
import { refuseTaken, refuseTime } from './refusals'

const STEP_MS = 15 * MINUTE_MS
const SUGGESTION_DAYS = 21

/** What somebody wants to book or move. */
export interface Wish {
  /** Whoever of them is free takes it. */
  members: readonly StoredMember[]
  duration: number
  /** The visit that is being moved is not in its own way. */
  movedVisitId?: string
}

const TAKEN: readonly (Obstacle | null)[] = [
  'APPOINTMENT_OVERLAPS_EXISTING',
  'APPOINTMENT_BLOCKED_TIME_RANGE',
  'APPOINTMENT_BLOCKED_FULL_DAY',
]

/** The start times of a UTC date: the free ones, and those that would be if nobody were there or nothing closed. */
export function listSlots(salon: Salon, business: StoredBusiness, date: number, wish: Wish): AvailableSlot[] {
  const findObstacle = readBook(salon, business, { from: date, to: date + 2 * DAY_MS }, wish.movedVisitId)
  const slots: AvailableSlot[] = []
  for (let from = date; from < date + DAY_MS; from += STEP_MS) {
    const to = from + wish.duration
    const obstacles = wish.members.map((member) => findObstacle(member, { from, to }))
    const isAvailable = obstacles.includes(null)
    if (isAvailable || obstacles.some((obstacle) => TAKEN.includes(obstacle))) {
      slots.push({ startTime: toIso(from), endTime: toIso(to), isAvailable })
    }
  }
  return slots
}

/** Who takes the visit at that time. When the time is taken, the refusal names the next one that is free. */
export function requirePlace(salon: Salon, business: StoredBusiness, from: number, wish: Wish): StoredMember {
  const until = from + SUGGESTION_DAYS * DAY_MS
  const findObstacle = readBook(salon, business, { from, to: until + DAY_MS }, wish.movedVisitId)
  const find = (start: number) => {
    const visit = { from: start, to: start + wish.duration }
    return wish.members.map((member) => findObstacle(member, visit))
  }
  const obstacles = find(from)
  const free = wish.members[obstacles.indexOf(null)]
  if (free) return free
  if (!obstacles.includes('APPOINTMENT_OVERLAPS_EXISTING')) throw refuseTime(obstacles[0] ?? 'APPOINTMENT_DAY_CLOSED')
  for (let start = (Math.floor(from / STEP_MS) + 1) * STEP_MS; start < until; start += STEP_MS) {
    if (find(start).includes(null)) throw refuseTaken(start)
  }
  throw refuseTime('APPOINTMENT_OVERLAPS_EXISTING')
}
