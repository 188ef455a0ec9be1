/*
 * Keeps support tickets and plays the part of support without any timer. Each time a ticket is
 * read, attend works out what would have happened by now, stores it and returns the result. An
 * open ticket gets an answer after a short wait, and an answered one closes after three days. A
 * reply from the user opens it again and restarts the wait.
 */
import { z } from 'zod'
import { TicketPriority } from '@/shared/lib/api/openapi/enumerations'
import type { Ticket, TicketResponse } from '@/shared/lib/api/openapi/records/tickets'
import { DAY_MS, MINUTE_MS, toIso } from '../clock'
import { created } from '../http/answer'
import { type Endpoint, signedIn, type UserCall } from '../http/endpoint'
import { notFound, Refusal } from '../http/refusal'
import { defineTable, newId, type Salon } from '../salon'

/**
 * Fields that are optional in the API have to be filled in here, so the code can read responses
 * without a check.
 */
type StoredTicket = Required<Ticket>

export const tickets = defineTable<StoredTicket>()

export const AGENT = 'آیدا از پشتیبانی'
const FIRST_ANSWER = 'سلام، پیامتان رسید و آن را بررسی کردیم.\nلطفاً یک بار دیگر امتحان کنید و نتیجه را همین‌جا بنویسید.'
const LATER_ANSWER = 'ممنون که خبر دادید. اگر پرسش دیگری دارید، در خدمتیم.'
const CLOSES_AFTER_MS = 3 * DAY_MS

/**
 * Whoever speaks last decides the status, and updatedAt moves to that message, since the next wait
 * is counted from it.
 */
const withResponse = (ticket: StoredTicket, response: Omit<TicketResponse, 'id'>): StoredTicket => ({
  ...ticket,
  status: response.isAdminResponse ? 'responded' : 'open',
  responses: [...ticket.responses, { id: newId(), ...response }],
  updatedAt: response.createdAt,
})

/** What support has done with the ticket by now: it answers the last message, and closes what stays answered. */
function attend(salon: Salon, ticket: StoredTicket): StoredTicket {
  // Three days for an answered ticket; otherwise ten seconds in a showcase and five minutes
  // elsewhere.
  const wait = ticket.status === 'responded' ? CLOSES_AFTER_MS : salon.isShowcase ? 10_000 : 5 * MINUTE_MS
  const dueAt = Date.parse(ticket.updatedAt) + wait
  if (ticket.status === 'closed' || dueAt > salon.clock.now()) return ticket
  // The step is dated when it fell due, not when somebody looked, so the times do not depend on
  // when the ticket is read.
  const at = toIso(dueAt)
  if (ticket.status === 'responded') return tickets(salon).put({ ...ticket, status: 'closed', updatedAt: at })
  const message = ticket.responses.some(({ isAdminResponse }) => isAdminResponse) ? LATER_ANSWER : FIRST_ANSWER
  const answered = withResponse(ticket, { message, createdAt: at, isAdminResponse: true, responderName: AGENT })
  // Runs again because the close may be due too. A ticket opened on Monday at 10:00 and first read
  // on Friday is answered on Monday at 10:05 and closed on Thursday at 10:05. It ends there, as a
  // closed ticket is returned unchanged.
  return attend(salon, tickets(salon).put(answered))
}

function findOwn({ salon, user, id }: UserCall): StoredTicket {
  const ticket = tickets(salon).get(id)
  // A ticket of another user is answered like a missing one.
  if (ticket?.userId !== user.id) throw notFound('تیکت پیدا نشد.')
  return attend(salon, ticket)
}

/**
 * Trims before measuring, so spaces do not help to reach the minimum.
 */
const text = (name: string, min: number, max: number) =>
  z.string().trim().min(min, `${name} کوتاه‌تر از حد مجاز است.`).max(max, `${name} بلندتر از حد مجاز است.`)

const opening = z.object({
  title: text('عنوان', 3, 255),
  message: text('پیام', 10, 2000),
  priority: z.enum(TicketPriority),
})

export const ticketEndpoints: readonly Endpoint[] = [
  signedIn('GET /tickets', ({ salon, user }) =>
    tickets(salon)
      .where('userId', user.id)
      .map((ticket) => attend(salon, ticket)),
  ),

  signedIn('GET /tickets/:id', findOwn),

  signedIn('POST /tickets', ({ salon, user, read }) => {
    const now = salon.clock.iso()
    const ticket = { id: newId(), userId: user.id, ...read(opening), createdAt: now, updatedAt: now }
    return created(tickets(salon).put({ ...ticket, status: 'open', responses: [] }))
  }),

  signedIn('POST /tickets/:id/respond', (call) => {
    const ticket = findOwn(call)
    // findOwn has already brought the ticket up to date, so one whose three days ran out unseen is
    // refused here too.
    if (ticket.status === 'closed') throw new Refusal(409, 'TICKET_CLOSED', 'این تیکت بسته شده است و پاسخ نمی‌پذیرد.')
    const { message } = call.read(z.object({ message: text('پیام', 1, 2000) }))
    const reply = { message, createdAt: call.salon.clock.iso(), isAdminResponse: false }
    return tickets(call.salon).put(withResponse(ticket, reply))
  }),
]
