/*
 * Binds a general text input to one form field: `useFieldBinding` supplies the props of the frame
 * and of the input, and the remaining options go straight to `Input`.
 */
import type { HTMLInputTypeAttribute, ReactNode } from 'react'
import type { FieldValues } from 'react-hook-form'
import { Field } from './Field'
import { Input, type InputProps } from './Input'
import { type BoundFieldProps, useFieldBinding } from './use-field-binding'

export interface TextFieldProps<Values extends FieldValues, Output>
  extends BoundFieldProps<Values, Output>,
    Pick<
      InputProps,
      | 'placeholder'
      | 'disabled'
      | 'readOnly'
      | 'autoFocus'
      | 'inputMode'
      | 'autoComplete'
      | 'maxLength'
      | 'dir'
      | 'inputClassName'
      | 'postfix'
      | 'persianDigits'
      | 'loading'
    > {
  showLabel?: boolean
  required?: boolean
  hint?: ReactNode
  /**
   * With 'number', `Input` renders a text field with a decimal keyboard.
   */
  type?: HTMLInputTypeAttribute
  onBlur?: () => void
}

export function TextField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  showLabel,
  required,
  hint,
  type = 'text',
  onBlur,
  ...rest
}: TextFieldProps<Values, Output>) {
  const { frame, input } = useFieldBinding({ control, name, label, showLabel, hint, onBlur })
  // `input` is spread after `rest`, so the bound props win over an option of the same name.
  return (
    <Field {...frame} required={required}>
      <Input {...rest} {...input} type={type} />
    </Field>
  )
}
