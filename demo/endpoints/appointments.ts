/*
 * Serves the appointment routes of a business: listing, booking, free slots, approvals, status
 * changes, moves and history. inBusiness names the right a route takes and passes a call with the
 * business, the acting member and helpers such as find and read. Handlers turn the request into
 * plain values, leave the changes to the booking functions (bookVisit, changeStatus, moveVisit,
 * write) and shape the resulting visit with toAppointment. Times are numbers while they are being
 * read or calculated, but ISO text in stored visits, where they are compared as strings.
 */
import { createHash } from 'node:crypto'
import { z } from 'zod'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type {
  Appointment,
  AssignableStaff,
  PendingApproval,
  SchedulingContext,
} from '@/shared/lib/api/openapi/records/appointments'
import { refuseUnreadableTime } from '../booking/refusals'
import { listSlots } from '../booking/slots'
import { listAbleMembers } from '../booking/staff'
import { bookVisit, changeStatus, describeMove, moveVisit, write } from '../booking/visits'
import { MINUTE_MS, startOfTehranDay, toIso } from '../clock'
import { Answer, created, page, readList, readMoment } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { notAllowed, Refusal } from '../http/refusal'
import type { PermissionCode } from '../permissions'
import { formerMembers, type Salon, type StoredVisit } from '../salon'

/**
 * Builds the public form of a visit by joining in its customer and staff member. Either may be
 * gone by now, in which case the field is null and the visit can still be shown.
 */
function toAppointment(salon: Salon, visit: StoredVisit): Appointment {
  // What is named here is rebuilt below or held back, as history and businessId are; the rest goes
  // out as stored. A new field on StoredVisit therefore reaches clients unless it is added to this
  // list.
  const { businessId, customerId, startAt, endAt, items, services, notifications, history, ...rest } = visit
  const customer = salon.customers.get(customerId)
  // The first item's staff member stands for the whole visit, even if later items name others.
  const personnelId = items[0]?.personnelId ?? ''
  // Falls back to former members so that an old visit keeps its staff name after the member has
  // left.
  const member = salon.members.get(personnelId) ?? formerMembers(salon).get(personnelId)
  const user = salon.users.get(member?.userId ?? '')
  // trackingCode is derived from the visit's id, so it needs no storage and stays the same on each
  // read: the first six hex digits of the hash, in capitals.
  return {
    ...rest,
    scheduledDate: startAt,
    booking_items: items.map((item) => ({ ...item, resourceIds: [] })),
    services: [...services],
    customer: customer
      ? { id: customer.id, name: customer.name, phone: customer.phone, gender: customer.gender }
      : null,
    personnel: member && user ? { id: member.id, member: { id: user.id, name: user.name, phone: user.phone } } : null,
    trackingCode: createHash('sha1').update(visit.id).digest('hex').slice(0, 6).toUpperCase(),
    notifications: [...notifications],
  }
}

/**
 * customerName is undefined when the customer no longer exists.
 */
const toApproval = (salon: Salon, { id, customerId, services, startAt }: StoredVisit): PendingApproval => ({
  id,
  customerName: salon.customers.get(customerId)?.name,
  serviceNames: services.map(({ name }) => name),
  scheduledDate: startAt,
})

/**
 * Takes a time with Z or with an offset such as +03:30 and gives epoch milliseconds. A time with
 * neither is rejected, as it would not name one moment.
 */
const startTime = z.iso.datetime({ offset: true }).transform((text) => Date.parse(text))

function readStart(text: string): number {
  const { data } = startTime.safeParse(text)
  // Compared with undefined rather than tested for truth, because 0 is a valid moment.
  if (data === undefined) throw refuseUnreadableTime()
  return data
}

const bookingSchema = z.object({
  customerId: z.string(),
  serviceIds: z.array(z.string()).min(1, 'حداقل یک خدمت انتخاب کنید.').max(20, 'حداکثر ۲۰ خدمت در یک نوبت جا می‌شود.'),
  scheduledDate: z.string(),
  notes: z.string().trim().max(2000).optional(),
  personnelId: z.string().optional(),
})

/**
 * Checks a booking request and resolves its ids to records for bookVisit. members is a list of
 * candidates whose order carries meaning: a caller without personnel.read is sorted to the front,
 * while the others keep their order.
 */
