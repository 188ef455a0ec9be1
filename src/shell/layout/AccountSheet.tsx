/*
 * Draws a bottom sheet with the user and the current business at the top and a menu of rows below.
 * Whether it is open is the parent's state: the close button and the rows that lead to a page
 * report back through `onOpenChange`. The row for switching the business hands over to the parent
 * instead, and the one for signing out just navigates. The wallet's row depends on a permission,
 * the switcher's on the number of businesses.
 */
import {
  ArrowLeftRight,
  ChevronLeft,
  CircleQuestionMark,
  CircleUserRound,
  LogOut,
  type LucideIcon,
  UserRound,
  Wallet,
} from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useWalletBalanceQuery } from '@/session/salon/wallet-balance.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import { Avatar } from '@/ui/Avatar'
import { getInitials } from '@/ui/avatar-choice'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Skeleton } from '@/ui/Skeleton'
import { BottomSheet } from '@/ui/sheets/BottomSheet'
import { AUTH_ROUTES } from '../places/auth-paths'

interface AccountSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * The row calls this without closing the sheet itself, so the parent has to put the switcher in
   * this sheet's place.
   */
  onSwitchWorkspace: () => void
}

/**
 * Holds no state: `close` asks the parent for `open` to become false, and the sheet stays until
 * that comes back as a prop.
 */
export function AccountSheet({ open, onOpenChange, onSwitchWorkspace }: AccountSheetProps) {
  const { t } = useTranslation('common')
  const close = () => onOpenChange(false)
  return (
    <BottomSheet
      open={open}
      onOpenChange={onOpenChange}
      footer={
        <Button variant="outline" className="w-full" onClick={close}>
          {t('close')}
        </Button>
      }
    >
      <AccountHeader />
      <AccountMenu onClose={close} onSwitchWorkspace={onSwitchWorkspace} />
    </BottomSheet>
  )
}

function AccountHeader() {
  const { t } = useTranslation('common')
  const { user, isLoading } = useAuth()
  const { businessMeta } = useWorkspace()
  // A missing user and a name of nothing but spaces both become an empty string. That is why the
  // places below use `||`, which lets an empty name fall through to the icon and to the general
  // label.
  const name = user?.name.trim() ?? ''
  // Without this the general label would stand there for a moment before the name is known.
  if (isLoading) {
    return (
      <div className="flex flex-col gap-2 pb-4">
        <Skeleton className="h-5 w-2/5" />
        <Skeleton className="h-4 w-3/5" />
      </div>
    )
  }
  return (
    <header className="flex items-center gap-3 px-4 pb-4">
      <Avatar
        className="size-12 text-body-2"
        fallback={getInitials(name) || <UserRound aria-hidden className="size-5.5" strokeWidth={1.75} />}
      />
      <div className="min-w-0">
        <h2 className="truncate font-semibold text-title-3">{name || t('userFallback')}</h2>
        {businessMeta && <p className="truncate text-caption text-ink-3">{businessMeta.name}</p>}
      </div>
    </header>
  )
}

/**
 * Builds the rows from the workspace and the permissions. Page rows share the `open` helper;
 * signing out replaces the history entry, so that back doesn't return to the page that was left.
 */
function AccountMenu({ onClose, onSwitchWorkspace }: { onClose: () => void; onSwitchWorkspace: () => void }) {
  const { t } = useTranslation(['common', 'settings', 'wallet', 'workspace'])
  const navigate = useNavigate()
  const { currentBusinessId, businessList } = useWorkspace()
  // The hook runs whatever the permission says, as hooks can't be called conditionally;
  // `canSeeWallet` decides about the row alone. Until the balance is there, the row shows without
  // its `meta`. A balance of 0 is still written, since the test is on the wallet object and not on
  // the number.
  const { data: wallet } = useWalletBalanceQuery({ businessId: currentBusinessId ?? '' })
  const canSeeWallet = useHasPermission(PERMISSIONS.ACCOUNTING_VIEW)
  // Returns a handler instead of navigating: `open('/wallet')` runs while drawing, the inner
  // function at the press.
  const open = (path: string) => () => {
    navigate(path)
    onClose()
  }
  // With a single business there is nothing to switch to, so that row takes two or more.
  return (
    <div className="flex flex-col gap-3">
      <Card className="divide-y divide-hairline overflow-hidden">
        {canSeeWallet && (
          <AccountMenuRow
            icon={Wallet}
            label={t('wallet:title')}
            meta={wallet && t('wallet:header.menuBalance', { amount: formatNumber(wallet.balance) })}
            onClick={open('/wallet')}
          />
        )}
        {businessList.length > 1 && (
          <AccountMenuRow icon={ArrowLeftRight} label={t('workspace:switcher.menuLabel')} onClick={onSwitchWorkspace} />
        )}
        <AccountMenuRow icon={CircleUserRound} label={t('settings:account')} onClick={open('/profile')} />
        <AccountMenuRow icon={CircleQuestionMark} label={t('settings:support')} onClick={open('/tickets')} />
      </Card>
      <Card className="overflow-hidden">
        <AccountMenuRow
          destructive
          icon={LogOut}
          label={t('logout')}
          onClick={() => navigate(AUTH_ROUTES.logout, { replace: true })}
        />
      </Card>
    </div>
  )
}

interface AccountMenuRowProps {
  icon: LucideIcon
  label: string
  /**
   * Stands at the end of the row and keeps its width, while a long label is cut short. Nothing is
   * drawn for it when it is missing or empty.
   */
  meta?: string
  destructive?: boolean
  onClick: () => void
}

/**
 * A destructive row has no chevron, and its icon takes on the text's danger colour because the
 * grey class is left out. The chevron points left, which is onwards in a right-to-left text, and
 * is turned by 180 degrees where the text runs left to right.
 */
function AccountMenuRow({ icon: Icon, label, meta, destructive = false, onClick }: AccountMenuRowProps) {
  return (
    <button
      type="button"
      onClick={onClick}
      className={joinClassNames(
        'flex min-h-13 w-full items-center gap-3 px-card text-start text-body-2 transition-colors duration-120 focus-ring focus-visible:-outline-offset-2',
        destructive ? 'text-danger active:bg-danger-tint' : 'text-ink hover:bg-canvas active:bg-sunken',
      )}
    >
      <Icon
        aria-hidden
        strokeWidth={1.75}
        className={joinClassNames('size-5 shrink-0', !destructive && 'text-ink-2')}
      />
      <span className="min-w-0 flex-1 truncate">{label}</span>
      {meta && <span className="shrink-0 text-caption text-ink-3">{meta}</span>}
      {!destructive && (
        <ChevronLeft aria-hidden className="size-5 shrink-0 text-icon-faint ltr:rotate-180" strokeWidth={1.75} />
      )}
    </button>
  )
}
