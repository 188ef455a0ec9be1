/*
 * Draws the buttons at the end of the header and holds which sheet is open. An action that the
 * page has put into the store takes the place of the other buttons; without one, workspace pages
 * get support and sign-out, and other pages get notifications and the account, unless there is a
 * way back. The first press on a sheet's button sets `sheet`, which calls for the sheets' code;
 * the button shows a spinner until it has come, and then the sheets are drawn from the same state.
 */
import { Bell, CircleQuestionMark, CircleUserRound, LogOut } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation, useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { Skeleton } from '@/ui/Skeleton'
import { Spinner } from '@/ui/Spinner'
import { useUnreadCount } from '../notifications/header-notifications.query'
import { useHeaderActionStore } from '../page/header-action.store'
import { useLateModule } from '../page/late-module'
import { AUTH_ROUTES, isWorkspacePath } from '../places/auth-paths'
import { TOUR_ANCHORS } from '../places/tour-anchors'
import type { HeaderSheet } from './HeaderSheets'
import { ToolbarButton } from './ToolbarButton'

/**
 * Keeps the sheets out of the header's own code. For that, `HeaderSheet` has to stay a type
 * import, which is gone at run time.
 */
const loadSheets = () => import('./HeaderSheets')

/** True until it is clear whom the buttons would serve. */
function useIsToolbarBusy(): boolean {
  const { isLoading, hasBootstrapConnectionIssue, isDegraded } = useAuth()
  const { status } = useWorkspace()
  // A connection issue keeps the buttons waiting only as long as the session isn't degraded. With
  // both set, that part is false and the other two decide.
  return isLoading || (hasBootstrapConnectionIssue && !isDegraded) || status === 'loading'
}

interface HeaderToolbarProps {
  /** The page has a way back, and needs the room for its title. */
  hideChromeActions: boolean
}

export function HeaderToolbar({ hideChromeActions }: HeaderToolbarProps) {
  const isBusy = useIsToolbarBusy()
  const unreadCount = useUnreadCount()
  // Whether there is an action is all that counts here; `HeaderActionButton` reads the action
  // itself.
  const hasAction = useHeaderActionStore((store) => store.action !== null)
  const isWorkspacePage = isWorkspacePath(useLocation().pathname)
  const [sheet, setSheet] = useState<HeaderSheet | null>(null)
  // Set while drawing, so that React starts over before a sheet is shown for a user or business
  // that isn't settled. It can't loop, because the sheet is null in the next pass. The switcher is
  // exempt and stays open.
  if (isBusy && (sheet === 'notifications' || sheet === 'account')) setSheet(null)
  // Nothing is wanted until a sheet is named. If loading fails, clearing the sheet ends the
  // button's spinner and lets the next press ask again.
  const late = useLateModule(loadSheets, { isWanted: sheet !== null, onFailure: () => setSheet(null) })

  // `late` stays drawn with a null `sheet` too, so a sheet that closes isn't taken away together
  // with its component.
  return (
    <div className="group/toolbar flex shrink-0 items-center gap-1">
      <HeaderActionButton disabled={isBusy} />
      {!hasAction &&
        !hideChromeActions &&
        (isWorkspacePage ? (
          <WorkspacePageButtons disabled={isBusy} />
        ) : (
          <>
            <NotificationsButton
              disabled={isBusy}
              isOpening={!late && sheet === 'notifications'}
              unreadCount={unreadCount}
              onClick={() => setSheet('notifications')}
            />
            <AccountButton
              disabled={isBusy}
              isOpening={!late && sheet === 'account'}
              onClick={() => setSheet('account')}
            />
          </>
        ))}
      {late && <late.HeaderSheets sheet={sheet} onChange={setSheet} unreadCount={unreadCount} />}
    </div>
  )
}

/**
 * Draws nothing when the page offers no action. The button is disabled when either the toolbar or
 * the action itself says so.
 */
function HeaderActionButton({ disabled }: { disabled: boolean }) {
  const action = useHeaderActionStore((store) => store.action)
  if (!action) return null
  const { label, icon: Icon, tourAnchor, onClick } = action
  return (
    <Button
      size="sm"
      data-tour={tourAnchor}
      disabled={disabled || action.disabled}
      onClick={onClick}
      // It ends on the page's text edge; beside the menu's button the title needs the room.
      className="me-2.75 group-not-last/toolbar:me-0"
    >
      {Icon && <Icon aria-hidden />}
      {label}
    </Button>
  )
}

/**
 * `disabled` reaches the support button alone.
 */
function WorkspacePageButtons({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation(['common', 'settings'])
  const navigate = useNavigate()
  return (
    <>
      <ToolbarButton label={t('settings:support')} disabled={disabled} onClick={() => navigate('/tickets')}>
        <CircleQuestionMark />
      </ToolbarButton>
      {/* Signing out needs neither a line nor anything that is still being read. */}
      <ToolbarButton label={t('logout')} onClick={() => navigate(AUTH_ROUTES.logout, { replace: true })}>
        <LogOut />
      </ToolbarButton>
    </>
  )
}

interface SheetButtonProps {
  disabled: boolean
  /** The sheet's code is on its way. */
  isOpening: boolean
  onClick: () => void
}

interface NotificationsButtonProps extends SheetButtonProps {
  unreadCount: number
}

/**
 * The badge lies over the button but takes no presses, so a tap on it still reaches the button. A
 * count of 0 draws none, 9 is written as it is, and 10 or more becomes "۹+", which keeps the badge
 * narrow.
 */
function NotificationsButton({ disabled, isOpening, unreadCount, onClick }: NotificationsButtonProps) {
  const { t } = useTranslation('notifications')
  return (
    <span className="relative" data-tour={TOUR_ANCHORS.dashboardNotifications}>
      <ToolbarButton label={t('title')} disabled={disabled} onClick={onClick}>
        {isOpening ? <Spinner /> : <Bell />}
      </ToolbarButton>
      {unreadCount > 0 && (
        <span className="pointer-events-none absolute end-0.5 top-1 flex h-4.5 min-w-4.5 items-center justify-center rounded-full bg-danger-solid px-1 font-semibold text-micro text-white ring-2 ring-canvas">
          {unreadCount > 9 ? '۹+' : toPersianDigits(unreadCount)}
        </span>
      )}
    </span>
  )
}

/**
 * The placeholder goes before the spinner and the icon while the user is being read. The label is
 * the user's trimmed name, or the general one if that is empty, so the button has a spoken name
 * even then.
 */
function AccountButton({ disabled, isOpening, onClick }: SheetButtonProps) {
  const { t } = useTranslation('common')
  const { user, isLoading } = useAuth()
  return (
    <ToolbarButton
      label={user?.name.trim() || t('userFallback')}
      data-tour={TOUR_ANCHORS.dashboardProfile}
      disabled={disabled}
      onClick={onClick}
    >
      {isLoading && <Skeleton className="size-5.5 rounded-full" />}
      {!isLoading && (isOpening ? <Spinner /> : <CircleUserRound />)}
    </ToolbarButton>
  )
}
