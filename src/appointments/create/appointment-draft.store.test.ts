/*
 * Checks the rules of the draft store: which changes drop the chosen slot, which leave it, how
 * many services fit, when a draft is ready and how totals and the end time come about. All tests
 * work on the one store of the module, so each starts from the complete draft that beforeEach
 * builds.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  formatAppointmentEndTime,
  isAppointmentDraftReady,
  sumServiceTotals,
  useAppointmentDraftStore,
} from './appointment-draft.store'

const service = (id: string | number) => ({ id: String(id), name: `خدمت ${id}`, price: 1000, duration: 30 })
const customer = { id: 'c', name: 'سارا', phone: '09121234567' }
const SLOT = '2026-03-10T06:30:00.000Z'
/**
 * Reads the state anew at each call; a result kept in a variable is a snapshot and doesn't follow
 * later changes.
 */
const draft = () => useAppointmentDraftStore.getState()

// The slot has to come last: adding a service or setting another member clears it.
beforeEach(() => {
  draft().reset()
  draft().setCustomer(customer)
  draft().addService(service('cut'))
  draft().setPersonnelId('mina')
  draft().setScheduleSelection('2026-03-10', SLOT)
})

// Setting a cart drops the slot even when it holds the same service as before, unlike the setters
// that compare first.
test.each<[string, () => void]>([
  ['another service', () => draft().addService(service('colour'))],
  ['one service less', () => draft().removeService('cut')],
  ['a new cart', () => draft().setServices([service('cut')])],
  ['any member', () => draft().setPersonnelId('')],
  ['another member', () => draft().setPersonnelId('leila')],
  ['another day', () => draft().setSelectedDate('2026-03-11')],
])('%s drops the chosen slot', (_, change) => {
  change()
  expect(draft().selectedSlotStartAt).toBeNull()
})

test('what does not touch the time keeps the slot, and what changes nothing redraws nothing', () => {
  draft().setCustomer({ ...customer, id: 'd' })
  draft().setNotes('کنار پنجره')
  // The snapshot is compared by identity below: had one of these calls written anything, the store
  // would hold a new object.
  const before = draft()
  before.setCustomer({ ...customer, id: 'd' })
  before.setPersonnelId('mina')
  before.setSelectedDate('2026-03-10')
  before.setScheduleSelection('2026-03-10', SLOT)
  before.removeService('colour')
  expect(before.addService(service('cut'))).toBe(false)
  expect(draft()).toBe(before)
  expect(draft().selectedSlotStartAt).toBe(SLOT)
})

test('a cart holds twenty different services, and emptied it keeps the chosen member', () => {
  // With the two extra copies of 0 the cart gets 27 entries; 25 are distinct, and the first
  // twenty, 0 to 19, stay.
  const many = Array.from({ length: 25 }, (_, index) => service(index))
  draft().setServices([service(0), service(0), ...many])
  expect(draft().services.map(({ id }) => id)).toEqual(many.slice(0, 20).map(({ id }) => id))
  expect(draft().addService(service('more'))).toBe(false)
  draft().setServices([])
  expect(draft()).toMatchObject({ services: [], personnelId: 'mina' })
})

test('a draft is ready when nothing is missing, and any member will do', () => {
  const ready = (changes: object) => isAppointmentDraftReady({ ...draft(), ...changes })
  expect(ready({})).toBe(true)
  expect(ready({ personnelId: '' })).toBe(true)
  for (const missing of [{ customer: { ...customer, id: ' ' } }, { services: [] }, { selectedSlotStartAt: null }]) {
    expect(ready(missing)).toBe(false)
  }
})

test('totals and the end of the visit', () => {
  // A missing price counts as 0, so the sums are 1000 + 0 and 30 + 60.
  expect(sumServiceTotals([service(1), { duration: 60 }])).toEqual({ totalPrice: 1000, totalDurationMinutes: 90 })
  // Built from local parts, with month 2 being March: 10:30 and 90 minutes make 12:00.
  const start = new Date(2026, 2, 10, 10, 30).toISOString()
  expect(formatAppointmentEndTime(start, 90)).toBe('سه‌شنبه ۱۹ اسفند ۱۴۰۴، ۱۲:۰۰')
  expect([formatAppointmentEndTime(start, 0), formatAppointmentEndTime('soon', 90)]).toEqual([null, null])
})
