/*
 * Checks the pure functions that turn a form's staff choice into changes by member, and those
 * changes into whole new lists. No request is made; small made-up teams go in and plain objects
 * are compared.
 */
import { expect, test } from 'vitest'
import {
  ALL_STAFF,
  computeStaffAssignmentChanges,
  deriveInitialStaffSelection,
  lacksStaff,
  toStaffChange,
} from './staff-assignments'

const member = (id: string, ...held: string[]) => ({ id, assignedServices: held.map((id) => ({ id, name: id })) })
/**
 * Both hold 'dry', only sara holds 'cut', and nobody holds 'new': the three cases that the tests
 * tell apart.
 */
const team = [member('sara', 'dry', 'cut', 'gel'), member('mina', 'dry')]
const only = (...assignedStaffIds: string[]) => ({ staffMode: 'specific' as const, assignedStaffIds })

// In the second row 'gone' is not on the team, so it yields no entry, and sara already performs
// 'cut': nothing changes.
test.each([
  ['dry', ALL_STAFF, {}],
  ['cut', only('sara', 'gone'), {}],
  ['cut', only('mina'), { sara: false, mina: true }],
  ['new', ALL_STAFF, { sara: true, mina: true }],
])('only who gains or loses the service is changed: %s for %j', (serviceId, selection, change) => {
  expect(toStaffChange(team, serviceId, selection)).toEqual(change)
})

test('a change is laid over the lists as they are by then, with all else in its order', () => {
  const change = { sara: false, mina: true }
  // By now mina has 'cut' already and elham isn't named in the change, so sara's list alone is
  // sent, with her newer 'wax' kept.
  const now = [member('sara', 'dry', 'cut', 'gel', 'wax'), member('mina', 'cut'), member('elham', 'cut')]
  expect(computeStaffAssignmentChanges(now, 'cut', change)).toEqual([
    { personnelId: 'sara', serviceIds: ['dry', 'gel', 'wax'] },
  ])
  expect(computeStaffAssignmentChanges(team, 'cut', change)).toContainEqual({
    personnelId: 'mina',
    serviceIds: ['dry', 'cut'],
  })
})

test("a service of everybody or of nobody opens as everybody's", () => {
  const opened = ['dry', 'new', 'cut'].map((id) => deriveInitialStaffSelection(team, id))
  expect(opened).toEqual([ALL_STAFF, ALL_STAFF, only('sara')])
  // The change under way outweighs the lists: sara still holds 'cut' in them, yet only mina is
  // selected.
  expect(deriveInitialStaffSelection(team, 'cut', { sara: false, mina: true })).toEqual(only('mina'))
})

test('a service lacks staff where nobody on the team performs it', () => {
  expect(['dry', 'cut', 'new'].map((id) => lacksStaff(team, id))).toEqual([false, false, true])
  // An empty team lacks nobody, hence false.
  expect([lacksStaff([member('sara')], 'new'), lacksStaff([], 'new')]).toEqual([true, false])
})
