import { type ReactNode, type SubmitEvent, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../Button'
import type { PendingWrite } from '../press/pending-write'
import { ResponsiveDrawer, type ResponsiveDrawerProps } from './ResponsiveDrawer'
import { useFocusAfterRefusal } from './use-focus-after-refusal'

interface FormSheetProps extends Omit<ResponsiveDrawerProps, 'footer' | 'dismissible'> {
  /** What the form sends. "Cancel" takes it back while it waits for the connection. */
  write: PendingWrite
  onSubmit: (event: SubmitEvent) => void
  submitLabel: string
  /** Red for what can't be undone. */
  submitVariant?: 'default' | 'destructive'
  cancelLabel?: string
  busyLabel?: string
  /** There is something to send. */
  canSubmit?: boolean
  children: ReactNode
}

/** A sheet that asks for something and sends it. The caller closes it once that is done. */
export function FormSheet({
  write,
  onSubmit,
  submitLabel,
  submitVariant,
  cancelLabel,
  busyLabel,
  canSubmit = true,
  children,
  ...sheet
}: FormSheetProps) {
  const { t } = useTranslation('common')
  const formId = useId()
  const noteFocus = useFocusAfterRefusal({ open: sheet.open, isBusy: write.isPending })
  const giveUp = () => {
    write.withdraw()
    sheet.onOpenChange(false)
  }
  const submit = (event: SubmitEvent) => {
    event.preventDefault()
    // On its way out the sheet still takes taps.
    if (!sheet.open) return
    noteFocus()
    onSubmit(event)
  }
  return (
    <ResponsiveDrawer
      {...sheet}
      dismissible={!write.isRunning}
      footer={
        // Two halves, until what a busy button says needs more.
        <div className="flex w-full flex-wrap-reverse gap-2 *:min-w-fit *:flex-1">
          <Button type="button" variant="outline" disabled={write.isRunning} onClick={giveUp}>
            {cancelLabel ?? t('actions.cancel')}
          </Button>
          <Button
            type="submit"
            form={formId}
            variant={submitVariant}
            disabled={!canSubmit}
            loading={write.isPending}
            busyLabel={busyLabel}
          >
            {submitLabel}
          </Button>
        </div>
      }
    >
      <form id={formId} noValidate onSubmit={submit} className="pt-1">
        {children}
      </form>
    </ResponsiveDrawer>
  )
}
