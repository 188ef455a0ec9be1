/*
 * Tests booking through the REST service: which times are refused, who gets a visit, which
 * statuses can follow, and what a visit leads to in money, messages and follow-ups. All tests
 * share one app, one named salon and one token variable. Before each test the salon is reset to
 * Sunday at ten and the owner signs in; a test may then reset it again, move the clock or sign in
 * as somebody else, and from there on each call speaks for that person. Most dates come from the
 * helper at, which counts from that Sunday's midnight.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { owner, receptionist, specialist } from '../accounts'
import { createDemoApp } from '../app'
import { DAY_MS, MINUTE_MS, toIso } from '../clock'
import { Salons } from '../salons'
import { Random } from '../seed/random'

/**
 * Ten in the morning in Tehran, which is three and a half hours ahead of UTC.
 */
const SUNDAY_AT_TEN = '2026-05-10T06:30:00.000Z'
/** Minutes after the Sunday's midnight in Tehran, so many days later. */
const at = (days: number, hours: number, minutes = 0): string =>
  toIso(Date.parse('2026-05-09T20:30:00.000Z') + days * DAY_MS + (hours * 60 + minutes) * MINUTE_MS)

/** With a name it gets the seed that the journeys get. */
const SALON = 'booking'
/**
 * Kept outside the app so that tests can open the salon and write records directly, in states that
 * would be hard to reach by requests.
 */
const salons = new Salons()
const app = createDemoApp(salons)
let token = ''

/**
 * A path without a leading slash is taken below the toranj business. Only the body comes back, so
 * tests look at success and error.code and not at the HTTP status.
 */
