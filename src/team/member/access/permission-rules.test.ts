/*
 * Pins down how permission codes depend on each other when they are ticked, and how they become
 * labelled, grouped rows. The comparisons of code lists are exact, so the order of the result
 * counts as well.
 */
import { expect, test } from 'vitest'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import {
  applyPermissionSelection,
  applyPermissionToggle,
  buildPermissionOptions,
  getAccessGroup,
} from './permission-rules'

const ALL = Object.values(PERMISSIONS)

// Granting an update brings its read code, and removing 'sms.view' takes the other SMS code with
// it. Feedback is the exception both ways: its two codes move alone. The last case shows a change
// dropping a code from outside the catalogue.
test.each([
  [[], 'business.settings.update', true, ['business.settings.update', 'business.settings.read']],
  [[], 'feedback.manage', true, ['feedback.manage']],
  [['sms.view', 'sms.automation.reminders.manage', 'staff.read'], 'sms.view', false, ['staff.read']],
  [['sms.view', 'sms.send'], 'sms.send', false, ['sms.view']],
  [['feedback.view', 'feedback.manage'], 'feedback.view', false, ['feedback.manage']],
  [['location.read'], 'sms.view', true, ['sms.view']],
])('from %j, %s set to %s', (current, code, isGranted, result) => {
  expect(applyPermissionToggle(current, code, isGranted, ALL)).toEqual(result)
})

test('a read code that the viewer lacks does not come along', () => {
  expect(applyPermissionToggle([], 'sms.send', true, ['sms.send'])).toEqual(['sms.send'])
})

// Removing 'customer.read' takes 'customer.create' along, then granting 'customer.delete' brings
// the read code back. In the opposite order the read code would be missing at the end.
test('of several changes the removals come first; without any, foreign codes stay', () => {
  const current = ['customer.read', 'customer.create']
  expect(applyPermissionSelection(current, ['customer.create', 'customer.delete'], ALL)).toEqual([
    'customer.delete',
    'customer.read',
  ])
  expect(applyPermissionSelection(['location.read'], ['location.read'], ALL)).toEqual(['location.read'])
})

// A label equal to its key means that no text was found for the code, so the first check expects
// none.
test('every code has a label and a group; one that only the member holds is read-only', () => {
  expect(buildPermissionOptions(ALL, []).filter(({ key, label }) => key === label)).toEqual([])
  expect(buildPermissionOptions(['sms.view'], ['sms.view', 'new.code'])).toMatchObject([
    { key: 'new.code', label: 'new.code', readOnly: true },
    { key: 'sms.view', readOnly: false },
  ])
  expect(['business.settings.read', 'working_hours.read', 'feedback.view'].map(getAccessGroup)).toEqual([
    'settings',
    'team',
    'other',
  ])
})
