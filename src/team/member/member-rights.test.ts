/*
 * Checks which rights a viewer gets over a colleague, the owner and herself, depending on the
 * permissions she holds. The helpers build a record for a given member id and boil the rights down
 * to a list of names, so that each case fits on one line.
 */
import { expect, test } from 'vitest'
import { getMemberRights } from './member-rights'

const MANAGER = ['staff.manage', 'personnel.update', 'personnel.delete']

function getRights(memberId: string, permissions: string[]) {
  // The viewer is 'me' and the owner is 'owner', so the member id alone decides whether the record
  // is her own, the owner's or a colleague's.
  const personnel = {
    id: 'p',
    businessId: 'b',
    isActive: true,
    createdAt: '',
    member: { id: memberId },
    owner: { id: 'owner' },
  }
  return getMemberRights(personnel, { userId: 'me', permissions })
}

function listRights(memberId: string, permissions: string[]) {
  const rights = getRights(memberId, permissions)
  // Names come out in the order written here, and the expected strings must follow it. With no
  // right held the joined text is empty.
  return Object.entries({
    edit: rights.canUpdatePersonnel,
    access: rights.canManagePermissionKeys,
    toggle: rights.canToggleActiveInGeneral,
    remove: rights.canRemoveInGeneral,
    hours: rights.canEditPersonnelWorkingHours,
    timeOff: rights.canManageBlockedTimes,
  }).flatMap(([name, isHeld]) => (isHeld ? name : []))
}

test.each([
  ['colleague', MANAGER, 'edit access toggle remove hours timeOff'],
  ['colleague', ['staff.manage', 'personnel.update'], 'edit access hours timeOff'],
  ['colleague', ['staff.manage'], 'access'],
  ['colleague', ['personnel.update'], 'access hours timeOff'],
  ['colleague', ['personnel.working_hours.self_manage', 'personnel.blocked_time.self_manage'], ''],
  ['owner', MANAGER, 'edit remove hours timeOff'],
  ['me', MANAGER, 'edit toggle timeOff'],
  ['me', ['personnel.delete', 'personnel.working_hours.self_manage'], 'hours'],
])('on the record of %s, with %j', (memberId, permissions, rights) => {
  expect(listRights(memberId, permissions).join(' ')).toBe(rights)
})

// The viewer holds 'location.read', but the catalogue doesn't list it, so it is missing from what
// she can grant.
test('nobody hands on a right that they lack, or that this app does not know', () => {
  expect(getRights('colleague', ['personnel.assign', 'location.read'])).toMatchObject({
    canAssignServicesPermission: true,
    canReadPermissionKeys: false,
    grantablePermissionKeys: ['personnel.assign'],
  })
})
