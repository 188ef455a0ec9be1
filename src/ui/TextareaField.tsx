/*
 * Binds a multi-line text box to a react-hook-form field, with a label and a caption around it.
 * The form holds the value, and its error colours the box and takes the hint's place in the
 * caption.
 */
import type { ReactNode } from 'react'
import { type FieldValues, useController } from 'react-hook-form'
import { Field } from './Field'
import { Textarea } from './Textarea'
import type { BoundFieldProps } from './TextField'

export interface TextareaFieldProps<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  label: string
  /**
   * When false, the label moves to aria-label, so the box keeps its name.
   */
  showLabel?: boolean
  placeholder?: string
  disabled?: boolean
  rows?: number
  maxLength?: number
  hint?: ReactNode
  loading?: boolean
  /**
   * Called after the form's own blur handler, which it adds to and doesn't replace.
   */
  onBlur?: () => void
}

export function TextareaField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  showLabel = true,
  rows = 3,
  hint,
  onBlur,
  ...textarea
}: TextareaFieldProps<Values, Output>) {
  const { field, fieldState } = useController({ control, name })
  const { error } = fieldState
  return (
    <Field label={showLabel && label} error={Boolean(error)} caption={error?.message ?? hint}>
      <Textarea
        {...textarea}
        ref={field.ref}
        name={field.name}
        value={field.value ?? ''}
        rows={rows}
        error={Boolean(error)}
        aria-label={showLabel ? undefined : label}
        onChange={field.onChange}
        onBlur={() => {
          field.onBlur()
          onBlur?.()
        }}
      />
    </Field>
  )
}
