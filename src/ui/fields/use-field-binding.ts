import type { ReactNode } from 'react'
import { type Control, type FieldPath, type FieldValues, useController } from 'react-hook-form'

/** What every field that is bound to a form takes. */
export interface BoundFieldProps<Values extends FieldValues, Output> {
  control: Control<Values, unknown, Output>
  name: FieldPath<Values>
  label: string
}

interface FieldBinding<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  /** False: the label is only told to assistive technology. */
  showLabel?: boolean
  /** Stands under the control until there is a fault to tell. */
  hint?: ReactNode
  onBlur?: () => void
}

/** One field of a form, split into what its frame shows and what its control needs. */
export function useFieldBinding<Values extends FieldValues, Output>({
  control,
  name,
  label,
  showLabel = true,
  hint,
  onBlur,
}: FieldBinding<Values, Output>) {
  const { field, fieldState } = useController({ control, name })
  const message = fieldState.error?.message
  const error = Boolean(fieldState.error)
  return {
    frame: { label: showLabel && label, error, caption: message ?? hint },
    input: {
      ref: field.ref,
      name: field.name,
      value: field.value ?? '',
      error,
      'aria-label': showLabel ? undefined : label,
      onChange: field.onChange,
      onBlur: () => {
        field.onBlur()
        onBlur?.()
      },
    },
  }
}
