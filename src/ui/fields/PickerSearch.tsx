/*
 * A search box that takes the focus when it appears and hands out plain text; its label serves as
 * placeholder and accessible name.
 */
import { Search } from 'lucide-react'
import { Input } from './Input'

interface PickerSearchProps {
  label: string
  value: string
  onChange: (value: string) => void
}

export function PickerSearch({ label, value, onChange }: PickerSearchProps) {
  return (
    <Input
      type="search"
      autoFocus
      value={value}
      onChange={(event) => onChange(event.target.value)}
      placeholder={label}
      aria-label={label}
      prependIcon={<Search aria-hidden />}
    />
  )
}
