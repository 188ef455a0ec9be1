import type { ReactNode } from 'react'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'

export interface DigitsFieldProps {
  label: string
  value: string
  onChange: (text: string) => void
  required?: boolean
  placeholder?: string
  /** The message of a text that is refused. */
  error?: string | false | null
  hint?: ReactNode
  /** The unit's box. */
  postfix?: string
  disabled?: boolean
  /** Groups the digits while they are typed, and drops all else. Not for a percentage: "2.5" would become 25. */
  currency?: boolean
}

/** A count, or a percentage. For money there is `AmountField`. */
export function DigitsField({ label, onChange, required, error, hint, ...input }: DigitsFieldProps) {
  return (
    <Field label={label} required={required} error={Boolean(error)} caption={error || hint}>
      <Input
        {...input}
        inputMode="numeric"
        autoComplete="off"
        error={Boolean(error)}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  )
}
