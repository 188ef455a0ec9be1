/*
 * Draws the three sheets from a single value that names the open one, so no two are open together.
 * The account sheet gives way to the switcher by one change of that value.
 */
import { AccountSheet } from './AccountSheet'
import { NotificationsSheet } from './NotificationsSheet'
import { WorkspaceSwitcherSheet } from './WorkspaceSwitcherSheet'

export type HeaderSheet = 'notifications' | 'account' | 'switcher'

interface HeaderSheetsProps {
  sheet: HeaderSheet | null
  onChange: (sheet: HeaderSheet | null) => void
  unreadCount: number
}

/** What the header's buttons open. */
export function HeaderSheets({ sheet, onChange, unreadCount }: HeaderSheetsProps) {
  const sheetProps = (name: HeaderSheet) => ({
    open: sheet === name,
    // A sheet that closes reports null, one that opens its own name.
    onOpenChange: (open: boolean) => onChange(open ? name : null),
  })
  return (
    <>
      <NotificationsSheet {...sheetProps('notifications')} unreadCount={unreadCount} />
      <AccountSheet {...sheetProps('account')} onSwitchWorkspace={() => onChange('switcher')} />
      <WorkspaceSwitcherSheet {...sheetProps('switcher')} />
    </>
  )
}
