/*
 * Puts a checkbox and its text in one label, so that pressing the text ticks the box too.
 */
import { useId } from 'react'
import { Checkbox } from '@/ui/fields/Checkbox'
import { RequiredMark } from '@/ui/fields/RequiredMark'

interface TickFieldProps {
  label: string
  checked: boolean
  onChange: (checked: boolean) => void
  disabled?: boolean
  required?: boolean
}

export function TickField({ label, onChange, ...box }: TickFieldProps) {
  // A generated id keeps label and box paired when several fields share a page.
  const id = useId()
  return (
    <label htmlFor={id} className="-my-2 flex min-h-11 items-center gap-3 text-body-2">
      <Checkbox {...box} id={id} onCheckedChange={(checked) => onChange(checked)} />
      <span>
        {label}
        {box.required && <RequiredMark />}
      </span>
    </label>
  )
}
