import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** A grey shape with the geometry of what comes; the caller gives its size. */
export function Skeleton({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="skeleton"
      className={joinClassNames('animate-skeleton rounded-control bg-disabled-fill', className)}
      {...props}
    />
  )
}
