/*
 * Draws a checkbox on Base UI's primitive and folds its two state flags into a single three-valued
 * prop. The same value picks the icon, a dash for the mixed state and a tick otherwise.
 */
import { Checkbox as Primitive } from '@base-ui/react/checkbox'
import { Check, Minus } from 'lucide-react'
import { joinClassNames } from '@/shared/class-names'

export interface CheckboxProps extends Omit<Primitive.Root.Props, 'checked' | 'className' | 'indeterminate'> {
  /** "indeterminate" stands for "some of them"; the next press ticks it. */
  checked?: boolean | 'indeterminate'
  className?: string
}

export function Checkbox({ checked, className, ...props }: CheckboxProps) {
  // Mixed goes to the primitive as unchecked plus indeterminate. An omitted value stays undefined,
  // which leaves the primitive to keep its own state.
  const mixed = checked === 'indeterminate'
  const Icon = mixed ? Minus : Check
  return (
    <Primitive.Root
      data-slot="checkbox"
      {...props}
      checked={mixed ? false : checked}
      indeterminate={mixed}
      className={joinClassNames(
        'press-area inline-flex size-4 shrink-0 items-center justify-center rounded-[4px] border border-accent bg-surface transition-colors duration-120 focus-ring',
        'data-checked:bg-accent data-indeterminate:bg-accent data-disabled:cursor-not-allowed data-disabled:opacity-50',
        className,
      )}
    >
      <Primitive.Indicator className="flex text-white">
        <Icon aria-hidden className="size-4" strokeWidth={2.5} />
      </Primitive.Indicator>
    </Primitive.Root>
  )
}
Checkbox.displayName = 'CheckboxRoot'