async function ask(method: string, path: string, body?: unknown) {
  const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}`, 'x-demo-salon': SALON }
  const address = path.startsWith('/') ? path : `/v1/business/toranj/${path}`
  const response = await app.request(address, {
    method,
    headers,
    body: body === undefined ? null : JSON.stringify(body),
  })
  return response.json()
}

/**
 * Replaces the shared token, so later calls are made as this person until the next sign-in.
 */
async function signIn({ phone, password } = owner) {
  const login = { identifier: phone, password }
  token = (await ask('POST', '/v1/auth/password/login', login)).data.accessToken
}

async function open(seed: 'usual' | 'busy', now = SUNDAY_AT_TEN) {
  await ask('POST', '/__demo/reset', { seed, now })
  await signIn()
}

/**
 * Access tokens run out by the salon's clock, so a jump of days calls for a new one. It is the
 * owner who signs in, whoever was signed in before.
 */
async function waitUntil(now: string) {
  await ask('POST', '/__demo/settings', { now })
  await signIn()
}

const customerId = 'toranj-customer-7'
const book = (service: string, scheduledDate: string, more: { personnelId?: string; customerId?: string } = {}) =>
  ask('POST', 'appointments', { customerId, serviceIds: [`toranj-${service}`], scheduledDate, ...more })
/** At that time, or at the next that is free. */
async function bookFrom(start: string, service: string, more = {}): Promise<Appointment> {
  // A refusal for a taken time carries the next free one, which is tried once. A refusal without a
  // suggestion gives nothing to go on with, so callers start from a time within opening hours.
  const { data, error } = await book(service, start, more)
  return data ?? (await book(service, error.details.suggestedScheduledDate, more)).data
}
/**
 * One page holds up to 100 visits; a longer span needs further pages.
 */
const list = async (from: string, to: string, page = 1): Promise<Appointment[]> =>
  (await ask('GET', `appointments?from=${from}&to=${to}&limit=100&page=${page}`)).data

beforeEach(() => open('usual'))

test('no member ever has two customers at once, whatever is booked, moved and cancelled', {
  timeout: 30_000,
}, async () => {
  // A fixed seed draws the same turns on each run, so a failure can be repeated.
  const random = new Random(8)
  const stored: Appointment[] = []
  const outcomes = { stored: 0, refused: 0, suggested: 0 }
  // Cancelled and rejected visits give their time back and may lie under another one.
  const holdsTime = ({ status }: Appointment) => !['cancelled', 'rejected'].includes(status)

  async function check(visit: Appointment) {
    // Counts whole days from the Sunday's midnight: Monday at ten is 34 hours on, so the day is 1
    // and the list below runs from Monday's midnight to Tuesday's.
    const day = Math.floor((Date.parse(visit.scheduledDate) - Date.parse(at(0, 0))) / DAY_MS)
    const others = (await list(at(day, 0), at(day + 1, 0)))
      .filter(holdsTime)
      .filter(({ id, personnel }) => id !== visit.id && personnel?.id === visit.personnel?.id)
    for (const item of visit.booking_items ?? []) {
      for (const other of others.flatMap(({ booking_items }) => booking_items ?? [])) {
        // Touching is allowed: 10:00 to 10:30 and 10:30 to 11:00 do not overlap, because both
        // comparisons are strict. The times are compared as text, which works as they share one
        // ISO form.
        expect(item && other && item.startAt < other.endAt && other.startAt < item.endAt).toBe(false)
      }
    }
  }

  // Sends a wish and, when the service suggests another time, sends that one. A suggestion has to
  // be accepted, so this calls itself once at most before it ends or fails the test.
  async function write(send: (start: string) => ReturnType<typeof ask>, start: string, isSuggested = false) {
    const answer = await send(start)
    const suggestion = answer.error?.details?.suggestedScheduledDate
    if (isSuggested) expect([start, answer.success]).toEqual([start, true])
    if (suggestion) {
      outcomes.suggested += 1
      return write(send, suggestion, true)
    }
    // A wish that was answered with a suggestion is not counted as refused; its second attempt is
    // counted here as stored.
    outcomes[answer.success ? 'stored' : 'refused'] += 1
    if (answer.success) await check(answer.data)
    return answer.data
  }

  for (let turn = 0; turn < 200; turn += 1) {
    const start = at(random.between(0, 8), random.between(9, 19), random.between(0, 11) * 5)
    const visit = random.pick(stored)
    // While nothing is stored there is no visit to pick and the turn books one. Later about 30
    // turns in 100 move a visit, 14 cancel one (a fifth of the other 70) and 56 book.
    if (visit && random.chance(0.3)) {
      await write((newDateTime) => ask('PATCH', `appointments/${visit.id}/move`, { newDateTime }), start)
    } else if (visit && random.chance(0.2)) {
      await ask('PATCH', `appointments/${visit.id}`, { status: 'cancelled' })
    } else {
      const service = random.pick(['haircut', 'updo', 'color', 'nails', 'eyebrows', 'facial'])
      const personnelId = random.pick(['toranj-owner', 'member-shiva', 'member-parisa'])
      const wish = random.chance(0.4) ? { personnelId } : {}
      const added = await write((from) => book(service, from, wish), start)
      // A refused booking has no data and is left out. Cancelled visits stay in the list and can
      // be picked again.
      if (added) stored.push(added)
    }
  }
  // Without these floors the test would also pass if nearly everything were refused and no two
  // visits ever came close.
  expect(outcomes.stored).toBeGreaterThan(60)
  expect(outcomes.suggested).toBeGreaterThan(30)
})

describe('a time that can not be booked is refused with its reason', () => {
  test.each([
    ['APPOINTMENT_INVALID_TIME', 'haircut', 'tomorrow'],
    ['APPOINTMENT_TOO_SOON', 'haircut', at(0, 9, 30)],
    ['APPOINTMENT_TOO_FAR', 'haircut', at(31, 12)],
    ['APPOINTMENT_DAY_CLOSED', 'haircut', at(5, 12)],
    ['APPOINTMENT_BEFORE_OPENING', 'haircut', at(1, 8, 45)],
    ['APPOINTMENT_EXTENDS_PAST_CLOSING', 'haircut', at(1, 19, 30)],
    ['APPOINTMENT_BREAK_OVERLAP', 'manicure', at(1, 13, 45)],
    ['APPOINTMENT_BLOCKED_FULL_DAY', 'haircut', at(9, 9)],
    ['APPOINTMENT_BLOCKED_TIME_RANGE', 'manicure', at(1, 17, 45)],
  ])('%s', async (code, service, start) => {
    // Each reason is checked twice, for a new booking and for moving an existing visit, as both
    // must keep the same rules. The clock stands at Sunday ten, so 9:30 that day is already gone.
    expect((await book(service, start)).error.code).toBe(code)
    const { id } = await bookFrom(at(2, 10), service)
    expect((await ask('PATCH', `appointments/${id}/move`, { newDateTime: start })).error.code).toBe(code)
  })

  test('taken, with another time as long as there is one', async () => {
    const bookHaircut = () => book('haircut', at(2, 18), { personnelId: 'member-shiva' })
    // Makes sure that the hour is taken; the answer does not matter here.
    await bookHaircut()
    expect((await bookHaircut()).error.code).toBe('APPOINTMENT_SCHEDULING_WRITE_CONFLICT')
    // The limit now ends two days and eight hours after Sunday at ten, which is Tuesday at 18:00,
    // the very time asked for. Any later time is too far ahead, so there is none to suggest and
    // the code changes.
    await ask('PATCH', 'booking', { maxAdvance: 2 * DAY_MS + 8 * 60 * MINUTE_MS })
    expect((await bookHaircut()).error.code).toBe('APPOINTMENT_OVERLAPS_EXISTING')
  })
})

test('a stylist who books for nobody in particular books for herself while she is free, a receptionist does not', async () => {
  // The receptionist has to offer the haircut herself, or her being passed over below would prove
  // nothing.
  await ask('PUT', 'personnel/member-elham/services', { serviceIds: ['toranj-haircut'] })
  const bookHaircut = async () => (await book('haircut', at(2, 18))).data.personnel.member.name
  await signIn(receptionist)
  expect(await bookHaircut()).not.toBe(receptionist.name)
  await signIn(specialist)
  // Both ask for the same hour. The first takes the stylist's own time, so the second must go to
  // somebody else who is free.
  expect([await bookHaircut(), await bookHaircut()]).toEqual([specialist.name, receptionist.name])
})

test('the free times of a date are those that can be booked', async () => {
  const query = 'serviceIds[]=toranj-haircut&serviceIds[]=toranj-blowdry&personnelId=member-shiva&date=2026-05-11'
  const { data, meta } = await ask('GET', `appointments/slots?${query}`)
  expect(meta.schedulingContext.mode).toBe('location_hours')
  // At least one slot must be taken, or the loop would only ever compare free times.
  expect(data.some((slot: { isAvailable: boolean }) => !slot.isAvailable)).toBe(true)
  for (const { startTime, isAvailable } of data) {
    const serviceIds = ['toranj-haircut', 'toranj-blowdry']
    const body = { customerId, serviceIds, scheduledDate: startTime, personnelId: 'member-shiva' }
    const answer = await ask('POST', 'appointments', body)
    expect([startTime, answer.success]).toEqual([startTime, isAvailable])
    // Frees the time again. Otherwise this visit would block the following slots that overlap it,
    // though the list called them free.
    if (answer.success) await ask('PATCH', `appointments/${answer.data.id}`, { status: 'cancelled' })
  }
})

test('an online booking is answered once, and its customer hears of it when there is credit', async () => {
  // The test uses up three waiting bookings: one with credit, one without, and one whose customer
  // has no phone.
  const [first, second, third] = (await ask('GET', 'appointments/approvals/pending')).data
  const credits = async () => (await ask('GET', 'sms/balance')).data.availableCredits
  const before = await credits()
  const confirm = (id: string) => ask('POST', `appointments/approvals/${id}/confirm`, {})
  expect((await confirm(first.id)).data.notifications).toMatchObject([{ channel: 'sms', status: 'sent' }])
  expect(await credits()).toBe(before - 1)
  expect((await confirm(first.id)).error.code).toBe('APPROVAL_ALREADY_ANSWERED')
  // Asking for the status it already has is accepted, while confirming the approval again is an
  // error. Completing it is refused because the visit still lies ahead.
  expect((await ask('PATCH', `appointments/${first.id}`, { status: 'confirmed' })).data.status).toBe('confirmed')
  expect((await ask('PATCH', `appointments/${first.id}`, { status: 'completed' })).success).toBe(false)

  // Without credit the confirmation itself still succeeds; its message waits in the queue.
  await ask('POST', '/__demo/settings', { smsCredits: { credits: 0 } })
  expect((await confirm(second.id)).data.notifications).toMatchObject([{ channel: 'sms', status: 'pending' }])

  const { customers } = salons.open(SALON)
  const customer = customers.get((await ask('GET', `appointments/${third.id}`)).data.customer.id)
  // Written straight into the records. With no number there is nobody to send to, so the message
  // is skipped and not queued, and the queue below still holds only the second customer's.
  if (customer) customers.put({ ...customer, phone: null })
  expect((await confirm(third.id)).data.notifications).toMatchObject([{ channel: 'sms', status: 'skipped' }])
  expect((await ask('GET', 'sms/balance')).data).toEqual({ availableCredits: 0, inQueueSms: 1 })
})

test.each([
  ['pending_approval', 'online', 'ahead', ['confirmed', 'rejected']],
  ['pending_approval', 'manual', 'begun', ['confirmed', 'cancelled']],
  ['scheduled', 'manual', 'ahead', ['cancelled']],
  ['scheduled', 'manual', 'begun', ['completed']],
  ['confirmed', 'online', 'ahead', ['cancelled']],
  ['confirmed', 'online', 'begun', ['completed', 'no_show']],
  ['awaiting_deposit', 'online', 'ahead', []],
  ['cancelled', 'manual', 'ahead', []],
  ['completed', 'manual', 'begun', []],
] as const)('a visit that is %s, %s and %s can become %j', async (status, source, phase, outcomes) => {
  const { visits } = salons.open(SALON)
  const [sample] = visits.all()
  if (!sample) throw new Error('The book is empty.')
  // The clock stands at ten, so eleven is ahead and nine has begun.
  const startAt = at(0, phase === 'ahead' ? 11 : 9)
  const granted: string[] = []
  for (const wanted of Object.values(AppointmentStatus)) {
    // The visit is put back before each wish, so that a status granted in one round does not
    // decide what the next round may do.
    visits.put({ ...sample, status, source, startAt, completionSource: null })
    const { data } = await ask('PATCH', `appointments/${sample.id}`, { status: wanted })
    // A refused change has no data, so only the granted ones are collected.
    if (data) granted.push(data.status)
  }
  // The status that it has already is no change, and no fault.
  expect(granted.sort()).toEqual([status, ...outcomes].sort())
})

test('a visit that took place earns money, and weeks later its follow-up is due', async () => {
  // A customer of her own has no earlier visits that could make a follow-up due.
  const { data: customer } = await ask('POST', 'customers', { name: 'لاله راد', phone: '09351112233' })
  const own = { customerId: customer.id }
  const visit = await bookFrom(at(2, 10), 'nails', own)
  // The visit is on Tuesday and can only be completed once it has begun, so the clock goes on to
  // Thursday.
  await waitUntil(at(4, 10))
  // Covers Tuesday and Wednesday, which holds the visit; comparing before and after leaves out
  // what others paid on those days.
  const income = async () =>
    (await ask('GET', `reports/income?from=${at(2, 0)}&to=${at(4, 0)}`)).data.statistics.totalRevenue.current
  const before = await income()
  await ask('PATCH', `appointments/${visit.id}`, { status: 'completed' })
  expect(await income()).toBe(before + 18_000_000)

  const isDue = async (query = '') =>
    (await ask('GET', `services/maintenance-due?limit=100${query}`)).data.some(
      (row: { customerId: string }) => row.customerId === customer.id,
    )
  expect(await isDue()).toBe(false)
  // Twenty-five days after the visit its follow-up has come due; after two days, above, it had
  // not.
  await waitUntil(at(27, 10))
  expect(await isDue()).toBe(true)
  // Booking the follow-up takes her off the usual list, though she is still due; includeBooked
  // brings her back.
  await bookFrom(at(28, 10), 'nails-refill', own)
  expect([await isDue(), await isDue('&includeBooked=true')]).toEqual([false, true])
})

test('a Sunday at ten finds something for every screen', async () => {
  const today = await list(at(0, 0), at(1, 0))
  const ahead = await list(at(0, 10), at(22, 0))
  const past = await list(at(-4, 0), at(0, 0))
  const isOpen = ({ status }: Appointment) => status === 'confirmed' || status === 'scheduled'
  // In the chair means begun by ten and with a last service that ends after ten.
  const lasts = ({ scheduledDate, booking_items = [] }: Appointment) =>
    scheduledDate <= SUNDAY_AT_TEN && (booking_items.at(-1)?.endAt ?? '') > SUNDAY_AT_TEN
  const due = (await ask('GET', 'services/maintenance-kpi')).data
  const found = {
    inTheChair: today.filter(lasts).length,
    withoutOutcome: past.filter(isOpen).length,
    waitingOnline: (await ask('GET', 'appointments/approvals/pending')).data.length,
    waitingAtTheDesk: ahead.filter(({ status, source }) => status === 'pending_approval' && source === 'manual').length,
    due: due.dueCount,
    dueAndBooked: due.bookedCount,
    blocked: (await ask('GET', 'blocked-times')).data.length,
  }
  // Keeps only the counts that are zero, so a failure names the screens that would be empty.
  expect(Object.entries(found).filter(([, count]) => !count)).toEqual([])
})

test('a salon that begins in the evening has its day behind it, and the next one in the morning has not', async () => {
  const countCompleted = async () =>
    (await list(at(0, 10), at(1, 0))).filter(({ status }) => status === 'completed').length
  // The same hours are counted twice: from ten until midnight. At 21:00 part of them is past and
  // the seed has completed visits there; at ten they all lie ahead.
  await open('usual', at(0, 21))
  expect(await countCompleted()).toBeGreaterThan(0)
  await open('usual')
  expect(await countCompleted()).toBe(0)
})

test('the week of a busy salon is there at once', async () => {
  await open('busy')
  const times: number[] = []
  for (let turn = 0; turn < 5; turn += 1) {
    // The work itself: a machine that is busy with something else makes only the clock run on.
    const start = process.cpuUsage()
    // Seven days fill more than one page, hence the second request.
    const week = [await list(at(-1, 0), at(6, 0)), await list(at(-1, 0), at(6, 0), 2)].flat()
    const { user, system } = process.cpuUsage(start)
    // The usage comes in microseconds and is kept in milliseconds.
    times.push((user + system) / 1000)
    expect(week.length).toBeGreaterThan(130)
  }
  // The best of five rounds counts, so a slow first round or a pause for garbage collection does
  // not fail the test.
  expect(Math.min(...times)).toBeLessThan(50)
})
