/*
 * Lists actions in a drawer with a close button under them. Whether it is open is held by the
 * caller: `open` and `onOpenChange` go through to the drawer untouched, and the close button only
 * calls `onOpenChange(false)`. Pressing a line calls that action's `onPress`, to which nothing is
 * added here.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../Button'
import { ActionList, ActionListItem } from '../lists/ActionList'
import { ResponsiveDrawer } from './ResponsiveDrawer'

export interface SheetAction {
  /**
   * Doubles as the key of the line, so two actions in one sheet need different labels.
   */
  label: string
  icon: LucideIcon
  /**
   * Changes the colours of title and icon only; a question before the step is up to `onPress`.
   */
  isDestructive?: boolean
  isDisabled?: boolean
  onPress: () => void
}

interface ActionSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: ReactNode
  description?: ReactNode
  actions: readonly SheetAction[]
}

/** What can be done with one thing, a line for each. */
export function ActionSheet({ actions, ...sheet }: ActionSheetProps) {
  const { t } = useTranslation('common')
  return (
    <ResponsiveDrawer
      {...sheet}
      // Whoever has pressed Enter twice has not chosen the first line.
      preventOpenAutoFocus
      footer={
        <Button variant="outline" className="w-full" onClick={() => sheet.onOpenChange(false)}>
          {t('close')}
        </Button>
      }
    >
      <ActionList
        items={actions}
        getKey={({ label }) => label}
        containerClassName="-mx-card w-auto"
        renderItem={({ label, icon: Icon, isDestructive, isDisabled, onPress }) => (
          <ActionListItem
            title={label}
            titleClassName={isDestructive ? 'text-danger' : undefined}
            leadingIcon={<Icon aria-hidden />}
            leadingIconColor={isDestructive ? 'destructive' : 'neutral'}
            disabled={isDisabled}
            onClick={onPress}
          />
        )}
      />
    </ResponsiveDrawer>
  )
}
