/*
 * Binds a telephone input to one form field and stores what `readPhone` makes of the text, not the
 * text as typed. `Input` has already normalized the digits by the time the change arrives here.
 */
import type { FieldValues } from 'react-hook-form'
import { readPhone } from '@/shared/phone'
import { Field } from './Field'
import { Input, type InputProps } from './Input'
import { type BoundFieldProps, useFieldBinding } from './use-field-binding'

type MobileNumberFieldProps<Values extends FieldValues, Output> = BoundFieldProps<Values, Output> &
  Pick<InputProps, 'placeholder' | 'disabled' | 'readOnly' | 'autoComplete'>

/** A required mobile number. It has no `maxLength`, which would cut a pasted "+98 912 …" before it is cleaned. */
export function MobileNumberField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  autoComplete = 'tel',
  ...rest
}: MobileNumberFieldProps<Values, Output>) {
  // The `onChange` below has to stay after `{...input}`: it replaces the bound handler and calls
  // it with the cleaned number.
  const { frame, input } = useFieldBinding({ control, name, label })
  return (
    <Field {...frame} required>
      <Input
        {...rest}
        {...input}
        type="tel"
        inputMode="tel"
        dir="ltr"
        autoComplete={autoComplete}
        onChange={({ target }) => input.onChange(readPhone(target.value))}
      />
    </Field>
  )
}
