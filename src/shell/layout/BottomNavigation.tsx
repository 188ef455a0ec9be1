/*
 * Draws the bar of tabs at the bottom of the screen from the items that the user's permissions let
 * through. A tab for a page navigates inside a transition and looks pressed until the next page is
 * there; the menu's tab calls the parent, which owns the menu's state. Both kinds are drawn by the
 * same item component, which tells them apart by whether `menuOpen` is given.
 */
import type { LucideIcon } from 'lucide-react'
import { type MouseEvent, startTransition, useOptimistic } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { joinClassNames } from '@/shared/class-names'
import { i18n } from '@/texts'
import { PwaInstallStrip } from '../install/PwaInstallStrip'
import { bottomNavGridColumns, getVisibleBottomNavItems, isBottomNavItemActive } from '../places/bottom-nav-items'
import { TOUR_ANCHORS, type TourAnchor } from '../places/tour-anchors'

interface BottomNavigationProps {
  menuOpen: boolean
  onOpenMenu: (event: MouseEvent<HTMLElement>) => void
}

export function BottomNavigation({ menuOpen, onOpenMenu }: BottomNavigationProps) {
  // Until the permissions are known the list stays empty, but the bar keeps its fixed height, so
  // the page above doesn't move when the tabs come.
  const { hasPermission, isLoading } = usePermissions()
  const { pathname } = useLocation()
  const navigate = useNavigate()
  // A slow phone takes a moment to draw the next page: the tab stays pressed until then.
  const [openingPath, setOpeningPath] = useOptimistic<string | null>(null)
  // The optimistic path lasts as long as this transition. When it settles, `openingPath` falls
  // back to null by itself, so a navigation that fails leaves no tab pressed and nothing has to be
  // reset.
  const open = (path: string) =>
    startTransition(async () => {
      // Belongs inside the transition: set outside of one, an optimistic value doesn't hold.
      setOpeningPath(path)
      // The await keeps the transition pending. Without it the transition would end at once, and
      // the pressed look with it.
      await navigate(path)
    })
  // The tabs that need no right would move under the thumb when the others come.
  const items = isLoading ? [] : getVisibleBottomNavItems(hasPermission)
  return (
    <div className="sticky bottom-0 z-30 border-line border-t bg-surface pb-(--kavendo-bottom-nav-margin) lg:hidden">
      <PwaInstallStrip />
      <nav
        aria-label={i18n.t('settings:navigation.label')}
        className="mx-auto grid h-[calc(var(--kavendo-bottom-nav-height)-1px)] max-w-lg"
        style={{ gridTemplateColumns: `repeat(${bottomNavGridColumns(items.length)}, minmax(0, 1fr))` }}
      >
        {items.map((item) => {
          const shared = { label: i18n.t(item.labelKey), icon: item.icon }
          // The menu has no path to compare with, so its tab is active while the menu is open.
          if (item.kind === 'menu') {
            return (
              <BottomNavigationItem
                key={item.id}
                {...shared}
                active={menuOpen}
                menuOpen={menuOpen}
                onClick={onOpenMenu}
              />
            )
          }
          // Active and opening are separate signs. While the next page loads, the tab of the
          // current path stays active and the pressed one shows as opening, so two tabs can be
          // marked at once.
          return (
            <BottomNavigationItem
              key={item.id}
              {...shared}
              variant={item.kind}
              active={isBottomNavItemActive(pathname, item.path)}
              tourAnchor={item.kind === 'create' ? TOUR_ANCHORS.dashboardNav : undefined}
              isOpening={openingPath === item.path}
              onClick={() => open(item.path)}
            />
          )
        })}
      </nav>
    </div>
  )
}

interface BottomNavigationItemProps {
  label: string
  icon: LucideIcon
  active?: boolean
  isOpening?: boolean
  variant?: 'link' | 'create'
  onClick: (event: MouseEvent<HTMLElement>) => void
  /** Given for the tab that opens the menu, which is no page. */
  menuOpen?: boolean
  /**
   * Marks the button as the place that a tour points at; it is given to the create tab.
   */
  tourAnchor?: TourAnchor
}

/**
 * The create tab keeps its filled icon in every state, so opening it darkens the fill where a link
 * gets a tint. The thicker stroke of 2 is for an active link; the others are drawn with 1.75.
 */
function BottomNavigationItem({
  label,
  icon: Icon,
  active = false,
  isOpening = false,
  variant = 'link',
  onClick,
  menuOpen,
  tourAnchor,
}: BottomNavigationItemProps) {
  // Asks whether the prop was given, not whether it is true: a closed menu passes false and still
  // has to be announced as a button for a dialog, with `aria-expanded` false. For a page's tab it
  // is undefined, and both attributes are left out.
  const isMenu = menuOpen !== undefined
  return (
    <button
      type="button"
      aria-label={label}
      data-tour={tourAnchor}
      aria-haspopup={isMenu ? 'dialog' : undefined}
      aria-expanded={menuOpen}
      aria-current={active && !isMenu ? 'page' : undefined}
      onClick={onClick}
      className={joinClassNames(
        'group/tab flex min-w-0 flex-col items-center justify-center gap-1 text-ink-2 text-micro focus-ring focus-visible:-outline-offset-2',
        variant === 'create' && 'text-ink',
        active && 'font-semibold text-accent-deep',
      )}
    >
      <span
        className={joinClassNames(
          'flex h-7 w-10 items-center justify-center rounded-small transition-[background-color,scale] duration-80 group-active/tab:scale-95 group-active/tab:bg-sunken',
          variant === 'create' && 'bg-accent text-white group-active/tab:bg-accent-pressed',
          isOpening && (variant === 'create' ? 'scale-90 bg-accent-deep' : 'scale-90 bg-accent-tint'),
        )}
      >
        <Icon aria-hidden className="size-5.5" strokeWidth={active && variant === 'link' ? 2 : 1.75} />
      </span>
      <span className="max-w-full truncate px-0.5">{label}</span>
    </button>
  )
}
