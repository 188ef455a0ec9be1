/*
 * Checks that cached lists, details and approvals stay right after a visit is created, changed,
 * confirmed or read. Most tests put data into one shared query client, apply a change directly or
 * through a mutation against a fake service, and look at what the cache then holds or marks as
 * stale. Several let an older answer arrive late, to prove that it can not undo a newer write.
 */
import { MutationObserver, QueryClient } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import {
  appointmentDetailQueryKeys,
  appointmentsQueryKeys,
  approvalsQueryKeys,
  availableSlotsQueryKeys,
  unresolvedAppointmentsKey,
} from '@/session/query-keys'
import type { AppointmentPage } from '@/session/salon/appointments-list.query'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { sampleVisit } from '../visit/sample-visit'
import { confirmAppointmentApprovalMutation, updateAppointmentStatusMutation } from './appointment.mutations'
import {
  applyCreatedAppointmentToCache,
  applyReadAppointmentToCache,
  applyUpdatedAppointmentToCache,
  removePendingApprovalFromCache,
} from './appointment-cache'
import { maintenanceDueQueryKeys } from './maintenance-due.query'
import { maintenanceSuggestionsQueryKeys } from './maintenance-suggestions.query'

/**
 * Local days at UTC+3:30, where midnight is 20:30 UTC of the day before. The end of one day is the
 * start of the next.
 */
const MARCH_10 = { from: '2026-03-09T20:30:00.000Z', to: '2026-03-10T20:30:00.000Z' }
const MARCH_11 = { from: '2026-03-10T20:30:00.000Z', to: '2026-03-11T20:30:00.000Z' }
const other = sampleVisit({ id: 'other' })
const holding = (...items: Appointment[]): AppointmentPage => ({ items, meta: null })

/**
 * Shared by all tests, so it is emptied after each one; otherwise a list left behind would be
 * changed by the next test too.
 */
const cache = new QueryClient()
afterEach(() => cache.clear())

/**
 * Joins the ids in order, so the expectations also say where the new visit stands: 'visit other'
 * means in front.
 */
const idsUnder = (queryKey: readonly unknown[]) =>
  cache
    .getQueryData<AppointmentPage>(queryKey)
    ?.items.map(({ id }) => id)
    .join(' ')

// A new visit is put in front on a first page whose business, customer and day all fit. A list
// without a page number counts as the first page. A later page is left alone, even for the right
// business.
test.each<[string, readonly unknown[], string]>([
  ['the first page of the business', appointmentsQueryKeys.list({ businessId: 'b', limit: 100 }), 'visit other'],
  ['a later page', appointmentsQueryKeys.list({ businessId: 'b', page: 2, limit: 100 }), 'other'],
  ['another business', appointmentsQueryKeys.list({ businessId: 'c', limit: 100 }), 'other'],
  ['its own customer', appointmentsQueryKeys.list({ businessId: 'b', customerId: 'customer' }), 'visit other'],
  ['another customer', appointmentsQueryKeys.list({ businessId: 'b', customerId: 'reza' }), 'other'],
  ['its own day', appointmentsQueryKeys.list({ businessId: 'b', page: 1, ...MARCH_10 }), 'visit other'],
  ['another day', appointmentsQueryKeys.list({ businessId: 'b', page: 1, ...MARCH_11 }), 'other'],
  ['its own day, read whole', appointmentsQueryKeys.whole('b', MARCH_10), 'visit other'],
  ['another day, read whole', appointmentsQueryKeys.whole('b', MARCH_11), 'other'],
])('on the list of %s a new visit leaves', (_, queryKey, expected) => {
  cache.setQueryData(queryKey, holding(other))
  applyCreatedAppointmentToCache(cache, 'b', { success: true, data: sampleVisit() })
  expect(idsUnder(queryKey)).toBe(expected)
})

test('a changed visit is replaced wherever it stands, also on lists that it no longer belongs to', () => {
  // Page 3, which a new visit would not enter: a changed one is replaced where it stands, whatever
  // the page.
  const lastPage = appointmentsQueryKeys.list({ businessId: 'b', page: 3, ...MARCH_10 })
  cache.setQueryData(lastPage, holding(other, sampleVisit()))
  // 06:30 UTC on the 11th lies in the next local day, so the visit no longer fits the list's
  // window. It still stays there in its new form, and keeps its place behind the other one.
  const moved = sampleVisit({ scheduledDate: '2026-03-11T06:30:00.000Z' })
  applyUpdatedAppointmentToCache(cache, 'b', moved)
  expect(cache.getQueryData(lastPage)).toEqual(holding(other, moved))
  expect(cache.getQueryData(appointmentDetailQueryKeys.byId('b', 'visit'))).toEqual(moved)
})

