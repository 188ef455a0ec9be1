import type { ReactNode } from 'react'
import { type FieldValues, useController } from 'react-hook-form'
import { Field } from './Field'
import { Input } from './Input'
import type { BoundFieldProps } from './TextField'

export interface CurrencyAmountFieldProps<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  label: string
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
  ...input
}: CurrencyAmountFieldProps<Values, Output>) {
  const { field, fieldState } = useController({ control, name })
  const { error } = fieldState
  return (
    <Field label={label} error={Boolean(error)} caption={error?.message}>
      <Input
        {...input}
        {...field}
        value={field.value ?? ''}
        disabled={input.disabled}
        currency
        error={Boolean(error)}
      />
    </Field>
  )
}
