/*
 * Runs the action rules for one visit against three fixed moments and different sets of rights.
 * The sample visit starts at 06:30 and ends at 07:30 UTC, so the three constants fall before,
 * within and after it. Results are joined into one sorted string, which lets a table row state the
 * full set of actions, not just a part of it.
 */
import { expect, test } from 'vitest'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { getAllowedAppointmentActions, hasPrimaryAppointmentActions } from './appointment-status-transitions'
import { sampleVisit } from './sample-visit'

const BEFORE = new Date('2026-03-10T06:00:00Z')
const DURING = new Date('2026-03-10T07:00:00Z')
const AFTER = new Date('2026-03-10T08:00:00Z')

/**
 * The customer is null unless a caller passes one, which keeps call_customer and view_customer out
 * of the status table. Sorting makes the comparison independent of the order in which actions were
 * added.
 */
const askAll = (changes: Partial<Appointment>, now: Date, hasPermission = (_code: string) => true) => {
  const visit = sampleVisit({ customer: null, ...changes })
  return [...getAllowedAppointmentActions(visit, { now, hasPermission })].sort().join(' ')
}

test.each<[Partial<Appointment>, before: string, during: string, after: string]>([
  [{ status: 'pending_approval', source: 'online' }, 'confirm reject reschedule', 'confirm reject', 'confirm reject'],
  [{ status: 'pending_approval' }, 'cancel confirm reschedule', 'cancel confirm', 'cancel confirm'],
  [{ status: 'scheduled' }, 'cancel reschedule', 'complete', 'complete'],
  [{ status: 'confirmed' }, 'cancel reschedule', 'complete no_show', 'complete no_show'],
  [{ status: 'awaiting_deposit' }, '', '', ''],
  [{ status: 'completed', completionSource: 'automatic' }, 'complete', 'complete', 'complete'],
  [{ status: 'completed', completionSource: 'manual' }, '', '', ''],
  [{ status: 'cancelled' }, '', '', ''],
  [{ status: 'rejected' }, '', '', ''],
  [{ status: 'no_show' }, '', '', ''],
])('%o allows [%s] before, [%s] during and [%s] after the visit', (changes, before, during, after) => {
  expect([BEFORE, DURING, AFTER].map((now) => askAll(changes, now))).toEqual([before, during, after])
})

test('a member sees only what their rights allow; calling and looking up the customer need none', () => {
  const { customer } = sampleVisit()
  // Grants exactly one right, so whatever else appears in the result needs no right at all.
  const only = (right: string) => (code: string) => code === right
  expect(askAll({ customer }, DURING, only('appointment.complete'))).toBe(
    'call_customer complete no_show view_customer',
  )
  expect(askAll({ customer }, BEFORE, only('appointment.update'))).toBe('call_customer reschedule view_customer')
  const withoutRights = getAllowedAppointmentActions(sampleVisit(), { now: BEFORE, hasPermission: () => false })
  expect([...withoutRights]).toEqual(['call_customer', 'view_customer'])
  expect(hasPrimaryAppointmentActions(withoutRights)).toBe(false)
  // A phone of blanks is trimmed to nothing and gives no call_customer, while the id alone still
  // gives view_customer.
  expect(askAll({ customer: { id: 'c', name: 'سارا', phone: ' ' } }, BEFORE, () => false)).toBe('view_customer')
})