test('a new visit counts, and makes no old list fresh; the lists of its customer and free slots are read anew', () => {
  const first = appointmentsQueryKeys.list({ businessId: 'b', limit: 1 })
  const ofCustomer = [...appointmentsQueryKeys.all, 'customer-all', 'b', 'customer']
  const meta = { page: 1, limit: 1, totalPages: 1, totalItems: 0 }
  // An `updatedAt` of 1 makes the list very old. The write must keep that time, or the list would
  // pass for freshly read and its next reading could be put off.
  cache.setQueryData(first, { items: [], meta }, { updatedAt: 1 })
  cache.setQueryData(ofCustomer, [other])
  cache.setQueryData(availableSlotsQueryKeys.all, [])
  applyCreatedAppointmentToCache(cache, 'b', { success: true, data: sampleVisit() })
  expect(cache.getQueryState(first)).toMatchObject({ data: { meta: { totalItems: 1 } }, dataUpdatedAt: 1 })
  // The customer's full list is marked stale but not edited, so it still holds just the other
  // visit.
  expect(cache.getQueryState(ofCustomer)).toMatchObject({ data: [other], isInvalidated: true })
  expect(cache.getQueryState(availableSlotsQueryKeys.all)?.isInvalidated).toBe(true)
})

test('an answer that was on its way when the visit was written does not bring the old visit back', async () => {
  const queryKey = appointmentsQueryKeys.whole('b', MARCH_10)
  // Filled in by `queryFn`, so the test decides when the server's answer arrives.
  let answer = (_page: AppointmentPage) => {}
  const queryFn = () => new Promise<AppointmentPage>((resolve) => (answer = resolve))
  cache.setQueryData(queryKey, holding(sampleVisit()))
  // The read may be rejected when the write cancels it; the catch keeps that from failing the
  // test.
  const reading = cache.fetchQuery({ queryKey, queryFn }).catch(() => {})
  const cancelled = sampleVisit({ status: 'cancelled' })
  // The order matters: the read is already under way, the write comes next, and the old answer
  // arrives last.
  applyUpdatedAppointmentToCache(cache, 'b', cancelled)
  answer(holding(sampleVisit()))
  await reading
  // The cancelled visit stays, and the list is marked stale because the reading that was cut off
  // still has to be made up for.
  expect(cache.getQueryState(queryKey)).toMatchObject({ data: holding(cancelled), isInvalidated: true })
})

test('a poll that was on its way does not bring an answered booking back', async () => {
  const queryKey = approvalsQueryKeys.pending('b')
  let answer = (_list: object[]) => {}
  cache.setQueryData(queryKey, [{ id: 'visit' }])
  const queryFn = () => new Promise<object[]>((resolve) => (answer = resolve))
  const polling = cache.fetchQuery({ queryKey, queryFn }).catch(() => {})
  // The booking leaves the list while the poll is open; the late answer, which still names it,
  // must not put it back.
  removePendingApprovalFromCache(cache, 'b', 'visit')
  answer([{ id: 'visit' }])
  await polling
  expect(cache.getQueryData(queryKey)).toEqual([])
})

const VISIT = '/v1/business/b/appointments/visit'
const CONFIRM = 'POST /v1/business/b/appointments/approvals/visit/confirm'
const week = appointmentsQueryKeys.whole('b', MARCH_10)

/**
 * The confirmation and the reading after it are answered separately, so each can fail alone. The
 * week holds the visit as pending, and the approvals hold a second booking that must survive.
 */
function confirmOnline(confirmation: FakeAnswer, refresh: FakeAnswer) {
  installFakeService(apiClient.instance, { [CONFIRM]: () => confirmation, [`GET ${VISIT}`]: () => refresh })
  cache.setQueryData(week, holding(sampleVisit({ status: 'pending_approval', source: 'online' })))
  cache.setQueryData(approvalsQueryKeys.pending('b'), [{ id: 'visit' }, { id: 'other' }])
  return new MutationObserver(cache, confirmAppointmentApprovalMutation).mutate({
    businessId: 'b',
    appointmentId: 'visit',
  })
}

const notifications = [{ channel: 'sms', status: 'sent' }]

