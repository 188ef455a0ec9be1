import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../Button'
import type { PendingWrite } from '../press/pending-write'
import { ResponsiveDrawer } from './ResponsiveDrawer'
import { useFocusAfterRefusal } from './use-focus-after-refusal'

export interface ConfirmSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: ReactNode
  description?: ReactNode
  confirmLabel: string
  cancelLabel?: string
  busyLabel?: string
  /** Red unless the step can be undone. */
  variant?: 'destructive' | 'warning' | 'default'
  /** What the answer sends, or null where it sends nothing. "Cancel" takes it back while it waits for the connection. */
  write: PendingWrite | null
  /** The sheet can't be dismissed while its write runs. One that only waits holds nobody. */
  locksWhileRunning?: boolean
  /** For a question that needs something typed or ticked first. */
  confirmDisabled?: boolean
  /** What has been picked, above the buttons: it stays in view while the sheet scrolls. */
  picked?: ReactNode
  /** The sheet stays open: the caller closes it once the thing is done. */
  onConfirm: () => void
  children?: ReactNode
}

/** Asks once more before something final. */
export function ConfirmSheet({
  confirmLabel,
  cancelLabel,
  busyLabel,
  variant = 'destructive',
  write,
  locksWhileRunning = false,
  confirmDisabled = false,
  picked,
  onConfirm,
  ...sheet
}: ConfirmSheetProps) {
  const { t } = useTranslation('common')
  const [isBusy, isRunning] = [write?.isPending === true, write?.isRunning === true]
  const noteFocus = useFocusAfterRefusal({ open: sheet.open, isBusy })
  const confirm = () => {
    // On its way out the sheet still takes taps.
    if (!sheet.open) return
    noteFocus()
    onConfirm()
  }
  const giveUp = () => {
    write?.withdraw()
    sheet.onOpenChange(false)
  }
  return (
    <ResponsiveDrawer
      {...sheet}
      dismissible={!(locksWhileRunning && isRunning)}
      footer={
        <div className="flex w-full flex-col gap-3">
          {picked && <p className="text-center text-caption text-ink-2">{picked}</p>}
          {/* Two halves, until a label needs more: then one above the other. */}
          <div className="flex flex-wrap-reverse gap-2 *:min-w-fit *:flex-1">
            <Button type="button" variant="outline" disabled={isRunning} onClick={giveUp}>
              {cancelLabel ?? t('actions.cancel')}
            </Button>
            <Button
              type="button"
              variant={variant}
              onClick={confirm}
              disabled={confirmDisabled}
              loading={isBusy}
              busyLabel={busyLabel}
            >
              {confirmLabel}
            </Button>
          </div>
        </div>
      }
    />
  )
}
