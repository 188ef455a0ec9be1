import type { ReactNode } from 'react'
import { formatNumber } from '@/shared/digits'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { parseDigitsInput } from '../books/money'

interface DigitsFieldProps {
  label: string
  value: string
  onChange: (text: string) => void
  /** The message of a text that is refused. */
  error?: string | false | null
  hint?: ReactNode
  /** The unit's box. */
  postfix?: string
  disabled?: boolean
}

/** From here on a zero too many is easily missed. */
const HARD_TO_READ = 10_000

/** An amount or a count as plain text: the kit's currency field would read "-500" as 500. */
export function DigitsField({ label, value, onChange, error, hint, ...input }: DigitsFieldProps) {
  const number = parseDigitsInput(value) ?? 0
  const grouped = number >= HARD_TO_READ && (
    <span aria-hidden className="shrink-0 text-caption text-ink-3">
      {formatNumber(number)}
    </span>
  )
  return (
    <Field label={label} labelAccessory={grouped} error={Boolean(error)} caption={error || hint}>
      <Input
        {...input}
        inputMode="numeric"
        autoComplete="off"
        error={Boolean(error)}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  )
}
