/*
 * Books visits, moves them and changes their status. All three end in write, which stores a new
 * record with a longer history and, where there is news, an SMS to the customer. Booking and
 * moving pass through requirePlace first; it throws when the time can't be had, so nothing is
 * stored or sent. Status changes are limited by listOutcomes. bookVisit and changeStatus also tell
 * the salon what happened, while moveVisit doesn't.
 */
import type { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { AppointmentNotification } from '@/shared/lib/api/openapi/records/appointments'
import { MINUTE_MS, toIso } from '../clock'
import type { BusinessCall } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import { sendSms } from '../messages'
import { newId, type Salon, type StoredMember, type StoredService, type StoredVisit } from '../salon'
import { requirePlace } from './slots'

/** What can still become of a visit. */
function listOutcomes({ status, source, completionSource, startAt }: StoredVisit, now: string): AppointmentStatus[] {
  // Compares ISO texts; a visit that starts at this very moment counts as started.
  const hasStarted = startAt <= now
  switch (status) {
    case 'pending_approval':
      // A request can be answered whether or not its time has passed. Turning it down is a
      // rejection if it came online and a cancellation otherwise.
      return ['confirmed', source === 'online' ? 'rejected' : 'cancelled']
    case 'scheduled':
      return hasStarted ? ['completed'] : ['cancelled']
    case 'confirmed':
      return hasStarted ? ['completed', 'no_show'] : ['cancelled']
    case 'completed':
      // An automatic completion can still be confirmed by hand. changeStatus then marks it
      // 'manual', after which nothing more can follow.
      return completionSource === 'automatic' ? ['completed'] : []
    default:
      return []
  }
}

/** The SMS event that tells the customer of a new status. */
const NEWS: { [Status in AppointmentStatus]?: string } = {
  confirmed: 'appointment_confirmation',
  rejected: 'appointment_rejection',
  cancelled: 'appointment_cancellation',
}

/**
 * One member does the whole cart, so the time must be free for the sum of all its services.
 */
export function bookVisit(
  call: BusinessCall,
  wish: { customerId: string; members: StoredMember[]; cart: StoredService[]; from: number; notes: string | null },
): StoredVisit {
  const { salon, business } = call
  const { customerId, members, cart, from, notes } = wish
  const duration = cart.reduce((sum, service) => sum + service.duration, 0) * MINUTE_MS
  const member = requirePlace(salon, business, from, { members, duration })
  // Services follow one another without gaps: from 10:00, 45 and 30 minutes become 10:00–10:45 and
  // 10:45–11:15. The map below moves this variable on in cart order, and its last value is the end
  // of the visit.
  let end = from
  const items = cart.map((service) => {
    const startAt = toIso(end)
    end += service.duration * MINUTE_MS
    return { id: newId(), startAt, endAt: toIso(end), serviceId: service.id, personnelId: member.id }
  })
  const visit: StoredVisit = {
    id: newId(),
    businessId: business.id,
    customerId,
    // Whoever books at the desk has agreed on the time with the customer.
    status: 'confirmed',
    source: 'manual',
    completionSource: null,
    startAt: toIso(from),
    endAt: toIso(end),
    items,
    services: cart.map(toBookedService),
    notes,
    rejectionReason: null,
    notifications: [],
    createdAt: salon.clock.iso(),
    history: [],
  }
  // The visit is already complete, so there are no changes to merge; this adds the history entry
  // and the confirmation.
  const booked = write(call, visit, 'created', {}, NEWS.confirmed)
  salon.tell('visitBooked', { visit: booked })
  return booked
}

/**
 * Copies the fields into the visit, so it keeps the name, duration and price from the time of
 * booking.
 */
export const toBookedService = ({ id, name, duration, price, baseServiceId }: StoredService) => ({
  id,
  name,
  duration,
  price,
  isMaintenanceService: Boolean(baseServiceId),
})

export function moveVisit(call: BusinessCall, visit: StoredVisit, from: number): StoredVisit {
  const { salon, business } = call
  const way = from - Date.parse(visit.startAt)
  // Leaves before any check, so dropping a visit where it was adds no history and sends no SMS,
  // even if it could no longer be moved.
  if (way === 0) return visit
  const isAhead = visit.startAt > salon.clock.iso()
  if (!isAhead || !['pending_approval', 'scheduled', 'confirmed'].includes(visit.status)) {
    throw new Refusal(409, 'VISIT_NOT_MOVABLE', 'زمان این نوبت دیگر تغییر نمی‌کند.')
  }
  // Called for its refusal only. The visit stays with its member, so the returned one isn't
  // needed.
  requirePlace(salon, business, from, describeMove(salon, visit))
  // The visit and its items move by the same distance, which keeps lengths and order: from 10:00
  // to 11:30 adds 90 minutes to each start and end.
  const shift = <Stretch extends { startAt: string; endAt: string }>(stretch: Stretch): Stretch => ({
    ...stretch,
    startAt: toIso(Date.parse(stretch.startAt) + way),
    endAt: toIso(Date.parse(stretch.endAt) + way),
  })
  // A request that still waits for approval must not be announced as confirmed.
  const news = visit.status === 'pending_approval' ? undefined : NEWS.confirmed
  return write(call, visit, 'moved', { ...shift(visit), items: visit.items.map(shift) }, news)
}

/** A moved visit stays as long as it was and with the member it was booked with. */
export function describeMove(salon: Salon, { id, startAt, endAt, items }: StoredVisit) {
  // The first item's member stands for the visit. If that member is no longer found the list is
  // empty, and requirePlace refuses with APPOINTMENT_DAY_CLOSED.
  const members = items.slice(0, 1).flatMap(({ personnelId }) => salon.members.get(personnelId) ?? [])
  return { members, duration: Date.parse(endAt) - Date.parse(startAt), movedVisitId: id }
}

export function changeStatus(
  call: BusinessCall,
  visit: StoredVisit,
  status: AppointmentStatus,
  rejectionReason: string | null = null,
): StoredVisit {
  // Must come before the test for an equal status, or confirming an automatic completion would
  // return the visit unchanged.
  if (listOutcomes(visit, call.salon.clock.iso()).includes(status)) {
    const completionSource = status === 'completed' ? 'manual' : null
    const changed = write(call, visit, status, { status, completionSource, rejectionReason }, NEWS[status])
    call.salon.tell('visitStatusChanged', { visit: changed, before: visit })
    return changed
  }
  // Repeating a status that is already set succeeds quietly, without a second SMS or history
  // entry.
  if (visit.status === status) return visit
  throw new Refusal(409, 'VISIT_STATUS_NOT_POSSIBLE', 'وضعیت این نوبت اکنون به این حالت تغییر نمی‌کند.')
}

/** Stores what a member did with the visit, and tells the customer if there is something to tell. */
export function write(
  call: BusinessCall,
  visit: StoredVisit,
  action: string,
  changes: Partial<StoredVisit>,
  news?: string,
): StoredVisit {
  const { salon, user } = call
  // Later keys win: changes override the visit, while notifications and history are always
  // extended from the old visit, whatever changes holds.
  return salon.visits.put({
    ...visit,
    ...changes,
    notifications: news ? [...visit.notifications, tellCustomer(salon, visit, news)] : visit.notifications,
    history: [...visit.history, { action, by: user.name, at: salon.clock.iso() }],
  })
}

/**
 * The id is made before sending, so that the message and the notification on the visit share it.
 */
function tellCustomer(salon: Salon, { businessId, customerId }: StoredVisit, news: string): AppointmentNotification {
  const deliveryId = newId()
  const outcome = sendSms(salon, businessId, news, salon.customers.get(customerId)?.phone, deliveryId)
  return { deliveryId, channel: 'sms', ...outcome }
}
