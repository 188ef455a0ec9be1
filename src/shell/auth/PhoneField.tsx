import { Smartphone } from 'lucide-react'
import type { FieldValues } from 'react-hook-form'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { type BoundFieldProps, useFieldBinding } from '@/ui/fields/use-field-binding'

interface PhoneFieldProps<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  placeholder?: string
  disabled?: boolean
  autoFocus?: boolean
}

export function PhoneField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  ...rest
}: PhoneFieldProps<Values, Output>) {
  const { frame, input } = useFieldBinding({ control, name, label })
  return (
    <Field {...frame}>
      <Input
        {...rest}
        {...input}
        type="tel"
        inputMode="tel"
        autoComplete="tel"
        enterKeyHint="go"
        dir="ltr"
        prependIcon={<Smartphone aria-hidden />}
      />
    </Field>
  )
}
