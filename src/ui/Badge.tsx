/*
 * Renders a small rounded label, with its colours from `variant` and its height, text and icon
 * size from `size`. `cva` turns the two into classes and takes `default` for one that is left out;
 * the caller's `className` is joined on after them. Go by the classes rather than the names:
 * `teal` has the same fill and text colour as `secondary` and differs from it by a visible border.
 */
import { cva, type VariantProps } from 'class-variance-authority'
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** Filled while something still needs a person, outlined when it is settled, grey when it only informs. */
const badgeVariants = cva(
  [
    'inline-flex w-fit shrink-0 items-center justify-center gap-1 whitespace-nowrap rounded-full border font-semibold focus-ring',
    '[&_svg]:shrink-0 [&_svg]:stroke-[1.75]',
  ],
  {
    variants: {
      variant: {
        default: 'border-transparent bg-accent-tint text-accent-deep',
        secondary: 'border-transparent bg-sunken text-ink-2',
        destructive: 'border-danger-solid/25 bg-surface text-danger',
        outline: 'border-line bg-surface text-ink-2',
        success: 'border-settled/20 bg-surface text-settled',
        warning: 'border-transparent bg-waiting-tint text-waiting',
        rose: 'border-transparent bg-rose-tint text-rose',
        purple: 'border-accent-edge bg-accent-glow text-accent-deep',
        teal: 'border-line bg-sunken text-ink-2',
        gold: 'border-waiting-solid/30 bg-waiting-tint text-waiting',
      },
      size: {
        default: 'h-6 px-2.5 text-small [&_svg]:size-3.5',
        sm: 'h-5 px-2 text-micro [&_svg]:size-3',
      },
    },
    defaultVariants: { variant: 'default', size: 'default' },
  },
)

/**
 * Read off the table, so a variant added there is allowed here at once. `NonNullable` removes the
 * `null` and `undefined` that `cva` accepts.
 */
export type BadgeVariant = NonNullable<VariantProps<typeof badgeVariants>['variant']>

/** A span, so that it may stand inside a button or a line of text. */
export function Badge({
  variant,
  size,
  className,
  ...props
}: ComponentProps<'span'> & VariantProps<typeof badgeVariants>) {
  // The props come last, so a caller can replace `data-slot`; `className` was taken out before and
  // can only add to the look.
  return <span data-slot="badge" className={joinClassNames(badgeVariants({ variant, size }), className)} {...props} />
}
