/*
 * Draws a book of visits day by day, member by member, each visit starting after the last one of
 * that member has ended. makeVisit fills a cart that fits the room left, finds a customer, and
 * picks a status that suits the time. A map of returning customers is shared by the whole run, so
 * that follow-ups go to people who had the base service. It relies on the days being walked from
 * the oldest to the newest.
 */
import type { AppointmentSource, AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { AppointmentNotification } from '@/shared/lib/api/openapi/records/appointments'
import { toBookedService } from '../booking/visits'
import { DAY_MS, MINUTE_MS, startOfTehranDay, toIso } from '../clock'
import { workingSpans } from '../hours'
import type { StoredBusiness, StoredCustomer, StoredMember, StoredService, StoredVisit } from '../salon'
import type { Random } from './random'

interface Book {
  business: StoredBusiness
  members: readonly StoredMember[]
  services: readonly StoredService[]
  customers: readonly StoredCustomer[]
  /** How many days behind and ahead of today it holds. */
  days: readonly [behind: number, ahead: number]
  /** Visits of one member on a working day. */
  visitsADay: number
  /** Longest visit in minutes. */
  longest: number
  /**
   * Parts past from future: it decides which statuses are possible and caps createdAt.
   */
  now: number
}

/** By service, those who had it done and will be back for its follow-up; who waits longest comes first. */
type Returning = Map<string, { customer: StoredCustomer; since: number }[]>

/**
 * In minutes; later starts are rounded up to this grid.
 */
const QUARTER = 15

/** A book in which no member has two customers at once. */
export function makeVisits(random: Random, book: Book): StoredVisit[] {
  const { business, days, now } = book
  const members = book.members.map((member) => ({
    member,
    services: book.services.filter(({ id }) => member.serviceIds.includes(id)),
  }))
  const visits: StoredVisit[] = []
  const returning: Returning = new Map()
  for (let day = -days[0]; day <= days[1]; day += 1) {
    const midnight = startOfTehranDay(now) + day * DAY_MS
    const today = toIso(midnight)
    // Nobody is booked on a day that began before they became a customer.
    const customers = book.customers.filter(({ createdAt }) => createdAt <= today)
    // The further away, the emptier.
    const share = day <= 0 ? 1 : Math.max(0.15, 0.85 - day * 0.05)
    for (const { member, services } of members) {
      const schedule = member.schedule.length ? member.schedule : business.schedule
      // The random part turns a fraction into a fair average: 4 stays 4, while 0.6 becomes 1 in
      // 60% of the cases and 0 otherwise. The count is for the day, so what one span leaves over
      // goes on to the next.
      let left = Math.round(book.visitsADay * share + random.next() - 0.5)
      for (const [from, to] of workingSpans(schedule, midnight)) {
        let start = from + random.between(0, book.visitsADay > 6 ? 0 : 4) * QUARTER
        while (left > 0) {
          // The start may have run past the end of the span. The room is then negative, no service
          // fits and the answer is null, which ends this span. Null adds no visit, so the numbers
          // in the ids have no gaps.
          const visit = makeVisit(
            random,
            { ...book, customers, services, returning },
            member,
            midnight + start * MINUTE_MS,
            to - start,
            visits.length,
          )
          if (!visit) break
          visits.push(visit)
          left -= 1
          const pause = book.visitsADay > 6 ? 0 : random.between(0, 5) * QUARTER
          // A visit that ends at 11:50, minute 710, makes the next one start at minute 720, so
          // 12:00, plus the pause.
          start = Math.ceil((Date.parse(visit.endAt) - midnight) / MINUTE_MS / QUARTER) * QUARTER + pause
        }
      }
    }
  }
  return visits
}

function makeVisit(
  random: Random,
  { business, services, customers, returning, longest, now }: Book & { returning: Returning },
  member: StoredMember,
  start: number,
  room: number,
  number: number,
): StoredVisit | null {
  const cart = fillCart(random, services, Math.min(room, longest))
  // The first service alone decides who comes. With an empty cart nobody is looked for, and the
  // map of returning customers stays untouched.
  const customer = cart[0] && pickCustomer(random, customers, returning, cart[0], start)
  if (!customer) return null
  const id = `${business.id}-visit-${number + 1}`
  let end = start
  // The services follow each other without a gap. This loop also moves end to the end of the
  // visit, so it has to run before the status is chosen.
  const items = cart.map((service, index) => {
    const startAt = toIso(end)
    end += service.duration * MINUTE_MS
    return { id: `${id}-${index + 1}`, startAt, endAt: toIso(end), serviceId: service.id, personnelId: member.id }
  })
  const source: AppointmentSource = random.chance(0.3) ? 'online' : 'manual'
  const status = chooseStatus(random, source, start, end, now)
  // createdAt lies 1 to 288 hours before now or the start, whichever is earlier, so no booking is
  // made in the future or after its visit began.
  return {
    id,
    businessId: business.id,
    customerId: customer.id,
    status,
    source,
    completionSource: status === 'completed' ? (random.chance(0.15) ? 'automatic' : 'manual') : null,
    startAt: toIso(start),
    endAt: toIso(end),
    items,
    services: cart.map(toBookedService),
    notes: random.chance(0.06) ? 'لطفاً ده دقیقه زودتر یادآوری شود.' : null,
    rejectionReason: status === 'rejected' ? 'در این ساعت جای خالی نداریم.' : null,
    notifications: status === 'pending_approval' ? [] : [tellCustomer(id, customer.phone)],
    createdAt: toIso(Math.min(now, start) - random.between(1, 12 * 24) * 60 * MINUTE_MS),
    history: [],
  }
}

function pickCustomer(
  random: Random,
  customers: readonly StoredCustomer[],
  returning: Returning,
  { id, baseServiceId, intervalDays }: StoredService,
  start: number,
): StoredCustomer | undefined {
  // A base service and its follow-up share one queue, under the id of the base.
  const waiting = returning.get(baseServiceId ?? id) ?? []
  // Due from 80% of the interval: with 21 days, somebody whose nails were done 17 days ago
  // qualifies, as 16.8 is enough. If nobody is due, any customer is drawn.
  const latest = start - (intervalDays ?? 0) * 0.8 * DAY_MS
  const next = baseServiceId ? waiting.find(({ since }) => since < latest) : undefined
  const customer = next?.customer ?? random.pick(customers)
  const others = waiting.filter((one) => one !== next)
  // Whoever came goes to the back with the new date, so a refill starts the wait for the next one.
  if (customer) returning.set(baseServiceId ?? id, [...others, { customer, since: start }])
  return customer
}

/** One service, now and then two, but never one with its own follow-up. */
function fillCart(random: Random, services: readonly StoredService[], room: number): StoredService[] {
  const first = random.pick(services.filter(({ duration }) => duration <= room))
  if (!first) return []
  // With nails first, its refill is out because a second service is never a follow-up; with the
  // refill first, nails is out as its base.
  const others = services.filter(
    ({ id, duration, baseServiceId }) =>
      id !== first.id && id !== first.baseServiceId && !baseServiceId && duration <= room - first.duration,
  )
  const second = random.chance(0.15) ? random.pick(others) : undefined
  return second ? [first, second] : [first]
}

const tellCustomer = (visitId: string, phone: string | null | undefined): AppointmentNotification => ({
  deliveryId: `${visitId}-sms`,
  channel: 'sms',
  status: phone ? 'sent' : 'skipped',
  error: phone ? null : 'no_customer_phone',
})

function chooseStatus(
  random: Random,
  source: AppointmentSource,
  start: number,
  end: number,
  now: number,
): AppointmentStatus {
  // One draw is held against all the limits below, so their order matters and each share is the
  // gap to the limit before.
  const chance = random.next()
  if (end < now) {
    // Of the last days a few visits have no outcome yet.
    if (end > now - 4 * DAY_MS && chance < 0.1) return 'confirmed'
    // 86% completed, 7% cancelled, the rest no-shows, of which online bookings turn the top 2%
    // into rejections. In the last four days the lowest 10% stay confirmed instead.
    if (chance < 0.86) return 'completed'
    if (chance < 0.93) return 'cancelled'
    return source === 'online' && chance > 0.98 ? 'rejected' : 'no_show'
  }
  // Under way right now.
  if (start < now) return 'confirmed'
  // Ahead, 20% of online and 4% of manual bookings wait for approval. The top 5% are cancelled,
  // those from 0.7 to 0.95 scheduled, and what remains is confirmed.
  if (chance < (source === 'online' ? 0.2 : 0.04)) return 'pending_approval'
  if (chance > 0.95) return 'cancelled'
  return chance > 0.7 ? 'scheduled' : 'confirmed'
}
