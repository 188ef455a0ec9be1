/*
 * Sorts, groups and dates tickets, and lays one out as a conversation. Ranking reads a status
 * through readTicketStatus, and an unknown status counts as open there and as not closed in
 * isTicketClosed, so the two agree. For a conversation, listTicketEntries makes the entries and
 * groupTicketMessagesByDay gathers them under the day text of formatTicketDay.
 */
import { TicketStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Ticket } from '@/shared/lib/api/openapi/records/tickets'
import { type DateInput, formatPersianDate, jalaliDate } from '@/shared/time/jalali-date'
import { i18n } from '@/texts'

/** What the list needs of a ticket. */
export type TicketSummary = Pick<Ticket, 'id' | 'title' | 'status' | 'updatedAt'>

export const toTicketSummary = ({ id, title, status, updatedAt }: Ticket): TicketSummary => ({
  id,
  title,
  status,
  updatedAt,
})

/** A status that this version doesn't know counts as open. */
export const readTicketStatus = (status: string): TicketStatus =>
  status === TicketStatus.Responded || status === TicketStatus.Closed ? status : TicketStatus.Open

export const isTicketClosed = (status: string): boolean => status === TicketStatus.Closed

const TICKET_STATUS_ORDER: Record<TicketStatus, number> = { responded: 0, open: 1, closed: 2 }

/**
 * Copies before sorting, because sort works in place. Time decides only when the ranks are equal
 * and their difference is 0; the newest then comes first.
 */
export function sortTickets(tickets: readonly TicketSummary[]): TicketSummary[] {
  const rank = ({ status }: TicketSummary) => TICKET_STATUS_ORDER[readTicketStatus(status)]
  return [...tickets].sort((a, b) => rank(a) - rank(b) || Date.parse(b.updatedAt) - Date.parse(a.updatedAt))
}

/**
 * Sorts once: filter keeps the order, so both groups come out sorted.
 */
export function groupTickets(tickets: readonly TicketSummary[]) {
  const sorted = sortTickets(tickets)
  return {
    active: sorted.filter(({ status }) => !isTicketClosed(status)),
    closed: sorted.filter(({ status }) => isTicketClosed(status)),
  }
}

const TICKET_RECENT_DAYS = 7

export const formatTicketDay = (instant: DateInput | undefined): string => formatPersianDate(instant, 'D MMMM YYYY')

export const formatTicketTime = (instant: string): string => formatPersianDate(instant, 'HH:mm')

export function formatTicketDate(instant: string): string {
  // The service's clock may be ahead of the phone's; nothing was written in the future.
  const date = jalaliDate(Math.min(Date.parse(instant), Date.now()))
  // The difference is in whole days: 6 days and 23 hours give 6 and a relative text, 7 full days
  // give the date.
  return jalaliDate().diff(date, 'day') < TICKET_RECENT_DAYS ? date.fromNow() : formatTicketDay(date)
}

export interface TicketConversationEntry {
  id: string
  message: string
  createdAt: string
  isAdminResponse: boolean
  responderName: string
}

/**
 * The opening message is a field of the ticket and not one of its responses, so it goes in front
 * under the fixed id 'initial'. An empty responder name falls back to the support label just as a
 * missing one does.
 */
export function listTicketEntries({ message, createdAt, responses }: Ticket): TicketConversationEntry[] {
  const you = i18n.t('tickets:you')
  return [
    { id: 'initial', message, createdAt, isAdminResponse: false, responderName: you },
    ...(responses ?? []).map((response) => ({
      ...response,
      responderName: response.isAdminResponse ? response.responderName || i18n.t('tickets:support') : you,
    })),
  ]
}

/**
 * Days come out in the order in which their first entry appears, since a Map keeps insertion
 * order. Nothing is sorted here: a later entry of an earlier day joins the group that is already
 * there.
 */
export function groupTicketMessagesByDay(entries: readonly TicketConversationEntry[]) {
  const days = new Map<string, TicketConversationEntry[]>()
  for (const entry of entries) {
    const day = formatTicketDay(entry.createdAt)
    days.set(day, [...(days.get(day) ?? []), entry])
  }
  return Array.from(days, ([day, entries]) => ({ day, entries }))
}
