/*
 * Binds a one-line input to a react-hook-form field and puts a label and a caption around it. The
 * form owns the value: useController supplies it with its handlers, and the error it reports
 * colours both Field and Input.
 */
import type { HTMLInputTypeAttribute, ReactNode } from 'react'
import { type Control, type FieldPath, type FieldValues, useController } from 'react-hook-form'
import { Field } from './Field'
import { Input, type InputProps } from './Input'

/** What every field that is bound to a form takes. */
export interface BoundFieldProps<Values extends FieldValues, Output> {
  /**
   * Output is what the form yields on submit, which may differ from the values it edits.
   */
  control: Control<Values, unknown, Output>
  name: FieldPath<Values>
}

export interface TextFieldProps<Values extends FieldValues, Output>
  extends BoundFieldProps<Values, Output>,
    Pick<
      InputProps,
      | 'placeholder'
      | 'disabled'
      | 'autoFocus'
      | 'inputMode'
      | 'autoComplete'
      | 'maxLength'
      | 'dir'
      | 'postfix'
      | 'loading'
    > {
  label: string
  /** False: the label is only told to assistive technology. */
  showLabel?: boolean
  required?: boolean
  /**
   * Gives way to the error's message, and stays when an error has none.
   */
  hint?: ReactNode
  type?: HTMLInputTypeAttribute
  onBlur?: () => void
}

export function TextField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  showLabel = true,
  required,
  hint,
  type = 'text',
  onBlur,
  ...input
}: TextFieldProps<Values, Output>) {
  // An unset value is shown as an empty string, since undefined would make the input uncontrolled.
  const { field, fieldState } = useController({ control, name })
  const { error } = fieldState
  return (
    <Field label={showLabel && label} required={required} error={Boolean(error)} caption={error?.message ?? hint}>
      <Input
        {...input}
        ref={field.ref}
        name={field.name}
        value={field.value ?? ''}
        type={type}
        error={Boolean(error)}
        aria-label={showLabel ? undefined : label}
        onChange={field.onChange}
        onBlur={() => {
          // The form hears of the blur first, then the caller; leaving this call out would keep
          // the field from being marked as touched.
          field.onBlur()
          onBlur?.()
        }}
      />
    </Field>
  )
}
