/*
 * Builds the demo's records from nothing: people first, then the main business with its book, the
 * owner's second one, an invitation, and last whatever the areas add. Later steps read what
 * earlier ones stored, so the order matters. Chance comes from fixed numbers or from area names,
 * and dates count from the plan's now, so the same plan draws the same story relative to its day.
 * Visits are drawn without regard to blocked times and thinned out before they are stored.
 */
import * as accounts from '../accounts'
import type { Area, SeedPlan } from '../area'
import { blocksVisit } from '../booking/obstacles'
import { DAY_MS, HOUR_MS, startOfTehranDay, timeOfDay, toIso, wholeDays } from '../clock'
import { openBusiness } from '../endpoints/business'
import { WEEKDAYS } from '../hours'
import { notifyMembers } from '../messages'
import { PERMISSION_CODES, type PermissionCode, RECEPTIONIST_CODES, SPECIALIST_CODES } from '../permissions'
import {
  hashPassword,
  Records,
  type StoredBlockedTime,
  type StoredBusiness,
  type StoredMember,
  type StoredUser,
  type StoredVisit,
} from '../salon'
import { clearBacklog } from './backlog'
import { MAIN, SECOND } from './businesses'
import { makeCustomers } from './customers'
import { addLargeTeam } from './large-team'
import { Random } from './random'
import { addVariants, makeServices, type OfferedService } from './services'
import { makeVisits } from './visits'

export function buildSeed(plan: SeedPlan, areas: readonly (Area & { name: string })[]): Records {
  const { kind, now } = plan
  const records = new Records()
  const founded = toIso(startOfTehranDay(now) - 900 * DAY_MS)
  const people = addPeople(records, founded)
  addMainBusiness(records, plan, founded, people)
  // Comes after the main business because it reads the stored services. The visits are drawn by
  // then, so these colleagues get none from the main book.
  if (kind === 'busy') addLargeTeam(records, MAIN, founded)
  addSecondBusiness(records, founded, now, people.owner)
  addInvitation(records, now)
  // A stream of its own for each name keeps a new draw in one area from changing another. The
  // areas run last because they may build on the stored members and visits, as the time off does.
  for (const { name, seed } of areas) seed?.(records, { ...plan, random: Random.named(name) })
  return records
}

type People = ReturnType<typeof addPeople>

function addPeople(records: Records, createdAt: string) {
  const add = (
    word: string,
    { name, phone, password }: { name: string; phone: string; password: string | null },
    more: Partial<StoredUser> = {},
  ) => {
    // The id goes into the password hash, so it has to be settled first. A null password stays
    // null.
    const id = `user-${word}`
    const passwordHash = password && hashPassword(id, password)
    const referralCode = word.toUpperCase()
    const blank = { email: null, isEmailVerified: false, status: 'active' } as const
    return records.users.put({ id, name, phone, passwordHash, referralCode, createdAt, ...blank, ...more })
  }
  // The owner comes first because two of the others carry her id in invitedBy. Those left out of
  // the returned object get no place in a team here.
  const owner = add('negar', accounts.owner, { email: 'negar@salon.example', isEmailVerified: true })
  const invitedBy = owner.id
  add('mina', accounts.newcomer)
  add('samira', accounts.withoutPassword, { invitedBy })
  add('leila', accounts.suspended, { status: 'suspended', invitedBy })
  return {
    owner,
    manager: add('mahsa', accounts.manager),
    receptionist: add('elham', accounts.receptionist),
    specialist: add('shiva', accounts.specialist),
    secondSpecialist: add('parisa', accounts.secondSpecialist),
    former: add('sara', { name: 'سارا یوسفی', phone: '09120001122', password: null }),
  }
}

/**
 * Days off keep their times too; isOpen alone marks them as closed.
 */
const week = (open: number, close: number, daysOff: readonly string[]) =>
  WEEKDAYS.map((dayOfWeek) => ({
    dayOfWeek,
    isOpen: !daysOff.includes(dayOfWeek),
    openTime: timeOfDay(open),
    closeTime: timeOfDay(close),
  }))

