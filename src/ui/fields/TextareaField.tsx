/*
 * Binds a multi-line text control to one field of a form: the binding's `frame` half gives the
 * surrounding field its label, error and caption, and its `input` half drives the textarea.
 */
import type { ReactNode } from 'react'
import type { FieldValues } from 'react-hook-form'
import { Field } from './Field'
import { Textarea } from './Textarea'
import { type BoundFieldProps, useFieldBinding } from './use-field-binding'

export interface TextareaFieldProps<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  showLabel?: boolean
  required?: boolean
  placeholder?: string
  disabled?: boolean
  autoFocus?: boolean
  rows?: number
  maxLength?: number
  hint?: ReactNode
  loading?: boolean
  onBlur?: () => void
}

export function TextareaField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  showLabel,
  required,
  hint,
  onBlur,
  ...rest
}: TextareaFieldProps<Values, Output>) {
  // `onBlur` goes through the binding, which tells the form first; left in `rest`, it would be
  // overridden by `input`.
  const { frame, input } = useFieldBinding({ control, name, label, showLabel, hint, onBlur })
  return (
    <Field {...frame} required={required}>
      <Textarea {...rest} {...input} />
    </Field>
  )
}
