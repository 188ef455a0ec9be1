/*
 * Lists the automatic messages with their state for a business, lets a member switch one on or
 * off, and sends the messages held back earlier once they are due. The switch is kept per
 * business, while the texts come from one common list. The release takes a message out of the held
 * table, charges for it and copies the outcome to the visit that carries its delivery id.
 */
import { z } from 'zod'
import type { SmsEvent } from '@/shared/lib/api/openapi/records/notifications'
import { toIso } from '../clock'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { notAllowed, notFound } from '../http/refusal'
import { chargeSms, heldSms } from '../messages'
import type { Salon } from '../salon'
import { findSmsEvent, isSmsEventOn, SMS_EVENTS, type SmsEventKind, switchSmsEvent } from '../sms-events'

function toSmsEvent({ salon, business }: BusinessCall, { key, name, description, lines }: SmsEventKind): SmsEvent {
  const template = lines.join('\\n')
  const status = isSmsEventOn(salon, business.id, key) ? 'enabled' : 'disabled'
  // Takes each word that follows an opening brace, so {name} gives name. A word used twice is
  // listed twice, and a text without any gives an empty list.
  return { key, name, description, status, template, params: template.match(/(?<=\{)\w+/g) ?? [] }
}

export const smsEventEndpoints: readonly Endpoint[] = [
  inBusiness('GET /sms-events', 'sms.view', (call) => SMS_EVENTS.map((event) => toSmsEvent(call, event))),

  inBusiness('PATCH /sms-events/:eventKey', 'member', (call) => {
    const event = findSmsEvent(call.id)
    if (!event) throw notFound()
    // The permission depends on the event, so the endpoint admits any member and the finer check
    // follows here, once the event is known.
    const kind = event.key.includes('reminder') ? 'reminders' : 'transactional'
    if (!call.can(`sms.automation.${kind}.manage`)) throw notAllowed()
    const { isEnabled } = call.read(z.object({ isEnabled: z.boolean() }))
    switchSmsEvent(call.salon, call.business.id, event.key, isEnabled)
    return toSmsEvent(call, event)
  }),
]

/** Sends what the night has held back, and notes it on the visit that it was about. */
export function releaseHeldSms(salon: Salon): void {
  for (const { dueAt, ...message } of heldSms(salon).all()) {
    // A message due exactly now is sent.
    if (dueAt > salon.clock.now()) continue
    heldSms(salon).delete(message.id)
    // Stamped with the time at which it was due, so a catch-up that runs hours late still logs the
    // morning hour. dueAt itself was split off above and is not passed on.
    const outcome = chargeSms(salon, { ...message, sentAt: toIso(dueAt) })
    const isIt = ({ deliveryId }: { deliveryId?: string }) => deliveryId === message.id
    const visit = salon.visits.all().find(({ notifications }) => notifications.some(isIt))
    // A message need not belong to a visit; it is sent and charged all the same.
    if (!visit) continue
    const notifications = visit.notifications.map((one) => (isIt(one) ? { ...one, ...outcome } : one))
    salon.visits.put({ ...visit, notifications })
  }
}
