/*
 * Draws a header button around an icon, with its look fixed here and the native button props
 * passed through.
 */
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

interface ToolbarButtonProps extends ComponentProps<'button'> {
  label: string
}

/** An icon in the header: 22 px to the eye, 44 px to the thumb. */
export function ToolbarButton({ label, className, children, ...props }: ToolbarButtonProps) {
  // `props` come after `type` and `aria-label`, so a caller can override both. `className` is
  // taken out beforehand and joined last, so it adds to the base classes and doesn't replace them.
  return (
    <button
      type="button"
      aria-label={label}
      {...props}
      className={joinClassNames(
        'relative flex size-11 shrink-0 items-center justify-center rounded-control text-ink-2 transition-colors duration-120 focus-ring',
        'enabled:hover:bg-sunken enabled:active:bg-sunken disabled:text-icon-faint',
        '[&>svg]:size-5.5 [&>svg]:stroke-[1.75]',
        className,
      )}
    >
      {children}
    </button>
  )
}
