/*
 * Checks which permission an address asks for, including addresses written in capitals, with a
 * closing slash or with encoded letters, and that a rule with several codes is met by one of them.
 */
import { describe, expect, test } from 'vitest'
import { findRoutePermissionRule, hasAnyPermission } from './route-permissions'

describe('who may open a page', () => {
  test.each([
    ['/customers/create', 'customer.create'],
    ['/customers/list', 'customer.read'],
    ['/customers/feedback/settings', undefined],
    ['/customers/sms-campaigns/new', 'sms.view'],
    ['/appointments/history', 'appointment.read'],
    ['/appointments/create/maintenance', undefined],
    ['/personnel/7', 'personnel.read'],
    ['/personnel/7/access', 'personnel.read'],
    ['/dashboard', undefined],
    // However the address is written, it opens the same page.
    ['/WALLET', 'accounting.view'],
    ['/wallet/', 'accounting.view'],
    ['/%77allet', 'accounting.view'],
  ])('%s asks for %s', (pathname, permission) => {
    // Undefined is also what comes out when no rule is found at all.
    expect(findRoutePermissionRule(pathname)?.permission).toBe(permission)
  })

  test('one of several codes is enough', () => {
    const permission = findRoutePermissionRule('/personnel/invite')?.permission ?? []
    expect(hasAnyPermission(permission, (code) => code === 'staff.manage')).toBe(true)
    // Reading personnel opens "/personnel/7" above, but is not among the codes for inviting.
    expect(hasAnyPermission(permission, (code) => code === 'personnel.read')).toBe(false)
  })
})
