/*
 * Gathers from the session what the panel shows: the tabs that the member's permissions allow, the
 * further sections, and the names of workspace and account. The panel itself reads none of these
 * contexts and gets plain targets.
 */
import { useAuth } from '@/session/account/AuthContext'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { i18n } from '@/texts'
import { type BottomNavLink, getVisibleBottomNavItems } from '../places/bottom-nav-items'
import { NavigationPanel } from './NavigationPanel'
import { type NavigationTarget, useNavigationSections } from './navigation-sections'

const toTarget = ({ path, labelKey, icon }: BottomNavLink): NavigationTarget => ({
  to: path,
  label: i18n.t(labelKey),
  icon,
})

/** What the signed-in member finds in the menu. */
export function NavigationMenu({ onDismiss }: { onDismiss?: () => void }) {
  // A name of blanks falls back as well, since `||` acts on the empty text that `trim` leaves. The
  // workspace name uses `??` and falls back only where it is missing.
  const { user } = useAuth()
  const { businessMeta } = useWorkspace()
  const { hasPermission, isLoading } = usePermissions()
  const tabs = getVisibleBottomNavItems(hasPermission).filter((item) => item.kind !== 'menu')
  // Handed over separately, to become the button at the top. The section below keeps the kind
  // `link` alone, so this target isn't listed there twice.
  const createTab = tabs.find((item) => item.kind === 'create')
  const dailyWork = {
    label: i18n.t('settings:navigation.dailyWork'),
    links: tabs.filter((item) => item.kind === 'link').map(toTarget),
  }
  const sections = [dailyWork, ...useNavigationSections()]
  return (
    <NavigationPanel
      // The links that need no right would move under the pointer when the others come.
      sections={isLoading ? [] : sections}
      createLink={createTab && toTarget(createTab)}
      workspaceName={businessMeta?.name ?? i18n.t('workspace:switcher.menuLabel')}
      accountName={user?.name.trim() || i18n.t('common:userFallback')}
      onDismiss={onDismiss}
    />
  )
}
