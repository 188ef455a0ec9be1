/*
 * Runs the real booking mutation against a fake service that loses the answer to each POST, and
 * lets the lists returned by the GETs decide whether the visit counts as stored. The other cases
 * cover the words for a failure, the search for the first free time and the day read from an
 * address. Several cases pin or move the clock, so real time is restored after each one.
 */
import { MutationObserver, QueryClient } from '@tanstack/react-query'
import { AxiosError, AxiosHeaders } from 'axios'
import { afterEach, expect, test, vi } from 'vitest'
import type { DaySlots } from '@/appointments/free-times/slots'
import { apiClient } from '@/session/api-client'
import { type FakeAnswer, installFakeService, ok } from '@/session/fake-service'
import { i18n } from '@/texts'
import { findFirstAvailableSlot } from '../time/first-slot-search'
import { readCreateDay } from '../use-appointment-create-prefill'
import { describeBookingFailure } from './booking-errors'
import { createAppointmentMutation } from './create-appointment.mutations'

const START = '2026-05-10T08:30:00.000Z'
const request = { serviceIds: ['cut', 'colour'], scheduledDate: START }

let salons = 0
/** Each case has a salon of its own: a booking without an answer is looked for before the next one there. */
function openSalon(readVisits: () => FakeAnswer) {
  const businessId = `salon-${++salons}`
  const visits = `/v1/business/${businessId}/appointments`
  // `readVisits` runs anew for each GET, so a case can show a different book at every look.
  const service = installFakeService(apiClient.instance, {
    [`POST ${visits}`]: () => 'lost',
    [`GET ${visits}`]: readVisits,
  })
  return { businessId, countSent: () => service.count(`POST ${visits}`) }
}

/**
 * The services stand in the reverse order of the request's, so a match also proves that order
 * doesn't count.
 */
const stored = {
  id: 'v1',
  scheduledDate: START,
  status: 'confirmed',
  services: [{ id: 'colour' }, { id: 'cut' }],
  personnel: { id: 'shiva' },
}

test.each<[string, object, string | undefined, string]>([
  ['the same visit', {}, 'shiva', 'fulfilled'],
  ['the same visit with whomever, when no member was named', {}, undefined, 'fulfilled'],
  ['a visit with another member', {}, 'parisa', 'rejected'],
  ['a cancelled visit', { status: 'cancelled' }, 'shiva', 'rejected'],
  ['a visit for other services', { services: [{ id: 'cut' }] }, 'shiva', 'rejected'],
  ['a visit at another time', { scheduledDate: '2026-05-10T09:30:00.000Z' }, 'shiva', 'rejected'],
])('a booking without an answer, after which the book holds %s', async (customerId, difference, personnelId, end) => {
  // The first look finds an empty book, the next one the visit of the case; any further look gets
  // a 500. As the POST has no answer, "fulfilled" can only come from recognising that visit.
  const lists = [ok([]), ok([{ ...stored, ...difference }])]
  const { businessId } = openSalon(() => lists.shift() ?? { status: 500 })
  const booking = new MutationObserver(new QueryClient(), createAppointmentMutation(businessId))
  const [{ status }] = await Promise.allSettled([booking.mutate({ ...request, customerId, personnelId })])
  expect(status).toBe(end)
})

// Each row holds the title, the books seen after the first two looks, the milliseconds between the
// two presses, and the POSTs expected in all. One POST means that the second press was held back
// because the first visit had turned up; two mean that it was sent as well.
test.each<[string, object[][], number, number]>([
  ['the first visit', [[{ ...stored, id: 'old' }, stored]], 6000, 1],
  ['the first visit a second later', [[], [stored]], 0, 1],
  ['only what was there before', [[{ ...stored, id: 'old' }]], 6000, 2],
  ['the first visit cancelled', [[{ ...stored, status: 'cancelled' }]], 6000, 2],
])('a booking without an answer, corrected and sent again, when the book holds %s', async (...row) => {
  // The title doubles as the customer's id.
  const [customerId, books, passed, sent] = row
  // The visit "old" has the same time and services as the first press but is there from the first
  // look, so it must not pass for that booking. The second look is lost like the POST, which
  // leaves the first press undecided.
  const lists = [ok([{ ...stored, id: 'old' }]), 'lost' as const, ...books.map(ok)]
  // Once the lists run out, the last book is shown again.
  const { businessId, countSent } = openSalon(() => lists.shift() ?? ok(books.at(-1)))
  const book = (scheduledDate: string) =>
    new MutationObserver(new QueryClient(), createAppointmentMutation(businessId))
      .mutate({ ...request, customerId, scheduledDate })
      .catch((error: Error) => error.name)
  // Just `Date` is faked: real timers go on, so waits inside the client still end, while the age
  // of the lost booking can be set by hand.
  vi.useFakeTimers({ toFake: ['Date'] })
  await book(START)
  vi.advanceTimersByTime(passed)
  // The second press asks for 09:30 and the visit found is at 08:30, so it is reported as stored
  // before and not as this press's own result.
  expect(await book('2026-05-10T09:30:00.000Z')).toBe(sent === 1 ? 'StoredBeforeError' : 'AxiosError')
  expect(countSent()).toBe(sent)
})

