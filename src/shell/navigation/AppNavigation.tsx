import { useLateModule } from '../page/late-module'
import { NavigationDrawer } from './NavigationDrawer'

interface AppNavigationProps {
  /** Beside the page, in place of a drawer over it. */
  pinned: boolean
  open: boolean
  onClose: () => void
  /** Places the focus once the drawer is closed. */
  onCloseAutoFocus: () => void
}

const loadMenu = () => import('./NavigationMenu')

export function AppNavigation({ pinned, open, onClose, onCloseAutoFocus }: AppNavigationProps) {
  const late = useLateModule(loadMenu, { isWanted: pinned || open, onFailure: onClose })
  if (pinned) {
    return (
      <aside className="sticky top-0 h-dvh w-(--sidebar-width) shrink-0 border-line border-e bg-canvas">
        {late && <late.NavigationMenu />}
      </aside>
    )
  }
  return (
    <NavigationDrawer open={open} onClose={onClose} onCloseAutoFocus={onCloseAutoFocus}>
      {late && <late.NavigationMenu onDismiss={onClose} />}
    </NavigationDrawer>
  )
}
