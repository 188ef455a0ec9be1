/*
 * Wraps a form in a `QuestionSheet` whose answer button submits it. The caller gives the fields as
 * children and gets the event in `onSubmit`; sending and closing are left to it.
 */
import { type ReactNode, type SubmitEvent, useId } from 'react'
import { QuestionSheet, type QuestionSheetProps } from './QuestionSheet'

/**
 * `locksWhileRunning` can't be passed, as it is set for every form.
 */
interface FormSheetProps extends Omit<QuestionSheetProps, 'answer' | 'locksWhileRunning'> {
  onSubmit: (event: SubmitEvent) => void
  submitLabel: string
  /** Red for what can't be undone. */
  submitVariant?: 'default' | 'destructive'
  busyLabel?: string
  /** There is something to send. */
  canSubmit?: boolean
  children: ReactNode
}

/** A sheet that asks for something and sends it. */
export function FormSheet({
  onSubmit,
  submitLabel,
  submitVariant,
  busyLabel,
  canSubmit = true,
  children,
  ...sheet
}: FormSheetProps) {
  // The button is handed over apart from the form, so the shared id is what ties them together.
  const form = useId()
  const submit = (event: SubmitEvent) => {
    // Comes first, so that the browser doesn't load a page even if `onSubmit` throws.
    event.preventDefault()
    onSubmit(event)
  }
  return (
    <QuestionSheet
      {...sheet}
      locksWhileRunning
      answer={{ type: 'submit', form, variant: submitVariant, busyLabel, disabled: !canSubmit, children: submitLabel }}
    >
      <form id={form} noValidate onSubmit={submit} className="pt-1">
        {children}
      </form>
    </QuestionSheet>
  )
}