function readBooking(call: BusinessCall) {
  const { salon, business, member, can, find } = call
  const { customerId, serviceIds, scheduledDate, notes, personnelId } = call.read(bookingSchema)
  // One entry per id sent, so a service named twice is in the cart twice.
  const cart = serviceIds.map((id) => find(salon.services, id))
  if (cart.some(({ isActive }) => !isActive)) throw new Refusal(422, 'SERVICE_INACTIVE', 'این خدمت دیگر ارائه نمی‌شود.')
  const able = listAbleMembers(salon, business.id, serviceIds)
  // Filters the able members instead of looking the person up, so someone who cannot do every
  // service leaves an empty list and meets the refusal below.
  const members = personnelId ? able.filter(({ id }) => id === personnelId) : able
  // Who may not see the team can name nobody: she means herself, if she does it all.
  if (!can('personnel.read')) members.sort((a, b) => Number(b.id === member.id) - Number(a.id === member.id))
  if (!members.length) throw new Refusal(422, 'NO_ABLE_PERSONNEL', 'کسی که همه این خدمات را انجام دهد پیدا نشد.')
  const customer = find(salon.customers, customerId)
  // Empty notes, which trimming can also produce, are stored as null.
  return { customerId: customer.id, members, cart, from: readStart(scheduledDate), notes: notes || null }
}

/** What the slots are for: a cart, or the visit that is to be moved. */
function readWish({ salon, business, query, find }: BusinessCall) {
  // A visit being moved brings its own wish, so serviceIds and personnelId in the query are
  // ignored in that case.
  const movedVisitId = query.get('excludeAppointmentId')
  if (movedVisitId) return describeMove(salon, find(salon.visits, movedVisitId))
  const serviceIds = readList(query, 'serviceIds')
  const personnelId = query.get('personnelId')
  const members = listAbleMembers(salon, business.id, serviceIds).filter(({ id }) => !personnelId || id === personnelId)
  // The services run one after another, so durations add up: 30 and 45 minutes give 75 *
  // MINUTE_MS.
  const minutes = serviceIds.reduce((sum, id) => sum + find(salon.services, id).duration, 0)
  return { members, duration: minutes * MINUTE_MS }
}

const schedulingContext: SchedulingContext = {
  mode: 'location_hours',
  isDefaultedLocation: false,
  locationId: null,
  locationName: null,
}

/** Which right it takes to bring a visit into a status. */
const STATUS_RIGHTS: { [Status in AppointmentStatus]?: PermissionCode } = {
  confirmed: 'appointment.approve',
  rejected: 'appointment.approve',
  cancelled: 'appointment.cancel',
  completed: 'appointment.complete',
  no_show: 'appointment.complete',
}

/** An online booking is answered once. */
function answerApproval(call: BusinessCall, status: AppointmentStatus, reason?: string) {
  const visit = call.find(call.salon.visits)
  // Without this check a second answer could overturn the first, for example reject a visit that
  // is already confirmed.
  if (visit.status !== 'pending_approval') {
    throw new Refusal(409, 'APPROVAL_ALREADY_ANSWERED', 'به این درخواست پیش‌تر پاسخ داده شده است.')
  }
  // visit is still the record from before the change, so its notification count marks where the
  // new ones start. With two before and three after, slice(2) returns just the one this answer
  // caused.
  const { notifications } = changeStatus(call, visit, status, reason || null)
  return { success: true, notifications: notifications.slice(visit.notifications.length) }
}

