import { expect, test } from 'vitest'
import { ALL_STAFF, computeStaffAssignmentChanges, deriveInitialStaffSelection } from './staff-assignments'

const member = (id: string, ...held: string[]) => ({ id, assignedServices: held.map((id) => ({ id, name: id })) })
const team = [member('sara', 'dry', 'cut', 'gel'), member('mina', 'dry')]
const only = (...assignedStaffIds: string[]) => ({ staffMode: 'specific' as const, assignedStaffIds })

test('only who gains or loses the service gets a new list, with all else in its order', () => {
  expect(computeStaffAssignmentChanges(team, 'dry', ALL_STAFF)).toEqual([])
  expect(computeStaffAssignmentChanges(team, 'cut', only('sara', 'gone'))).toEqual([])
  expect(computeStaffAssignmentChanges(team, 'cut', only('mina'))).toEqual([
    { personnelId: 'sara', serviceIds: ['dry', 'gel'] },
    { personnelId: 'mina', serviceIds: ['dry', 'cut'] },
  ])
})

test("a service of everybody or of nobody opens as everybody's", () => {
  const opened = ['dry', 'new', 'cut'].map((id) => deriveInitialStaffSelection(team, id))
  expect(opened).toEqual([ALL_STAFF, ALL_STAFF, only('sara')])
})
