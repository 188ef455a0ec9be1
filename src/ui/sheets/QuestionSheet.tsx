import type { MouseEvent, ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button, type ButtonProps } from '../Button'
import { giveUp, type PendingWrite } from '../press/pending-write'
import { ResponsiveDrawer, type ResponsiveDrawerProps } from './ResponsiveDrawer'
import { useFocusAfterRefusal } from './use-focus-after-refusal'

export interface QuestionSheetProps extends Omit<ResponsiveDrawerProps, 'footer' | 'dismissible'> {
  /** What the answer sends, or null where it sends nothing. "Cancel" takes it back while it waits for the connection. */
  write: PendingWrite | null
  /** The button that answers. */
  answer: ButtonProps
  /** Books or removes for good: on a slow phone it takes no tap that was meant for the page. */
  isFinal?: boolean
  cancelLabel?: string
  /** The sheet can't be dismissed while its write runs. One that only waits holds nobody. */
  locksWhileRunning?: boolean
  /** Stays in view while the sheet scrolls. */
  aboveButtons?: ReactNode
}

/** What every sheet shares that is either answered or given up. The caller closes it once the thing is done. */
export function QuestionSheet({
  write,
  answer,
  isFinal = answer.variant === 'destructive',
  cancelLabel,
  locksWhileRunning = false,
  aboveButtons,
  ...sheet
}: QuestionSheetProps) {
  const { t } = useTranslation('common')
  const [isBusy, isRunning] = [write?.isPending === true, write?.isRunning === true]
  const noteFocus = useFocusAfterRefusal({ open: sheet.open, isBusy })
  const press = (event: MouseEvent<HTMLButtonElement>) => {
    noteFocus()
    answer.onClick?.(event)
  }
  const cancel = () => {
    giveUp(write)
    sheet.onOpenChange(false)
  }
  return (
    <ResponsiveDrawer
      {...sheet}
      dismissible={!(locksWhileRunning && isRunning)}
      footer={
        <div className="flex w-full flex-col gap-3">
          {aboveButtons && <div className="text-center text-caption text-ink-2">{aboveButtons}</div>}
          {/* Two halves, until a label needs more: then one above the other. */}
          <div className="flex flex-wrap-reverse gap-2 *:min-w-fit *:flex-1">
            <Button type="button" variant="outline" disabled={isRunning} onClick={cancel}>
              {cancelLabel ?? t('actions.cancel')}
            </Button>
            <Button type="button" data-final={isFinal || undefined} {...answer} loading={isBusy} onClick={press} />
          </div>
        </div>
      }
    />
  )
}
