import { Smartphone } from 'lucide-react'
import { type FieldValues, useController } from 'react-hook-form'
import { Field } from '@/ui/Field'
import { Input } from '@/ui/Input'
import type { BoundFieldProps } from '@/ui/TextField'

interface PhoneFieldProps<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  label: string
  placeholder?: string
  disabled?: boolean
  autoFocus?: boolean
}

export function PhoneField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  ...input
}: PhoneFieldProps<Values, Output>) {
  const { field, fieldState } = useController({ control, name })
  const message = fieldState.error?.message
  return (
    <Field label={label} error={Boolean(message)} caption={message}>
      <Input
        {...input}
        ref={field.ref}
        name={field.name}
        value={field.value ?? ''}
        type="tel"
        inputMode="tel"
        autoComplete="tel"
        enterKeyHint="go"
        dir="ltr"
        error={Boolean(message)}
        prependIcon={<Smartphone aria-hidden />}
        onChange={field.onChange}
        onBlur={field.onBlur}
      />
    </Field>
  )
}
