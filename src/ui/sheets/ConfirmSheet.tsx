import { QuestionSheet, type QuestionSheetProps } from './QuestionSheet'

interface ConfirmSheetProps extends Omit<QuestionSheetProps, 'answer'> {
  confirmLabel: string
  busyLabel?: string
  /** Red unless the step can be undone. */
  variant?: 'destructive' | 'warning' | 'default'
  /** For a question that needs something typed or ticked first. */
  confirmDisabled?: boolean
  onConfirm: () => void
}

/** Asks once more before something final. */
export function ConfirmSheet({
  confirmLabel,
  busyLabel,
  variant = 'destructive',
  confirmDisabled,
  onConfirm,
  ...sheet
}: ConfirmSheetProps) {
  return (
    <QuestionSheet
      {...sheet}
      answer={{ variant, busyLabel, disabled: confirmDisabled, onClick: () => onConfirm(), children: confirmLabel }}
    />
  )
}
