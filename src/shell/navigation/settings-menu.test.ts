import { expect, test } from 'vitest'
import { findRoutePermissionRule, hasAnyPermission } from '../places/route-permissions'
import { canSeeMenuItem, getSettingsMenuItems, SETTINGS_MENU_ITEMS, type SettingsMenuKey } from './settings-menu'

const isMenuKey = (key: string): key is SettingsMenuKey => key in SETTINGS_MENU_ITEMS

test('whoever sees an entry may open its page', () => {
  const items = getSettingsMenuItems(Object.keys(SETTINGS_MENU_ITEMS).filter(isMenuKey))
  const leadingNowhere = items.flatMap((item) => {
    if (item.action.type !== 'route' && item.action.type !== 'hub') return []
    const rule = findRoutePermissionRule(item.action.path)
    if (!rule) return []
    // Members who hold just enough to see the entry.
    const members = item.anyPermissions?.map((code) => [code]) ?? [item.permission ? [item.permission] : []]
    const refused = members.filter((codes) => {
      const holds = (code: string) => codes.some((held) => held === code)
      return canSeeMenuItem(item, holds) && !hasAnyPermission(rule.permission, holds)
    })
    return refused.map((codes) => `${item.id} with ${codes.join() || 'no right'}`)
  })
  expect(leadingNowhere).toEqual([])
  expect(items.length).toBeGreaterThan(20)
})
