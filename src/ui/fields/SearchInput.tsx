import { Search } from 'lucide-react'
import { Input, type InputProps } from './Input'

interface SearchInputProps extends Omit<InputProps, 'value' | 'onChange'> {
  /** Stands in the empty box and names it. None inside a `Field`, which has a label of its own. */
  label?: string
  value: string
  onChange: (value: string) => void
}

export function SearchInput({ label, onChange, ...props }: SearchInputProps) {
  return (
    <Input
      type="search"
      autoComplete="off"
      placeholder={label}
      aria-label={label}
      prependIcon={<Search aria-hidden />}
      onChange={(event) => onChange(event.target.value)}
      {...props}
    />
  )
}
