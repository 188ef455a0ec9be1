/*
 * Dresses the Base UI switch and adds a busy state. Whether it is on stays with the primitive or
 * with the caller's props; while `loading`, the switch is disabled and its thumb holds a spinner.
 */
import { Switch as Primitive } from '@base-ui/react/switch'
import { joinClassNames } from '@/shared/class-names'
import { Spinner } from '../Spinner'

export interface SwitchProps extends Omit<Primitive.Root.Props, 'className' | 'onCheckedChange'> {
  className?: string
  /**
   * Gets the new state alone; the event details that Base UI passes along are dropped.
   */
  onCheckedChange?: (checked: boolean) => void
  /** Busy with the last change: shows it and takes no other. */
  loading?: boolean
}

export function Switch({ className, loading = false, disabled, onCheckedChange, ...props }: SwitchProps) {
  // `aria-busy` also steers the look: a disabled switch fades to half opacity, but a busy one does
  // not. The thumb moves left when checked, and right only under `ltr`.
  return (
    <Primitive.Root
      data-slot="switch"
      aria-busy={loading || undefined}
      {...props}
      disabled={disabled || loading}
      onCheckedChange={(checked) => onCheckedChange?.(checked)}
      className={joinClassNames(
        'press-area group inline-flex h-7 w-12 shrink-0 cursor-pointer items-center rounded-full bg-icon-faint p-0.75 transition-colors duration-120 focus-ring',
        'data-checked:bg-accent data-disabled:cursor-not-allowed not-aria-busy:data-disabled:opacity-50',
        className,
      )}
    >
      <Primitive.Thumb className="flex size-5.5 items-center justify-center rounded-full bg-white text-accent shadow-tab transition-transform duration-160 ease-appear data-checked:-translate-x-5 ltr:data-checked:translate-x-5">
        {loading && <Spinner className="size-4" strokeWidth={2} />}
      </Primitive.Thumb>
    </Primitive.Root>
  )
}
Switch.displayName = 'Switch'
