/*
 * Pins down the rules for SMS events and the silence window: which right a key asks for, how an
 * update changes the list, and what a switch sends.
 */
import { expect, test } from 'vitest'
import type { SmsEvent } from '@/shared/lib/api/openapi/records/notifications'
import { applySmsEventUpdate, getSmsEventPermission, toSilenceWindowUpdate } from './sms-event-rules'

// The keys differ in case, separators and position of the telling word, since the pattern may
// match anywhere in a key.
test.each([
  ['appointment_REMINDER_24h', 'reminders'],
  ['customer.birthday', 'reminders'],
  ['inactiveCustomer', 'reminders'],
  ['maintenance_due', 'reminders'],
  ['deactive', 'reminders'],
  ['appointment_confirmation', 'transactional'],
])('%s needs the right to manage %s', (key, kind) => {
  expect(getSmsEventPermission(key)).toBe(`sms.automation.${kind}.manage`)
})

test('the answered event holds; without one the switch stands as asked', () => {
  const event = (key: string): SmsEvent => ({ key, name: key, description: '', template: '', status: 'enabled' })
  const events = [event('a'), event('b')]
  const asked = { eventKey: 'b', isEnabled: false }
  expect(applySmsEventUpdate(events, asked, null)).toEqual([event('a'), { ...event('b'), status: 'disabled' }])
  const answered = { ...event('b'), name: 'renamed' }
  expect(applySmsEventUpdate(events, asked, answered)).toEqual([event('a'), answered])
})

// toStrictEqual also tells a missing key from an undefined one, so switching off must leave the
// hours out altogether.
test('the silence window goes on with its hours, and off by the flag alone', () => {
  expect([true, false].map(toSilenceWindowUpdate)).toStrictEqual([
    { smsSilenceWindowEnabled: true, smsSilenceWindowStart: '22:00', smsSilenceWindowEnd: '08:00' },
    { smsSilenceWindowEnabled: false },
  ])
})