test.each<[string, FakeAnswer]>([
  ['is read again', ok(sampleVisit())],
  ['can not be read again', 'lost'],
])('a confirmed booking shows as confirmed, also when it %s', async (_, refresh) => {
  // The confirmation's answer carries notifications and no visit, so the status in the week can
  // not come from it. It must read confirmed even when the second request is lost, and that loss
  // must not fail the mutation.
  await expect(confirmOnline(ok({ notifications }), refresh)).resolves.toEqual({ notifications })
  expect(cache.getQueryData<AppointmentPage>(week)?.items[0]?.status).toBe('confirmed')
  expect(cache.getQueryData(approvalsQueryKeys.pending('b'))).toEqual([{ id: 'other' }])
})

test('a confirmation whose answer got lost fails, and the lists are read anew', async () => {
  // A lost answer leaves open whether the server confirmed the booking, so the list has to be read
  // again.
  await expect(confirmOnline('lost', 'lost')).rejects.toThrow()
  expect(cache.getQueryState(week)?.isInvalidated).toBe(true)
})

/**
 * Runs the real mutation options against the shared cache, without a component.
 */
const setStatus = (status: Appointment['status']) =>
  new MutationObserver(cache, updateAppointmentStatusMutation).mutate({
    businessId: 'b',
    appointmentId: 'visit',
    status,
  })

// The visit's own customer goes stale in each case, the customer list for a no-show or a completed
// visit. Suggestions and due rows follow when a visit is completed, or when a follow-up is
// cancelled; cancelling the ordinary 'cut' leaves them fresh.
test.each<[Appointment['status'], string, string]>([
  ['cancelled', 'cut', 'customer'],
  ['no_show', 'cut', 'customer customers'],
  ['completed', 'cut', 'customer customers suggestions due'],
  ['cancelled', 'follow-up', 'customer suggestions due'],
])('a visit that becomes %s (%s) makes stale: %s', async (status, id, expected) => {
  // The order of these entries is the order of the names in the expected strings.
  const keys = Object.entries({
    customer: ['customer', 'b', 'customer'],
    customers: ['business', 'b', 'customers'],
    suggestions: maintenanceSuggestionsQueryKeys.byCustomer('b', 'customer'),
    due: maintenanceDueQueryKeys.list('b', { page: 1 }),
  })
  const services = [{ id, name: id, isMaintenanceService: id === 'follow-up' }]
  installFakeService(apiClient.instance, { [`PATCH ${VISIT}`]: () => ok(sampleVisit({ status, services })) })
  // The content does not matter, but a key without an entry has no state that could be marked
  // stale.
  for (const [, queryKey] of keys) cache.setQueryData(queryKey, {})
  await setStatus(status)
  const stale = keys.filter(([, queryKey]) => cache.getQueryState(queryKey)?.isInvalidated)
  expect(stale.map(([name]) => name).join(' ')).toBe(expected)
})

const unresolved = unresolvedAppointmentsKey('b', MARCH_10)
const unresolvedStatus = () => cache.getQueryData<AppointmentPage>(unresolved)?.items[0]?.status

test('after an outcome that failed, the past visit shows what it really has', async () => {
  installFakeService(apiClient.instance, {
    [`PATCH ${VISIT}`]: () => 'lost',
    [`GET ${VISIT}`]: () => ok(sampleVisit({ status: 'no_show' })),
  })
  // The list starts out as confirmed, the write asks for completed and the server says no-show, so
  // the final value can have come from the new reading alone.
  cache.setQueryData(unresolved, holding(sampleVisit()))
  await expect(setStatus('completed')).rejects.toThrow()
  // The mutation may fail before the visit has been read again, so the test waits for the list to
  // change.
  await vi.waitFor(() => expect(unresolvedStatus()).toBe('no_show'))
})

// The last argument is the time of the reading. The list is from 2000: a visit read at 1000 is
// older and changes nothing, one read at 3000 is newer and replaces the row.
test('a visit that was opened corrects the lists read before it, never those read after it', () => {
  cache.setQueryData(unresolved, holding(sampleVisit()), { updatedAt: 2000 })
  applyReadAppointmentToCache(cache, 'b', sampleVisit({ status: 'scheduled' }), 1000)
  expect(unresolvedStatus()).toBe('confirmed')
  applyReadAppointmentToCache(cache, 'b', sampleVisit({ status: 'completed' }), 3000)
  expect(unresolvedStatus()).toBe('completed')
})
