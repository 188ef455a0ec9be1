/*
 * Draws a one-pixel line, lying or standing, and tells assistive technology about it only when
 * asked to.
 */
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

interface SeparatorProps extends ComponentProps<'div'> {
  orientation?: 'horizontal' | 'vertical'
  /** Off when the line parts contents that a screen reader should hear as parted. */
  decorative?: boolean
}

export function Separator({ orientation = 'horizontal', decorative = true, className, ...props }: SeparatorProps) {
  const isVertical = orientation === 'vertical'
  // A separator is horizontal by default in ARIA, so the orientation is spelled out only for a
  // vertical one. The caller's props are spread later and can replace the role.
  const semantics = decorative
    ? { role: 'none' }
    : { role: 'separator', 'aria-orientation': isVertical ? ('vertical' as const) : undefined }
  return (
    <div
      data-slot="separator"
      data-orientation={isVertical ? 'vertical' : 'horizontal'}
      {...semantics}
      className={joinClassNames('shrink-0 bg-line', isVertical ? 'h-full w-px' : 'h-px w-full', className)}
      {...props}
    />
  )
}
