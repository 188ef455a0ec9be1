/*
 * Writes time off into records.blockedTimes: two fixed blocks for any kind of seed and, for a busy
 * one, a batch of drawn blocks per member of the main business. The drawn ones are held against
 * the stored visits and dropped where blocksVisit finds a clash, so members and visits must be in
 * the records first. Days count from the start of today in Tehran.
 */
import type { Area } from '../area'
import { blocksVisit } from '../booking/obstacles'
import { DAY_MS, HOUR_MS, startOfTehranDay, toIso, wholeDays } from '../clock'
import type { Records, StoredBlockedTime } from '../salon'
import { MAIN } from '../seed/businesses'
import type { Random } from '../seed/random'

type Span = Pick<StoredBlockedTime, 'type' | 'recurrenceMode' | 'title' | 'startsAt' | 'endsAt'>

const OFTEN_AWAY = 'member-colleague-1'
/** The coming weeks stay as free as the book has left them. */
const BOOKED_DAYS = 28

function hoursOff(now: number, day: number, from: number, title: string): Span {
  const start = startOfTehranDay(now) + day * DAY_MS + from * HOUR_MS
  return {
    title,
    type: 'time_range',
    recurrenceMode: 'once',
    startsAt: toIso(start),
    endsAt: toIso(start + 2 * HOUR_MS),
  }
}

function drawTimeOff(random: Random, now: number): Span {
  // 70% fall 5 to 250 days back, the rest 28 to 118 days ahead. The draws share one stream, so one
  // more or fewer here shifts whatever is drawn later.
  const day = random.chance(0.7) ? -random.between(5, 250) : BOOKED_DAYS + random.between(0, 90)
  if (random.chance(0.5)) {
    return hoursOff(now, day, random.between(10, 17), random.pick(['کار بانکی', 'جلسه مدرسه', 'وقت دکتر']))
  }
  // 0 makes a single day that occurs once, 2 a range from day to day + 2.
  const moreDays = random.between(0, 3)
  return {
    title: random.pick(['مرخصی', 'سفر', 'دوره آموزشی']),
    type: 'full_day',
    recurrenceMode: moreDays ? 'date_range' : 'once',
    ...wholeDays(now, day, day + moreDays),
  }
}

function addYearOfTimeOff(records: Records, random: Random, now: number): void {
  const visits = records.visits.where('businessId', MAIN)
  const blocks = records.members.where('businessId', MAIN).flatMap(({ id: personnelId }) => {
    const own = visits.filter(({ items }) => items.some((item) => item.personnelId === personnelId))
    // The filter runs after the numbering, so ids can have gaps, and 50 or 8 is the upper limit.
    return Array.from({ length: personnelId === OFTEN_AWAY ? 50 : 8 }, (_, index) => ({
      ...drawTimeOff(random, now),
      id: `block-${personnelId}-${index + 1}`,
      businessId: MAIN,
      personnelId,
      isActive: true,
    })).filter((block) => !own.some((visit) => blocksVisit(block, visit)))
  })
  for (const block of blocks) records.blockedTimes.put(block)
}

export const seedTimeOff: Area['seed'] = (records, { kind, now, random }) => {
  const shivas = { businessId: MAIN, personnelId: 'member-shiva' }
  // Before the first visit of any seed, so that none falls into it.
  records.blockedTimes.put({
    ...shivas,
    ...hoursOff(now, -200, 10, 'وقت دندان‌پزشکی'),
    id: 'block-past',
    isActive: true,
  })
  // Day 24 lies past the 21 days ahead that the main book holds.
  records.blockedTimes.put({
    ...shivas,
    ...hoursOff(now, 24, 15, 'کارگاه رنگ و مش'),
    id: 'block-inactive',
    description: 'برگزاری کارگاه عقب افتاد.',
    isActive: false,
  })
  if (kind === 'busy') addYearOfTimeOff(records, random, now)
}
