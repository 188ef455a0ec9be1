/*
 * Checks what each preset grants to a given viewer, and which summary a member's codes lead to.
 * The expected values are built from the presets themselves, so most cases stay valid when a
 * preset gains a code.
 */
import { expect, test } from 'vitest'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import {
  getPresetPermissionKeys,
  isPresetAvailable,
  PERMISSION_PRESET_IDS,
  summarizePermissionAccess,
} from './permission-presets'

const ALL = Object.values(PERMISSIONS)
const receptionist = getPresetPermissionKeys('receptionist', ALL)
const specialist = getPresetPermissionKeys('specialist', ALL)

// 'staff.manage' belongs to neither fixed role, so a viewer with only that code can still offer
// manager, which takes over all she has, and custom, which is offered regardless.
test('a preset holds only what the viewer can give', () => {
  expect(getPresetPermissionKeys('manager', ALL)).toHaveLength(ALL.length)
  expect(getPresetPermissionKeys('custom', ALL)).toEqual([])
  expect(receptionist).toEqual(expect.arrayContaining([...specialist, 'personnel.read']))
  expect(specialist).not.toContain('personnel.read')
  expect(getPresetPermissionKeys('receptionist', ['sms.send', 'staff.manage'])).toEqual(['sms.send'])
  expect(PERMISSION_PRESET_IDS.filter((id) => isPresetAvailable(id, ['staff.manage']))).toEqual(['manager', 'custom'])
})

// When the viewer has just the receptionist's codes, manager and receptionist match alike and
// manager wins by standing first. A custom count includes codes the viewer lacks: 12 specialist
// codes and 2 more give 14.
test.each([
  ['no codes', [], ALL, { kind: 'empty' }],
  ['a preset in any order', [...specialist].reverse(), ALL, { presetId: 'specialist' }],
  ['a preset beside a foreign code', [...receptionist, 'location.read'], ALL, { presetId: 'receptionist' }],
  ['all that the viewer has', receptionist, receptionist, { presetId: 'manager' }],
  ['one code more', [...specialist, 'sms.view', 'location.read'], ALL, { count: specialist.length + 2 }],
  ['nothing that the viewer has', ['sms.view'], ['staff.manage'], { kind: 'custom', count: 1 }],
])('the summary of %s', (_, assigned, grantable, summary) => {
  expect(summarizePermissionAccess(assigned, grantable)).toMatchObject(summary)
})
