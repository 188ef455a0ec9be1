import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

export function Label({ className, children, ...props }: ComponentProps<'label'>) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the caller names the control through htmlFor
    <label {...props} className={joinClassNames('font-semibold text-caption text-ink-2', className)}>
      {children}
    </label>
  )
}
Label.displayName = 'Label'
