/*
 * Checks where a visit lies in time, how its status is labelled and coloured at a given moment,
 * and how maintenance suggestions are ranked. Times are written as hours and minutes of one fixed
 * UTC day. The sample visit starts at 06:30 and lasts an hour unless a case overrides its services
 * or booking items, so each expected phase follows from those numbers.
 */
import { expect, test } from 'vitest'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import {
  getAppointmentDisplayVariant,
  getAppointmentStatusColors,
  getAppointmentStatusLabel,
  getMaintenanceSuggestionStatus,
  sortMaintenanceSuggestions,
} from './appointment-status'
import { sampleVisit } from './sample-visit'
import { getAppointmentPhase, getAppointmentVisitSegments } from './visit-segments'

const at = (time: string) => `2026-03-10T${time}:00.000Z`
/**
 * The start time doubles as the id, so items in one case need different starts to stay distinct.
 */
const item = (start: string, end: string) => ({ id: start, startAt: at(start), endAt: at(end) })
/**
 * Durations may be numbers, numeric strings, null or absent, and the cases below mix these on
 * purpose.
 */
const service = (duration?: number | string | null) => ({ id: 's', name: 'رنگ', duration })

test.each<[string, Partial<Appointment>, { start: string; end: string }]>([
  [
    'ends with the item that starts last, not with the one that ends last',
    { booking_items: [item('10:30', '11:00'), null, item('10:00', '12:00')] },
    { start: '10:00', end: '11:00' },
  ],
  [
    'is placed by its booking item, not by its services',
    { booking_items: [item('08:00', '08:20')] },
    { start: '08:00', end: '08:20' },
  ],
  [
    'lasts as long as its services when no item says more',
    { booking_items: [], services: [service(30), service('45.6'), service(-5), service('?'), service(null)] },
    { start: '06:30', end: '07:46' },
  ],
  [
    'reads the single service of older answers',
    { services: [], service: service(20) },
    { start: '06:30', end: '06:50' },
  ],
  ['has no length without services', { services: [] }, { start: '06:30', end: '06:30' }],
])('a visit %s', (_, changes, { start, end }) => {
  expect(getAppointmentVisitSegments(sampleVisit(changes))).toMatchObject({
    displayStart: at(start),
    displayEnd: at(end),
  })
})

test('a visit is upcoming until it starts, in progress until it ends, and never in progress without a length', () => {
  const phaseAt = (time: string, changes?: Partial<Appointment>) =>
    getAppointmentPhase(sampleVisit(changes), new Date(at(time)))
  // The start belongs to the visit and the end doesn't: 06:30 is already in progress, 07:30 is
  // already ended.
  expect([phaseAt('06:29'), phaseAt('06:30'), phaseAt('07:30')]).toEqual(['upcoming', 'in_progress', 'ended'])
  // With start and end both at 06:30 there is no moment in between, so the visit goes straight
  // from upcoming to ended.
  expect(phaseAt('06:30', { services: [] })).toBe('ended')
  // A start that can't be read as a date counts as not yet reached, however late the clock is.
  expect(phaseAt('23:00', { scheduledDate: 'soon' })).toBe('upcoming')
  expect(phaseAt('23:00', { booking_items: [{ id: 'a', startAt: 'soon', endAt: at('07:00') }] })).toBe('upcoming')
})

// The label follows the status alone, while the look of a confirmed or scheduled visit also
// follows the clock: confirmed is normal at 06:00 and neutralDisabled at 08:00.
test.each<[Partial<Appointment>, string, string, string]>([
  [{ status: 'pending_approval' }, '06:00', 'در انتظار تأیید', 'warning'],
  [{ status: 'rejected' }, '06:00', 'رد شده', 'danger'],
  [{ status: 'confirmed' }, '06:00', 'تأیید شده', 'normal'],
  [{ status: 'scheduled' }, '07:00', 'زمان‌بندی شده', 'inProgress'],
  [{ status: 'confirmed' }, '08:00', 'تأیید شده', 'neutralDisabled'],
  [{ status: 'completed', completionSource: 'automatic' }, '08:00', 'تکمیل خودکار', 'neutralDisabled'],
  [{ status: 'completed', completionSource: 'manual' }, '08:00', 'انجام شده', 'neutralDisabled'],
])('%o at %s reads %s and looks %s', (changes, time, label, variant) => {
  expect(getAppointmentDisplayVariant(sampleVisit(changes), new Date(at(time)))).toEqual({ label, variant })
})

test('a status that this build does not know looks like a scheduled visit', () => {
  // Going through JSON puts a status into the visit that the type checker would refuse in a
  // literal.
  const visit: Appointment = JSON.parse(JSON.stringify(sampleVisit()).replace('confirmed', 'postponed'))
  expect(getAppointmentStatusLabel(visit)).toEqual({ label: 'زمان‌بندی شده', variant: 'secondary' })
  expect(getAppointmentStatusColors(visit)).toEqual(getAppointmentStatusColors(sampleVisit({ status: 'scheduled' })))
  // No clock is passed, and the result still doesn't depend on today's date, because an unknown
  // status is given its look without asking for the phase.
  expect(getAppointmentDisplayVariant(visit).variant).toBe('neutralDisabled')
})

test('suggestions that are due come first, the longest wait before the others', () => {
  const suggestions = [
    { isDue: false, daysSinceBaseline: 40 },
    { isDue: true, daysSinceBaseline: 10 },
    { isDue: true, daysSinceBaseline: 30 },
  ]
  expect(sortMaintenanceSuggestions(suggestions).map(({ daysSinceBaseline }) => daysSinceBaseline)).toEqual([
    30, 10, 40,
  ])
  // A future booking outranks being due.
  expect(getMaintenanceSuggestionStatus({ isDue: true, hasFutureMaintenanceAppointment: true })).toBe('booked')
})
