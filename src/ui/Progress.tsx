/*
 * Draws a thin progress bar by sliding a full-width fill inside a track that clips it.
 */
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

interface ProgressProps extends ComponentProps<'div'> {
  /** 0 to 100. */
  value?: number | null
}

/** Fills from the left edge, also in Persian. */
export function Progress({ value, className, ...props }: ProgressProps) {
  // A missing value counts as 0. At 30 the fill moves by 30 - 100 = -70%, which leaves 30% of it
  // in sight.
  const percent = value ?? 0
  return (
    <div
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(percent)}
      {...props}
      className={joinClassNames('h-0.5 w-full overflow-hidden bg-accent-tint', className)}
    >
      <div
        className="size-full bg-accent transition-[translate] duration-300 ease-out"
        style={{ translate: `${percent - 100}% 0` }}
      />
    </div>
  )
}
