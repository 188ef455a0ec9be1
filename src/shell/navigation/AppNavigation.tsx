import { useAuth } from '@/session/AuthContext'
import { usePermissions } from '@/session/PermissionsContext'
import { useWorkspace } from '@/session/WorkspaceContext'
import { i18n } from '@/texts'
import { type BottomNavLink, getVisibleBottomNavItems } from '../layout/bottom-nav-items'
import { NavigationDrawer } from './NavigationDrawer'
import { NavigationPanel } from './NavigationPanel'
import { type NavigationTarget, useNavigationSections } from './navigation-sections'

interface AppNavigationProps {
  /** Beside the page, in place of a drawer over it. */
  pinned: boolean
  open: boolean
  onClose: () => void
  onCloseAutoFocus: () => void
}

const toTarget = ({ path, labelKey, icon }: BottomNavLink): NavigationTarget => ({
  to: path,
  label: i18n.t(labelKey),
  icon,
})

export function AppNavigation({ pinned, open, onClose, onCloseAutoFocus }: AppNavigationProps) {
  const { user } = useAuth()
  const { businessMeta } = useWorkspace()
  const tabs = getVisibleBottomNavItems(usePermissions().hasPermission).filter((item) => item.kind !== 'menu')
  const createTab = tabs.find((item) => item.kind === 'create')
  const dailyWork = {
    id: 'daily',
    label: i18n.t('settings:navigation.dailyWork'),
    links: tabs.filter((item) => item.kind === 'link').map(toTarget),
  }
  const panel = {
    sections: [dailyWork, ...useNavigationSections()],
    createLink: createTab && toTarget(createTab),
    workspaceName: businessMeta?.name ?? i18n.t('workspace:switcher.menuLabel'),
    accountName: user?.name.trim() || i18n.t('common:userFallback'),
  }
  if (pinned) {
    return (
      <aside className="sticky top-0 h-dvh w-(--sidebar-width) shrink-0 border-line border-e bg-canvas">
        <NavigationPanel {...panel} />
      </aside>
    )
  }
  return (
    <NavigationDrawer open={open} onClose={onClose} onCloseAutoFocus={onCloseAutoFocus}>
      {(closeControl) => <NavigationPanel {...panel} closeControl={closeControl} onDismiss={onClose} />}
    </NavigationDrawer>
  )
}
