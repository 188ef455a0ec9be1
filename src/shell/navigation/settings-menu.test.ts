/*
 * Holds the menu's rights against the route rules: no entry may show to somebody whom its page
 * would turn away.
 */
import { expect, test } from 'vitest'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { findRoutePermissionRule, hasAnyPermission } from '../places/route-permissions'
import { getVisibleSectionItems, SETTINGS_MENU_SECTIONS, SUPPORT_SECTIONS } from './settings-menu'

test('whoever sees an entry may open its page', () => {
  // One right at a time, and first none, so that an entry can't hide behind a second right.
  const leadingNowhere = [undefined, ...Object.values(PERMISSIONS)].flatMap((held) => {
    const holds = (code: string) => code === held
    return [...SETTINGS_MENU_SECTIONS, ...SUPPORT_SECTIONS]
      .flatMap((section) => getVisibleSectionItems(section, holds))
      .filter(({ action }) => {
        // Entries that are no route, and routes without a rule, count as reachable.
        const rule = action.type === 'route' && findRoutePermissionRule(action.path)
        return rule && !hasAnyPermission(rule.permission, holds)
      })
      .map(({ titleKey }) => `${titleKey} with ${held ?? 'no right'}`)
  })
  expect(leadingNowhere).toEqual([])
})