function addMainBusiness(records: Records, plan: SeedPlan, founded: string, people: People): void {
  const { kind, now, isShowcase } = plan
  const opened = openBusiness(records, people.owner, founded, {
    id: MAIN,
    name: 'سالن زیبایی ترنج',
    slug: 'toranj',
    description: 'رنگ و مش، کوتاهی، ناخن، پوست و آرایش عروس',
    phone: '02122334455',
    address: 'تهران، سعادت‌آباد، خیابان سرو غربی، پلاک ۱۲',
    latitude: 35.7838,
    longitude: 51.3654,
  })
  const business: StoredBusiness = records.businesses.put({
    ...opened,
    booking: { ...opened.booking, isActive: true },
    schedule: week(9, 20, ['friday']),
    smsCredits: 240,
    wallet: { charged: 2_500_000, gifted: 500_000 },
  })

  const busy = kind === 'busy'
  const priceList = makeServices(MAIN, founded, () => true)
  const services = busy ? addVariants(priceList, 200) : priceList
  // staff serves only to match services with the team and is left out of the stored record. The
  // list in hand keeps it for addTeam below.
  for (const { staff, ...service } of services) records.services.put(service)
  // Customers and visits draw from this one stream in turn, so an extra draw in makeCustomers
  // changes the whole book after it.
  const random = new Random(1405)
  const customers = makeCustomers(random, MAIN, busy ? 5000 : 400, now)
  for (const customer of customers) records.customers.put(customer)
  // addTeam stores the members while this argument is put together, and hands back the three who
  // take customers.
  const visits = makeVisits(random, {
    business,
    members: addTeam(records, people, services, founded),
    services,
    customers,
    days: busy ? [180, 21] : [92, 21],
    visitsADay: busy ? 10 : 4,
    longest: busy ? 60 : 180,
    now,
  })
  const blocks = makeBlockedTimes(now)
  for (const block of blocks) records.blockedTimes.put(block)
  // makeVisits knows nothing of blocked times, so visits that fall into one are dropped here. That
  // has to happen before addMessages, or the bell would tell of bookings that don't exist.
  const possible = visits.filter((visit) => !blocks.some((block) => blocksVisit(block, visit)))
  // Only the showcase gets the short backlog; a busy seed keeps what was drawn.
  const kept = isShowcase && !busy ? clearBacklog(possible, now) : possible
  for (const visit of kept) records.visits.put(visit)
  addMessages(records, kept, now)
}

/** A holiday of the whole salon, a weekly class and a leave. */
function makeBlockedTimes(now: number): StoredBlockedTime[] {
  const today = startOfTehranDay(now)
  const days = (first: number, last: number) => wholeDays(now, first, last)
  const shared = { businessId: MAIN, isActive: true }
  // The class first met 27 days ago, so its weekly turns fall on days -20, -13, -6, 1 and 8: the
  // next one is tomorrow. The leave takes days 15 to 17. The holiday names no member, which is
  // what makes it count for the whole salon.
  return [
    { ...shared, id: 'block-holiday', title: 'تعطیلی سالن', type: 'full_day', recurrenceMode: 'once', ...days(9, 9) },
    {
      ...shared,
      id: 'block-class',
      title: 'کلاس آموزشی',
      description: 'دوره پیشرفته طراحی ناخن',
      type: 'recurring',
      recurrenceMode: 'weekly',
      startsAt: toIso(today - 27 * DAY_MS + 16 * HOUR_MS),
      endsAt: toIso(today - 27 * DAY_MS + 18 * HOUR_MS),
      personnelId: 'member-parisa',
    },
    {
      ...shared,
      id: 'block-leave',
      title: 'مرخصی',
      type: 'full_day',
      recurrenceMode: 'date_range',
      ...days(15, 17),
      personnelId: 'member-shiva',
    },
  ]
}

/** Gives back those who have customers. */
function addTeam(records: Records, people: People, services: readonly OfferedService[], createdAt: string) {
  const join = (
    user: StoredUser,
    permissions: readonly PermissionCode[],
    description: string,
    more: Partial<StoredMember> = {},
  ) => {
    // Turns user-shiva into shiva, the word by which the price list names its staff; serviceIds
    // below are matched on it.
    const word = user.id.replace('user-', '')
    // The owner may already be a member through openBusiness. Reusing that id replaces the record
    // instead of adding a second membership.
    const before = records.members.where('businessId', MAIN).find(({ userId }) => userId === user.id)
    // The pattern member-word has to hold, because blocked times refer to member-shiva and
    // member-parisa by their written-out ids.
    return records.members.put({
      id: before?.id ?? `member-${word}`,
      businessId: MAIN,
      userId: user.id,
      isActive: true,
      description,
      notes: null,
      createdAt,
      permissions,
      serviceIds: services.filter(({ staff }) => staff.includes(word)).map(({ id }) => id),
      schedule: [],
      ...more,
    })
  }
  const lunch = { breakStartTime: timeOfDay(14), breakEndTime: timeOfDay(14, 30) }
  join(people.manager, PERMISSION_CODES, 'مدیر داخلی')
  join(people.receptionist, RECEPTIONIST_CODES, 'پذیرش')
  join(people.former, SPECIALIST_CODES, 'اپیلاسیون', { isActive: false })
  // An empty schedule means the hours of the business when visits are drawn. Only the second
  // specialist has her own week, 10 to 19 with a break from 14:00 to 14:30. makeVisits goes
  // through the members in this order, so changing it changes the book.
  return [
    join(people.owner, PERMISSION_CODES, 'مدیر و آرایشگر'),
    join(people.specialist, SPECIALIST_CODES, 'رنگ، مش و کراتین'),
    join(people.secondSpecialist, SPECIALIST_CODES, 'ناخن و مژه', {
      schedule: week(10, 19, ['friday']).map((day) => ({ ...day, ...lunch })),
    }),
  ]
}

