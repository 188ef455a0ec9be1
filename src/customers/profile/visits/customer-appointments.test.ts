import { expect, test } from 'vitest'
import { sampleVisit } from '@/appointments/visit/sample-visit'
import { apiClient } from '@/session/api-client'
import { installFakeService } from '@/session/fake-service'
import { HOUR_MS } from '@/shared/time/time-units'
import {
  formatMaintenanceSuggestionSubtitle,
  groupCustomerAppointmentsByDay,
  pageCustomerAppointments,
} from './customer-appointments'
import { fetchAllCustomerAppointments } from './customer-appointments.query'

/** A Monday. */
const NOW = new Date(2026, 4, 11, 10)
const inHours = (hours: number) =>
  sampleVisit({
    id: String(hours),
    scheduledDate: new Date(NOW.getTime() + hours * HOUR_MS).toISOString(),
    booking_items: [],
  })
const ids = (visits: { id: string }[]) => visits.map(({ id }) => id).join(' ')

test('what starts now is upcoming, what has begun is past; the nearest comes first', () => {
  const visits = [5, -0.01, 0, -30].map(inHours)
  expect(ids(pageCustomerAppointments(visits, 'upcoming', 1, NOW).items)).toBe('0 5')
  expect(ids(pageCustomerAppointments(visits, 'past', 1, NOW).items)).toBe('-0.01 -30')
})

test('a page beyond the last is the last', () => {
  const visits = Array.from({ length: 23 }, (_, index) => inHours(index))
  const { items, pagination } = pageCustomerAppointments(visits, 'upcoming', 4, NOW)
  expect([ids(items), pagination]).toEqual(['20 21 22', { page: 3, perPage: 10, totalPages: 3, totalItems: 23 }])
})

test('days are named as people would say them', () => {
  const groups = groupCustomerAppointmentsByDay([24, 2, 1, -24, -48, -72].map(inHours), NOW)
  expect(groups.map(({ label, items }) => `${label}: ${ids(items)}`)).toEqual([
    'فردا: 24',
    'امروز: 2 1',
    'دیروز: -24',
    'شنبه: -48',
    '۱۸ اردیبهشت ۱۴۰۵: -72',
  ])
})

test.each([
  [40, true, false, '۱۰ روز گذشته'],
  [29, true, false, '۰ روز گذشته'],
  [10, false, false, '۲۰ روز تا موعد'],
  [40, true, true, 'نوبت ثبت‌شده'],
])('a follow-up %i days after its visit', (daysSinceBaseline, isDue, hasFutureMaintenanceAppointment, text) => {
  const suggestion = { intervalDays: 30, daysSinceBaseline, isDue, hasFutureMaintenanceAppointment }
  expect(formatMaintenanceSuggestionSubtitle(suggestion)).toBe(text)
})

const range = (from: number, count: number) => Array.from({ length: count }, (_, index) => ({ id: `${from + index}` }))
const pageOf = (page: number, data: object[]) => ({ data, meta: { page, limit: 100, totalPages: 3 } })
const full = range(0, 100)

test.each([
  ['pages that overlap', [pageOf(1, full), pageOf(2, range(99, 100)), pageOf(3, range(199, 1))], 200],
  ['bare lists up to an empty one', [full, []], 100],
  ['the same visits again', [full, full], 'Repeated appointment page'],
  ['another page than was asked for', [pageOf(1, full), pageOf(1, range(100, 100))], 'Repeated appointment page'],
  ['an empty page before the last', [pageOf(1, full), pageOf(2, [])], 'Missing appointment page'],
])('the whole history from %s', async (_, answers: unknown[], outcome) => {
  installFakeService(apiClient.instance, {
    'GET /v1/business/b/appointments': () => ({ status: 200, data: answers.shift() }),
  })
  const found = await fetchAllCustomerAppointments('b', 'sara').then(
    ({ length }) => length,
    ({ message }: Error) => message,
  )
  expect(found).toBe(outcome)
})
