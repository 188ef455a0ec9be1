/*
 * Builds the rows of a filter sheet: a fieldset whose legend is the question, and labelled options
 * that are native radios or checkboxes. The choice itself stays with the caller, through isChosen
 * and onChange.
 */
import { Check } from 'lucide-react'
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** One question of a filter sheet, around its `FilterOption`s. */
export function FilterGroup({ title, children }: { title: string; children: ReactNode }) {
  return (
    <fieldset className="flex flex-col">
      <legend className="mb-2 font-semibold text-body-2">{title}</legend>
      <div className="divide-y divide-hairline overflow-hidden rounded-control border border-line">{children}</div>
    </fieldset>
  )
}

interface FilterOptionProps {
  type: 'radio' | 'checkbox'
  /**
   * Radios of one question need the same name, or the browser won't treat them as one group for
   * the arrow keys.
   */
  name?: string
  label: string
  isChosen: boolean
  onChange: () => void
}

export function FilterOption({ type, name, label, isChosen, onChange }: FilterOptionProps) {
  // The input is transparent instead of hidden, so keyboard and screen reader still reach it; the
  // label around it makes the whole row pressable.
  return (
    <label
      className={joinClassNames(
        'relative flex min-h-12 cursor-pointer items-center gap-3 px-card py-2.5 text-body-2 transition-colors duration-120',
        'hover:bg-canvas has-focus-visible:outline-2 has-focus-visible:outline-accent has-focus-visible:-outline-offset-2 active:bg-sunken',
        isChosen && 'font-semibold text-accent-pressed',
      )}
    >
      <input
        type={type}
        name={name}
        checked={isChosen}
        onChange={onChange}
        className="pointer-events-none absolute inset-0 opacity-0"
      />
      <span className="min-w-0 flex-1 wrap-anywhere">{label}</span>
      {isChosen && <Check aria-hidden className="size-5 shrink-0 text-accent" strokeWidth={1.75} />}
    </label>
  )
}
