import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** Lets the light behind it shine through; only the greeting has such cards. */
export function GlassCard({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      {...props}
      className={joinClassNames(
        'rounded-card border border-line/80 bg-white/70 shadow-[inset_0_1px_0_white] backdrop-blur-md',
        className,
      )}
    />
  )
}
