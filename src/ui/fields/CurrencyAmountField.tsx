import type { ReactNode } from 'react'
import type { FieldValues } from 'react-hook-form'
import { Field } from './Field'
import { Input } from './Input'
import { type BoundFieldProps, useFieldBinding } from './use-field-binding'

export interface CurrencyAmountFieldProps<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  required?: boolean
  placeholder?: string
  disabled?: boolean
  /** The unit; converting between units is the page's business. */
  postfix?: ReactNode
}

/** An amount whose form value is a text of Latin digits. */
export function CurrencyAmountField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  required,
  ...rest
}: CurrencyAmountFieldProps<Values, Output>) {
  const { frame, input } = useFieldBinding({ control, name, label })
  return (
    <Field {...frame} required={required}>
      <Input {...rest} {...input} currency />
    </Field>
  )
}
