/*
 * Checks the ticket rules, the looks and the form's schema against fixed instants. Times are
 * counted back from NOW; the date test also sets the clock to it, which is why real timers are put
 * back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { Ticket } from '@/shared/lib/api/openapi/records/tickets'
import { createTicketSchema } from './ticket-form'
import { ticketStatusBadgeVariant, ticketStatusLabel } from './ticket-look'
import { formatTicketDate, groupTicketMessagesByDay, groupTickets, listTicketEntries } from './ticket-rules'

/**
 * Noon on 10 May 2026 in local time, as months count from zero. One hour back is still the same
 * day, while 24 and 25 hours back both fall on the day before.
 */
const NOW = new Date(2026, 4, 10, 12).getTime()
const hoursAgo = (hours: number) => new Date(NOW - hours * 3_600_000).toISOString()

afterEach(() => vi.useRealTimers())

test('answered tickets come first, the newest on top; an unknown status stands and looks like an open one', () => {
  // Object() returns an untyped value, which lets the unknown status 'escalated' pass the type
  // check.
  const ticket = (id: string, status: string, hours: number) =>
    Object({ id, title: id, status, updatedAt: hoursAgo(hours) })
  const { active, closed } = groupTickets([
    ticket('closed', 'closed', 1),
    ticket('old', 'open', 9),
    ticket('unknown', 'escalated', 5),
    ticket('new', 'open', 2),
    ticket('answered', 'responded', 30),
  ])
  // The answered ticket leads although it is 30 hours old; the other three share the rank of an
  // open one and follow by age: 2, 5 and 9 hours.
  expect(active.map(({ id }) => id)).toEqual(['answered', 'new', 'unknown', 'old'])
  expect(closed.map(({ id }) => id)).toEqual(['closed'])
  expect([ticketStatusLabel('escalated'), ticketStatusBadgeVariant('escalated')]).toEqual(['در انتظار پاسخ', 'gold'])
})

// The row of -2 lies in the future and is read as now. 167 hours are six whole days and still
// relative; 168 make seven and bring the full date.
test.each([
  [-2, 'همین حالا'],
  [3, '۳ ساعت پیش'],
  [7 * 24 - 1, '۶ روز پیش'],
  [7 * 24, '۱۳ اردیبهشت ۱۴۰۵'],
])('a ticket of %i hours ago is from "%s"', (hours, text) => {
  vi.setSystemTime(NOW)
  expect(formatTicketDate(hoursAgo(hours))).toBe(text)
})

test('a conversation names its writers and gathers each day once', () => {
  const ticket: Ticket = {
    id: 't',
    userId: 'u',
    title: '',
    message: '',
    status: 'open',
    priority: 'medium',
    createdAt: hoursAgo(25),
    updatedAt: hoursAgo(0),
    responses: [
      { id: 'a', message: '', createdAt: hoursAgo(1), isAdminResponse: true },
      { id: 'b', message: '', createdAt: hoursAgo(24), isAdminResponse: true, responderName: 'آیدا' },
      { id: 'c', message: '', createdAt: hoursAgo(0), isAdminResponse: false, responderName: 'نگار' },
    ],
  }
  const days = groupTicketMessagesByDay(listTicketEntries(ticket))
  // Reply 'b' joins the opening message's day although 'a' is listed before it. 'a' has no name
  // and gets the support label; the name on 'c' gives way to "you".
  expect(days.map(({ day, entries }) => [day, ...entries.map(({ responderName }) => responderName)])).toEqual([
    ['۱۹ اردیبهشت ۱۴۰۵', 'شما', 'آیدا'],
    ['۲۰ اردیبهشت ۱۴۰۵', 'پشتیبانی', 'شما'],
  ])
})

// Trimmed, the first two rows fall one short of 3 and 10, the third is one over both upper limits,
// and the last sits exactly on the lower ones.
test.each([
  [' ab  ', 'x'.repeat(10), ['title']],
  ['abc', ` ${'x'.repeat(9)} `, ['message']],
  ['x'.repeat(256), 'x'.repeat(2001), ['title', 'message']],
  ['abc', ` ${'x'.repeat(10)} `, []],
])('the limits of the form count without outer spaces (%#)', (title, message, faulty) => {
  expect(createTicketSchema.safeParse({ title, message }).error?.issues.flatMap(({ path }) => path) ?? []).toEqual(
    faulty,
  )
})
