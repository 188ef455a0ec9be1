/*
 * Fits the shared input out for phone numbers; a fault marks it as wrong and becomes its caption.
 */
import { Smartphone } from 'lucide-react'
import { Field } from '@/ui/fields/Field'
import { Input, type InputProps } from '@/ui/fields/Input'

interface PhoneFieldProps extends InputProps {
  label: string
  fault: string | null
}

/**
 * The caller's props are spread first, so the fixed ones after them, such as type and dir, win.
 */
export function PhoneField({ label, fault, ...input }: PhoneFieldProps) {
  const error = fault !== null
  return (
    <Field label={label} error={error} caption={fault}>
      <Input
        {...input}
        error={error}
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
