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
const request = { customerId: 'sara', serviceIds: ['cut', 'colour'], scheduledDate: START }
const VISITS = '/v1/business/toranj/appointments'

/** Books as the page does: a second press after a lost answer says so. */
function book(answers: FakeAnswer[], lists: FakeAnswer[]) {
  const service = installFakeService(apiClient.instance, {
    [`POST ${VISITS}`]: () => answers.shift() ?? { status: 500 },
    [`GET ${VISITS}`]: () => lists.shift() ?? { status: 500 },
  })
  const press = (wasUnanswered: boolean) =>
    new MutationObserver(new QueryClient(), createAppointmentMutation('toranj')).mutate({ request, wasUnanswered })
  return { press, service }
}

const stored = { id: 'v1', scheduledDate: START, status: 'confirmed', services: [{ id: 'colour' }, { id: 'cut' }] }

test('a booking whose answer was lost is found in the book, if not at once then by the next press', async () => {
  const visits = ok([{ ...stored, id: 'v0', status: 'cancelled' }, stored])
  const short = book(['lost'], [visits])
  await expect(short.press(false)).resolves.toMatchObject({ data: { id: 'v1' } })
  expect(short.service.count(`POST ${VISITS}`)).toBe(1)

  const long = book(['lost'], ['lost', visits])
  await expect(long.press(false)).rejects.toThrow('Network Error')
  await expect(long.press(true)).resolves.toMatchObject({ data: { id: 'v1' } })
  expect(long.service.count(`POST ${VISITS}`)).toBe(1)
})

test('a booking that never arrived is sent by the next press', async () => {
  const other = { id: 'v2', scheduledDate: START, status: 'confirmed', services: [{ id: 'nails' }] }
  const { press, service } = book(['lost', ok({ id: 'v1' })], [ok([other]), ok([other])])
  await expect(press(false)).rejects.toThrow()
  await expect(press(true)).resolves.toMatchObject({ data: { id: 'v1' } })
  expect(service.count(`POST ${VISITS}`)).toBe(2)
})

test('nothing is sent again while the book cannot say whether the visit is there', async () => {
  const { press, service } = book([ok({ id: 'v1' })], [{ status: 500 }, { status: 403 }])
  await expect(press(true)).rejects.toThrow()
  expect(service.count(`POST ${VISITS}`)).toBe(0)
  // Whoever may not read the book can only try again.
  await expect(press(true)).resolves.toMatchObject({ data: { id: 'v1' } })
})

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
    schedulingConflictSuggestion: START,
  })
  expect(describeFailure(refusal(422, 'APPOINTMENT_DAY_CLOSED')).bookingDiagnostic?.cta).toEqual({
    label: 'ویرایش ساعات کاری',
    to: '/settings/working-hours',
  })
  expect(describeFailure(refusal(422, 'resource_inactive')).bookingDiagnostic).not.toHaveProperty('cta')
  expect(describeFailure(refusal(409, 'APPOINTMENT_SCHEDULING_WRITE_CONFLICT'))).toEqual({ submitError: 'پیام سرویس' })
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
  const book = [day([10, 9, true], [10, 11, false]), day(), day([12, 9, false], [12, 12, true])]
  const load = vi.fn(async () => book.shift() ?? day())
  const tuesdayNoon = new Date(2026, 4, 12, 12)
  await expect(findFirstAvailableSlot(load)).resolves.toMatchObject({
    day: new Date(2026, 4, 12),
    startTime: tuesdayNoon.toISOString(),
  })
  load.mockClear()
  await expect(findFirstAvailableSlot(load)).resolves.toBeNull()
  expect(load).toHaveBeenCalledTimes(21)
})

test('an address opens the page on its day, but never on one that has passed', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 10, 10) })
  const days = ['2026-05-12', new Date(2026, 4, 12).toISOString(), '2026-05-09', '2026-02-30', 'soon', '']
  expect(days.map(readCreateDay)).toEqual(['2026-05-12', '2026-05-12', '2026-05-10', undefined, undefined, undefined])
  for (const beyond of ['9999-12-31', '99999', '+275760-09-13T00:00:00Z', '-000001-01-01T00:00:00Z']) {
    expect(readCreateDay(beyond)).toBe('2026-05-10')
  }
})
