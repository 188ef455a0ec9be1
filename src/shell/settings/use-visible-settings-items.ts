/*
 * Narrows a list of menu entries to those the current permissions allow, in their given order and
 * as a new array.
 */
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { canSeeMenuItem, type SettingsMenuItem } from '../navigation/settings-menu'

export function useVisibleSettingsItems(items: readonly SettingsMenuItem[]): SettingsMenuItem[] {
  const { hasPermission } = usePermissions()
  return items.filter((item) => canSeeMenuItem(item, hasPermission))
}
