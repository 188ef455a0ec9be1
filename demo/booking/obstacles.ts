/*
 * Judges whether a member can take a visit at a given time and names the first thing that stands
 * against it. readBook takes the clock, booking rules, active blocks and busy spans once and
 * closes over them, so its answers don't see visits stored afterwards. The returned function tests
 * notice, then hours, then blocks, then other visits, and that order decides which obstacle is
 * reported. blocksVisit puts the same block test to a visit that is already stored.
 */
import { DAY_MS, MINUTE_MS, startOfTehranDay, TEHRAN_OFFSET_MS, toIso } from '../clock'
import { workingSpans } from '../hours'
import type { Salon, StoredBlockedTime, StoredBusiness, StoredMember, StoredVisit } from '../salon'

/**
 * Moments in milliseconds; the end itself no longer belongs to the span.
 */
export interface Span {
  from: number
  to: number
}

/** Why a member can't take a visit at some time. */
export type Obstacle =
  | 'APPOINTMENT_TOO_SOON'
  | 'APPOINTMENT_TOO_FAR'
  | 'APPOINTMENT_DAY_CLOSED'
  | 'APPOINTMENT_BEFORE_OPENING'
  | 'APPOINTMENT_EXTENDS_PAST_CLOSING'
  | 'APPOINTMENT_BREAK_OVERLAP'
  | 'APPOINTMENT_BLOCKED_FULL_DAY'
  | 'APPOINTMENT_BLOCKED_TIME_RANGE'
  | 'APPOINTMENT_OVERLAPS_EXISTING'

export type FindObstacle = (member: StoredMember, visit: Span) => Obstacle | null

/**
 * Spans that only touch don't overlap, so 10:00–11:00 and 11:00–12:00 can stand side by side.
 */
const overlap = (a: Span, b: Span): boolean => a.from < b.to && b.from < a.to

const givesTimeBack = ({ status }: StoredVisit): boolean => ['cancelled', 'rejected', 'no_show'].includes(status)

/** Reads the book of the given days once; the answer then judges any visit inside them. */
export function readBook(salon: Salon, business: StoredBusiness, days: Span, movedVisitId?: string): FindObstacle {
  const now = salon.clock.now()
  const { minAdvance, maxAdvance } = business.booking.rules
  const blocks = salon.blockedTimes.where('businessId', business.id).filter(({ isActive }) => isActive)
  const busy = listBusySpans(salon, business, days, movedVisitId)
  return (member, visit) => {
    if (visit.from < now + minAdvance) return 'APPOINTMENT_TOO_SOON'
    if (visit.from > now + maxAdvance) return 'APPOINTMENT_TOO_FAR'
    // An empty schedule means no hours of one's own. Otherwise the visit must fit both schedules,
    // and the business's obstacle is reported first.
    const own = member.schedule.length ? [member.schedule] : []
    for (const schedule of [business.schedule, ...own]) {
      const obstacle = findHoursObstacle(workingSpans(schedule, visit.from), visit)
      if (obstacle) return obstacle
    }
    // A block without a personnelId falls back to the member being asked about, and so applies to
    // everybody.
    const block = blocks.find((one) => (one.personnelId ?? member.id) === member.id && covers(one, visit))
    if (block) return lastsWholeDays(block) ? 'APPOINTMENT_BLOCKED_FULL_DAY' : 'APPOINTMENT_BLOCKED_TIME_RANGE'
    return busy.get(member.id)?.some((one) => overlap(one, visit)) ? 'APPOINTMENT_OVERLAPS_EXISTING' : null
  }
}

function listBusySpans(salon: Salon, { id }: StoredBusiness, days: Span, movedVisitId?: string): Map<string, Span[]> {
  // toIso writes UTC in a fixed width, so comparing the texts below compares the moments.
  const [from, to] = [toIso(days.from), toIso(days.to)]
  const busy = new Map<string, Span[]>()
  for (const visit of salon.visits.where('businessId', id)) {
    if (visit.endAt <= from || visit.startAt >= to || visit.id === movedVisitId || givesTimeBack(visit)) continue
    // Time is taken per item, so a visit shared by two members occupies each only for their own
    // part.
    for (const { personnelId, startAt, endAt } of visit.items) {
      const span = { from: Date.parse(startAt), to: Date.parse(endAt) }
      const spans = busy.get(personnelId)
      if (spans) spans.push(span)
      else busy.set(personnelId, [span])
    }
  }
  return busy
}

function findHoursObstacle(spans: [from: number, to: number][], visit: Span): Obstacle | null {
  // Both ends count from the midnight of the starting day. A visit of 60 minutes from 23:30
  // therefore ends at 1470, not at 30, and can't slip under the closing time.
  const midnight = startOfTehranDay(visit.from)
  const from = (visit.from - midnight) / MINUTE_MS
  const to = (visit.to - midnight) / MINUTE_MS
  // The spans must be in ascending order, since the first gives the opening and the last the
  // closing.
  const [first, last] = [spans[0], spans.at(-1)]
  if (!first || !last) return 'APPOINTMENT_DAY_CLOSED'
  if (from < first[0]) return 'APPOINTMENT_BEFORE_OPENING'
  if (to > last[1]) return 'APPOINTMENT_EXTENDS_PAST_CLOSING'
  // One span has to hold the whole visit. With 540–780 and 840–1200, a visit of 750–810 is within
  // opening hours but in neither span.
  return spans.some(([start, end]) => from >= start && to <= end) ? null : 'APPOINTMENT_BREAK_OVERLAP'
}

/** Whether the visit would fall into the blocked time of its member or of everybody. */
export const blocksVisit = (block: StoredBlockedTime, { startAt, endAt, items }: StoredVisit): boolean =>
  items.some(({ personnelId }) => (block.personnelId ?? personnelId) === personnelId) &&
  covers(block, { from: Date.parse(startAt), to: Date.parse(endAt) })

const lastsWholeDays = ({ startsAt, endsAt }: StoredBlockedTime): boolean =>
  Date.parse(startsAt) % DAY_MS === 0 && (Date.parse(endsAt) + 1) % DAY_MS === 0

/** Whole days are written in UTC and mean the same days of the calendar in Tehran. */
function covers(block: StoredBlockedTime, visit: Span): boolean {
  // A day written from 00:00Z moves back by 3.5 hours to 20:30Z of the evening before, which is
  // midnight in Tehran.
  const shift = lastsWholeDays(block) ? TEHRAN_OFFSET_MS : 0
  const from = Date.parse(block.startsAt) - shift
  const to = Date.parse(block.endsAt) - shift
  if (block.recurrenceMode !== 'weekly') return overlap({ from, to }, visit)
  const week = 7 * DAY_MS
  // Start of the last weekly round that begins no later than the visit's end, counted from the
  // first: 15 days on gives floor(15 / 7) = 2 weeks. A negative result means the visit ends before
  // the block first applies.
  const latest = Math.floor((visit.to - from) / week) * week
  return latest >= 0 && overlap({ from: from + latest, to: to + latest }, visit)
}
