/*
 * Reads and writes tickets through two kinds of cached query: the list, and one entry for each
 * ticket. A ticket that is fetched alone or returned by a write is also merged into the cached
 * list, so both screens agree without another request. Both writes are built by ticketWrite, which
 * patches the cache on success and decides after a failure what has to be read again; the sending
 * itself goes through sendOnce.
 */
import { mutationOptions, type QueryClient, queryOptions, useMutation, useQuery } from '@tanstack/react-query'
import { useAuth } from '@/session/account/AuthContext'
import { quietly } from '@/session/error-toasts'
import { ticketsApi } from '@/session/operations'
import { ONLY_ONLINE } from '@/session/query-client'
import { ticketsQueryKeys } from '@/session/query-keys'
import { sendOnce } from '@/session/writes/send-once'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { TicketPriority } from '@/shared/lib/api/openapi/enumerations'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type { Ticket } from '@/shared/lib/api/openapi/records/tickets'
import { TICKET_PATHS } from './ticket-paths'
import { isTicketClosed, sortTickets, toTicketSummary } from './ticket-rules'

const TICKET_POLL_INTERVAL_MS = 5000
/**
 * Serves both as the error's message and as the mark by which onError recognises an answer that
 * held no ticket.
 */
const EMPTY_TICKET = 'EMPTY_TICKET'

// Read quietly: the screens say what they can't read, and a failing poll would bring a toast every few seconds.

const isTicketNotFoundError = (error: unknown): boolean => getHttpStatus(error) === 404

export const ticketsQuery = queryOptions({
  queryKey: ticketsQueryKeys.list(),
  // Sorted on the way into the cache, in the same order that mergeTicketIntoList keeps. An answer
  // without data becomes an empty list, as a query may not resolve to undefined.
  queryFn: async ({ signal }) => sortTickets((await ticketsApi.listTickets(quietly(signal))).data ?? []),
  refetchOnWindowFocus: true,
})

function mergeTicketIntoList(cache: QueryClient, ticket: Ticket): void {
  // The whole state is read because the list's age is needed as well. Writing data clears the
  // invalidated mark, so such a list gets the time 0 and stays stale, while a valid one keeps its
  // former time.
  const state = cache.getQueryState(ticketsQuery.queryKey)
  // Without a cached list nothing is written: a list of this one ticket would pass for the
  // complete one.
  if (!state?.data) return
  const list = sortTickets([toTicketSummary(ticket), ...state.data.filter(({ id }) => id !== ticket.id)])
  // News of one ticket makes the others no fresher.
  cache.setQueryData(ticketsQuery.queryKey, list, { updatedAt: state.isInvalidated ? 0 : state.dataUpdatedAt })
}

export const ticketQuery = (id: string) =>
  queryOptions({
    queryKey: ticketsQueryKeys.detail(id),
    queryFn: async ({ signal, client }) => {
      // Null stands for an answer without a ticket; it is a valid query result, is not merged, and
      // ends the polling below.
      const ticket = (await ticketsApi.getTicket({ id }, quietly(signal))).data ?? null
      if (ticket) mergeTicketIntoList(client, ticket)
      return ticket
    },
    // The list may have told of an answer that the kept copy doesn't hold.
    staleTime: 0,
    // Asks again every 5 seconds while the last known ticket isn't closed. A failed poll leaves
    // the data in place, so a 500 doesn't end the polling; a 404 does, even though the kept ticket
    // still reads as open.
    refetchInterval: ({ state: { data, error } }) =>
      data && !isTicketClosed(data.status) && !isTicketNotFoundError(error) ? TICKET_POLL_INTERVAL_MS : false,
  })

export function useTicketsQuery() {
  return useQuery({ ...ticketsQuery, enabled: useAuth().isAuthenticated })
}

/**
 * The empty default keeps the query switched off while there is no id.
 */
export function useTicketQuery(id = '') {
  return useQuery({ ...ticketQuery(id), enabled: useAuth().isAuthenticated && id !== '' })
}

function requireTicket({ data }: ApiEnvelope<Ticket>): Ticket {
  if (!data) throw new Error(EMPTY_TICKET)
  return data
}

/**
 * The ticket's own entry gets everything, responses included; the list gets its summary.
 */
function mergeTicketIntoCache(cache: QueryClient, ticket: Ticket): void {
  cache.setQueryData(ticketQuery(ticket.id).queryKey, ticket)
  mergeTicketIntoList(cache, ticket)
}

/** The screens tell of a lost connection in their own words and keep the text; offline they do so at once. */
function ticketWrite<Variables>(send: (variables: Variables, cache: QueryClient) => Promise<Ticket>) {
  const staleKeys = [ticketsQueryKeys.all]
  return mutationOptions({
    mutationFn: (variables: Variables, { client }) => send(variables, client),
    meta: { connectionToast: false },
    ...ONLY_ONLINE,
    onSuccess: (ticket, _variables, _result, { client }) =>
      applyWrite(client, { staleKeys, patch: () => mergeTicketIntoCache(client, ticket) }),
    // An empty answer is still an answer, so the write is treated as made: the keys go stale, with
    // no ticket to patch in. The caller gets the error all the same.
    onError: (error, _variables, _result, { client }) =>
      error.message === EMPTY_TICKET ? applyWrite(client, { staleKeys }) : readAfterFailure(client, error, staleKeys),
  })
}

interface Reply {
  ticketId: string
  message: string
}

export const createTicketMutation = ticketWrite((asks: Pick<Ticket, 'title' | 'message'>) =>
  sendOnce({
    subject: ['createTicket', asks.title],
    asks,
    // The form asks for a title and a message only, so the priority is set here.
    send: async (options) =>
      requireTicket(await ticketsApi.createTicket({ ...asks, priority: TicketPriority.Medium }, options)),
    // Candidates for a ticket that is already stored are those with exactly the same title.
    lookUp: async (options) =>
      ((await ticketsApi.listTickets(options)).data ?? []).filter(({ title }) => title === asks.title),
    describe: ({ id, title }) => ({ name: `«${title}»`, path: TICKET_PATHS.detail(id) }),
  }),
)

export const respondTicketMutation = ticketWrite(async ({ ticketId: id, message }: Reply, cache) => {
  const answer = await sendOnce({
    subject: ['respondTicket', id, message],
    // The conversation on the screen holds all that she has written.
    known: cache.getQueryData(ticketQuery(id).queryKey)?.responses ?? [],
    send: async (options) => requireTicket(await ticketsApi.respondTicket({ id }, { message }, options)),
    lookUp: async (options) => {
      const ticket = requireTicket(await ticketsApi.getTicket({ id }, options))
      // Support may have written the same words, so only the user's own responses count as a
      // match.
      const own = (ticket.responses ?? []).filter((one) => !one.isAdminResponse && one.message === message)
      // Each match carries its ticket along, because the mutation has to end with a whole ticket
      // and not with a response.
      return own.map((response) => ({ ...response, ticket }))
    },
  })
  // A found response has the ticket attached; the answer to a fresh send is the ticket itself.
  return 'ticket' in answer ? answer.ticket : answer
})

export const useCreateTicket = () => useMutation(createTicketMutation)

export const useRespondTicket = () => useMutation(respondTicketMutation)
