/*
 * Runs the ticket queries and mutations on a real query client against a fake service, and looks
 * at what the cache holds afterwards. openCache seeds the list with one ticket, so the tests can
 * see how news of a single ticket reaches the list. Connection state and timers are global, so
 * they are put back after each test.
 */
import { environmentManager, MutationObserver, onlineManager, QueryClient, QueryObserver } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import type { Ticket } from '@/shared/lib/api/openapi/records/tickets'
import { createTicketMutation, respondTicketMutation, ticketQuery, ticketsQuery } from './tickets.query'

const at = '2026-05-10T06:30:00.000Z'
const ticket: Ticket = {
  id: 't',
  userId: 'u',
  title: 'a',
  message: 'b',
  status: 'open',
  priority: 'medium',
  createdAt: at,
  updatedAt: at,
}

/**
 * Without retries each failing answer stands for one request. The stale time of a minute keeps the
 * seeded list fresh, so fetching it reaches the service only once it has been made stale.
 */
function openCache() {
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false, staleTime: 60_000 } } })
  cache.setQueryData(ticketsQuery.queryKey, [ticket])
  return cache
}

// Without a window the library takes itself for a server, where nothing is polled.
environmentManager.setIsServer(() => false)

afterEach(() => {
  onlineManager.setOnline(true)
  vi.useRealTimers()
})

test.each<[string, FakeAnswer, string]>([
  ['closed', ok({ ...ticket, status: 'closed' }), 'closed'],
  ['gone', { status: 404 }, 'responded'],
])('a ticket is polled into the list, past a failure, until it is %s', async (_, last, listed) => {
  vi.useFakeTimers()
  // The requests at 0, 5, 10 and 15 seconds get open, a 500, responded and then the last answer. A
  // minute leaves room for more, so a count of 4 shows that polling stopped. After the 404 the
  // list keeps 'responded', as a failed read merges nothing.
  const answers = [ok(ticket), { status: 500 }, ok({ ...ticket, status: 'responded' })]
  const service = installFakeService(apiClient.instance, { 'GET /v1/tickets/t': () => answers.shift() ?? last })
  const cache = openCache()
  const leave = new QueryObserver(cache, ticketQuery('t')).subscribe(() => {})
  await vi.advanceTimersByTimeAsync(60_000)
  leave()
  expect(service.count('GET /v1/tickets/t')).toBe(4)
  expect(cache.getQueryData(ticketsQuery.queryKey)?.map(({ status }) => status)).toEqual([listed])
})

test('a poll that began before a reply does not take it away', async () => {
  const replied = { ...ticket, responses: [{ id: 'r', message: 'c', createdAt: at, isAdminResponse: false }] }
  // Replaced by the resolver of the waiting request, so that the test decides when the poll is
  // answered.
  let answerPoll = (_: FakeAnswer) => {}
  installFakeService(apiClient.instance, {
    'GET /v1/tickets/t': () =>
      new Promise((resolve) => {
        answerPoll = resolve
      }),
    'POST /v1/tickets/t/respond': () => ok(replied),
  })
  const cache = openCache()
  const poll = cache.prefetchQuery(ticketQuery('t'))
  // The order is the point: the poll is under way, the reply is stored, and only then does the
  // poll's older answer arrive with another status.
  await new MutationObserver(cache, respondTicketMutation).mutate({ ticketId: 't', message: 'c' })
  answerPoll(ok({ ...ticket, status: 'responded' }))
  await poll
  // One turn of the event loop lets work set off by the late answer finish before the cache is
  // read.
  await new Promise((resolve) => setTimeout(resolve))
  expect(cache.getQueryData(ticketQuery('t').queryKey)).toEqual(replied)
  expect(cache.getQueryData(ticketsQuery.queryKey)?.[0]?.status).toBe('open')
})

test('after an answer without a ticket the list is read again, also when a poll came between', async () => {
  installFakeService(apiClient.instance, {
    'POST /v1/tickets': () => ok(),
    'GET /v1/tickets/t': () => ok(ticket),
    'GET /v1/tickets': () => ok([ticket, { ...ticket, id: 'stored' }]),
  })
  const cache = openCache()
  await expect(new MutationObserver(cache, createTicketMutation).mutate(ticket)).rejects.toThrow('EMPTY_TICKET')
  // The poll writes its ticket into a list already marked stale. Had that made the list look
  // fresh, the next fetch would return the one cached ticket instead of asking for two.
  await cache.fetchQuery(ticketQuery('t'))
  expect(await cache.fetchQuery(ticketsQuery)).toHaveLength(2)
})

test('offline a ticket fails at once: what is looked up ahead of it is not asked for again', async () => {
  const service = installFakeService(apiClient.instance, { 'GET /v1/tickets': () => 'lost' })
  onlineManager.setOnline(false)
  // The mutation rejects after its onError has finished, so the count also covers any reading that
  // follows the failure.
  await expect(new MutationObserver(openCache(), createTicketMutation).mutate(ticket)).rejects.toThrow()
  expect(service.count('GET /v1/tickets')).toBe(1)
})