/** What the bell and the SMS page tell: new online bookings, and the reminders of the last days. */
function addMessages(records: Records, visits: readonly StoredVisit[], now: number): void {
  for (const { id, customerId, status, source, createdAt, services } of visits) {
    if (status !== 'pending_approval' || source !== 'online') continue
    const name = records.customers.get(customerId)?.name ?? 'مشتری'
    notifyMembers(records, MAIN, 'appointment.approve', {
      type: 'APPOINTMENT_PENDING',
      title: 'درخواست نوبت آنلاین',
      message: `${name} برای ${services[0]?.name} نوبت خواسته است.`,
      createdAt,
      metadata: { appointmentId: id },
    })
  }
  // Times are compared as text here, which relies on toIso writing them in one sortable form.
  const [lately, until] = [toIso(now - 7 * DAY_MS), toIso(now)]
  const recent = visits.filter(({ startAt }) => startAt > lately && startAt < until)
  for (const { id, customerId, startAt } of recent) {
    const recipientPhone = records.customers.get(customerId)?.phone
    // The reminder is dated one day before the visit: for a start three days ago it went out four
    // days ago. Customers without a number get none.
    const sentAt = toIso(Date.parse(startAt) - DAY_MS)
    if (recipientPhone) {
      records.sms.put({ id: `sms-${id}`, businessId: MAIN, type: 'reminder', recipientPhone, status: 'sent', sentAt })
    }
  }
}

function addSecondBusiness(records: Records, founded: string, now: number, owner: StoredUser): void {
  const about = { id: SECOND, name: 'ناخن‌سرای یاس', slug: 'yas', address: 'کرج، عظیمیه، بلوار شریعتی' }
  const opened = openBusiness(records, owner, founded, about)
  const business = records.businesses.put({ ...opened, schedule: week(10, 18, ['thursday', 'friday']) })
  // The refill for nails comes along although it isn't named, since makeServices adds a follow-up
  // wherever its base is offered.
  const services = makeServices(SECOND, founded, (name) =>
    ['manicure', 'pedicure', 'nails', 'gel-polish'].includes(name),
  )
  for (const { staff, ...service } of services) records.services.put(service)
  // Without a membership for the owner the team is empty, and makeVisits then gives no visits.
  const own = records.members.where('businessId', SECOND).find(({ userId }) => userId === owner.id)
  const members = own ? [records.members.put({ ...own, serviceIds: services.map(({ id }) => id) })] : []
  // Its own stream, so changes to the main business leave this one as it is.
  const random = new Random(77)
  const customers = makeCustomers(random, SECOND, 25, now)
  for (const customer of customers) records.customers.put(customer)
  const book = { business, members, services, customers, days: [30, 7] as const, visitsADay: 2, longest: 120, now }
  for (const visit of makeVisits(random, book)) records.visits.put(visit)
}

/**
 * Sent 2 days ago and good for 12 more. Phone and name are those of the newcomer, who has a user
 * but no membership, and the service ids follow the businessId-key pattern of makeServices.
 */
function addInvitation(records: Records, now: number): void {
  records.invites.put({
    id: 'invite-mina',
    businessId: MAIN,
    token: accounts.invitationToken,
    phone: accounts.newcomer.phone,
    displayName: accounts.newcomer.name,
    message: 'خوشحال می‌شویم به تیم ما بپیوندی!',
    serviceIds: [`${MAIN}-makeup`, `${MAIN}-updo`],
    createdAt: toIso(now - 2 * DAY_MS),
    expiresAt: toIso(now + 12 * DAY_MS),
    isActive: true,
    acceptedAt: null,
  })
}