export const appointmentEndpoints: readonly Endpoint[] = [
  // From today on a list runs forward; one that reaches back begins with the latest.
  inBusiness('GET /appointments', 'appointment.read', ({ salon, business, query }) => {
    const from = readMoment(query, 'from')
    const to = readMoment(query, 'to')
    const customerId = query.get('customerId')
    // The customer id comes from the query and may belong to another business, hence the extra
    // filter on businessId.
    const visits = customerId
      ? salon.visits.where('customerId', customerId).filter(({ businessId }) => businessId === business.id)
      : salon.visits.where('businessId', business.id)
    // 1 sorts ascending, -1 descending. A from of today or later gives 1; an earlier one, or none,
    // gives -1. Today begins at midnight in Tehran, not in UTC.
    const direction = from && from >= toIso(startOfTehranDay(salon.clock.now())) ? 1 : -1
    // from is inclusive and to exclusive, so neighbouring ranges share no visit.
    const found = visits
      .filter(({ startAt }) => (!from || startAt >= from) && (!to || startAt < to))
      .sort((a, b) => (a.startAt < b.startAt ? -direction : direction))
    return page(found, query, (visit) => toAppointment(salon, visit))
  }),

  inBusiness('POST /appointments', 'appointment.create', (call) =>
    created(toAppointment(call.salon, bookVisit(call, readBooking(call)))),
  ),

  inBusiness('GET /appointments/slots', ['appointment.create', 'appointment.update'], (call) => {
    const date = Date.parse(call.query.get('date') ?? '')
    // A missing date also parses to NaN and gets the same refusal as an unreadable one.
    if (Number.isNaN(date)) throw refuseUnreadableTime()
    return new Answer({ data: listSlots(call.salon, call.business, date, readWish(call)), meta: { schedulingContext } })
  }),

  inBusiness('GET /appointments/assignable-staff', ['appointment.create', 'personnel.read'], (call) =>
    listAbleMembers(call.salon, call.business.id, readList(call.query, 'serviceIds')).map(
      ({ id, userId, serviceIds }): AssignableStaff => ({
        id,
        name: call.salon.users.get(userId)?.name,
        assignedServices: serviceIds.map((serviceId) => ({ id: serviceId })),
      }),
    ),
  ),

  inBusiness('GET /appointments/approvals/pending', 'appointment.read', ({ salon, business }) =>
    salon.visits
      .where('businessId', business.id)
      .filter(({ status, source }) => status === 'pending_approval' && source === 'online')
      .sort((a, b) => (a.startAt < b.startAt ? -1 : 1))
      .map((visit) => toApproval(salon, visit)),
  ),

  inBusiness('POST /appointments/approvals/:id/confirm', 'appointment.approve', (call) =>
    answerApproval(call, 'confirmed'),
  ),

  inBusiness('POST /appointments/approvals/:id/reject', 'appointment.approve', (call) =>
    answerApproval(call, 'rejected', call.read(z.object({ reason: z.string().trim().max(2000).optional() })).reason),
  ),

  inBusiness('POST /appointments/approvals/:id/cancel', 'appointment.cancel', (call) =>
    toAppointment(call.salon, changeStatus(call, call.find(call.salon.visits), 'cancelled')),
  ),

  inBusiness('GET /appointments/:id', 'appointment.read', ({ salon, find }) =>
    toAppointment(salon, find(salon.visits)),
  ),

  inBusiness(
    'PATCH /appointments/:id',
    ['appointment.approve', 'appointment.cancel', 'appointment.complete'],
    (call) => {
      const { status } = call.read(z.object({ status: z.enum(AppointmentStatus) }))
      // The right depends on the status in the body, so the route's list alone cannot decide it:
      // setting cancelled takes appointment.cancel even from someone who holds
      // appointment.approve. A status without an entry in STATUS_RIGHTS is not checked further
      // here.
      const right = STATUS_RIGHTS[status]
      if (right && !call.can(right)) throw notAllowed()
      return toAppointment(call.salon, changeStatus(call, call.find(call.salon.visits), status))
    },
  ),

  inBusiness('PATCH /appointments/:id/move', 'appointment.update', (call) => {
    // Read as plain text so that readStart judges it and a bad time gets the same refusal as in a
    // booking.
    const { newDateTime } = call.read(z.object({ newDateTime: z.string() }))
    return toAppointment(call.salon, moveVisit(call, call.find(call.salon.visits), readStart(newDateTime)))
  }),

  inBusiness('GET /appointments/:id/audit-events', 'appointment.read', ({ salon, find }) =>
    find(salon.visits).history.map((event, index) => ({ id: String(index), ...event })),
  ),

  inBusiness('POST /appointments/:id/notifications/resend', 'sms.send', (call) => {
    // Sending again goes through write with an empty set of changes, and the reply is built from
    // the visit that write returns.
    const visit = call.find(call.salon.visits)
    return toAppointment(call.salon, write(call, visit, 'notified', {}, 'appointment_confirmation'))
  }),
]