/**
 * An error as axios throws it for an answered request. `more` lands beside the code, which is
 * where a conflict keeps its `details`.
 */
const refusal = (status: number, code: string, more: object = {}) => {
  const config = { headers: new AxiosHeaders() }
  const data = { message: 'پیام سرویس', error: { code, ...more } }
  return new AxiosError('', '', config, null, { status, data, statusText: '', headers: {}, config })
}

test('a failed booking says why, and what helps', () => {
  const describeFailure = (error: unknown) => describeBookingFailure(error, i18n.getFixedT('fa', 'appointments'))
  const details = { suggestedScheduledDate: START }
  expect(describeFailure(refusal(409, 'APPOINTMENT_SCHEDULING_WRITE_CONFLICT', { details }))).toEqual({
    submitError: 'این زمان دیگر در دسترس نیست',
    isTimeRefused: true,
    schedulingConflictSuggestion: START,
  })
  expect(describeFailure(refusal(422, 'APPOINTMENT_DAY_CLOSED')).bookingDiagnostic?.cta).toEqual({
    label: 'ویرایش ساعات کاری',
    to: '/settings/working-hours',
  })
  expect(describeFailure(refusal(422, 'resource_inactive')).bookingDiagnostic).not.toHaveProperty('cta')
  // Without `details` there is no other time to offer: the service's message is shown, and the
  // time still counts as refused.
  expect(describeFailure(refusal(409, 'APPOINTMENT_SCHEDULING_WRITE_CONFLICT'))).toEqual({
    submitError: 'پیام سرویس',
    isTimeRefused: true,
  })
  expect(describeFailure(new AxiosError('timeout', 'ECONNABORTED')).submitError).toMatch(/^اتصال برقرار نیست/)
  expect(describeFailure(new Error('bug'))).toEqual({ submitError: 'ثبت نوبت ناموفق بود' })
})

afterEach(() => void vi.useRealTimers())

test('the first free time is one that is still ahead', async () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 10, 10) })
  const day = (...slots: [date: number, hour: number, isAvailable: boolean][]): DaySlots => ({
    slots: slots.map(([date, hour, isAvailable]) => {
      const startTime = new Date(2026, 4, date, hour).toISOString()
      return { startTime, endTime: startTime, isAvailable }
    }),
    schedulingContext: null,
  })
  // It is 10:00 on the 10th. That day's 9:00 is free but past and its 11:00 is taken, the second
  // day has no slots, and on the 12th 9:00 is taken, which leaves 12:00.
  const book = [day([10, 9, true], [10, 11, false]), day(), day([12, 9, false], [12, 12, true])]
  const load = vi.fn(async () => book.shift() ?? day())
  const tuesdayNoon = new Date(2026, 4, 12, 12)
  await expect(findFirstAvailableSlot(load)).resolves.toMatchObject({
    day: new Date(2026, 4, 12),
    startTime: tuesdayNoon.toISOString(),
  })
  // The book is used up by now, so each load gives a day without slots; after 21 of them the
  // search ends with null instead of an error.
  load.mockClear()
  await expect(findFirstAvailableSlot(load)).resolves.toBeNull()
  expect(load).toHaveBeenCalledTimes(21)
})

test('an address opens the page on its day, but never on one that has passed', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 10, 10) })
  // A day and an instant both give the day's key, a past day gives today, and what is no real
  // date, such as 30 February, gives undefined.
  const days = ['2026-05-12', new Date(2026, 4, 12).toISOString(), '2026-05-09', '2026-02-30', 'soon', '']
  expect(days.map(readCreateDay)).toEqual(['2026-05-12', '2026-05-12', '2026-05-10', undefined, undefined, undefined])
  for (const beyond of ['9999-12-31', '99999', '+275760-09-13T00:00:00Z', '-000001-01-01T00:00:00Z']) {
    expect(readCreateDay(beyond)).toBe('2026-05-10')
  }
})
