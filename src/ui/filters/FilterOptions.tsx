/*
 * Draws the choices of a filter sheet as rows around native inputs. The input is invisible but
 * stays in the row, so the label's click, the keyboard and screen readers all work through it, and
 * the visible tick is drawn from `isChosen`. The state belongs to the caller.
 */
import { Check } from 'lucide-react'
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** One question of a filter sheet, around its `FilterOption`s. */
export function FilterGroup({ title, hint, children }: { title: string; hint?: string; children: ReactNode }) {
  return (
    <fieldset className="flex min-w-0 flex-col">
      <legend className="mb-2 font-semibold text-body-2">{title}</legend>
      {hint && <p className="-mt-2 mb-2 text-caption text-ink-3">{hint}</p>}
      <div className="divide-y divide-hairline overflow-hidden rounded-control border border-line">{children}</div>
    </fieldset>
  )
}

interface FilterOptionProps {
  type: 'radio' | 'checkbox'
  /**
   * Radios of one question need the same name, or the browser won't treat them as one group.
   */
  name?: string
  label: string
  isChosen: boolean
  /**
   * The caller has to answer with a new `isChosen`; the input is controlled and otherwise springs
   * back.
   */
  onChange: () => void
}

export function FilterOption({ type, name, label, isChosen, onChange }: FilterOptionProps) {
  return (
    <label
      className={joinClassNames(
        'relative flex min-h-12 cursor-pointer items-center gap-3 px-card py-2.5 text-body-2 transition-colors duration-120',
        '[contain-intrinsic-block-size:auto_28px] [content-visibility:auto]',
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
      {type === 'checkbox' ? (
        <TickBox isTicked={isChosen} />
      ) : (
        isChosen && <Check aria-hidden className="size-5 shrink-0 text-accent" strokeWidth={1.75} />
      )}
    </label>
  )
}

/** Only the look of a `Checkbox`: two hundred real ones would hold a slow phone up. */
function TickBox({ isTicked }: { isTicked: boolean }) {
  return (
    <span
      className={joinClassNames(
        'flex size-4.5 shrink-0 rounded-[4px] border border-accent text-white',
        isTicked && 'bg-accent',
      )}
    >
      {isTicked && <Check aria-hidden className="size-4" strokeWidth={2.5} />}
    </span>
  )
}
