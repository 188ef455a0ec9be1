import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** The vertical stack of a page's blocks; callers tighten the gap where the blocks belong together. */
export function PageContent({ className, ...props }: ComponentProps<'div'>) {
  return <div {...props} className={joinClassNames('flex min-w-0 flex-col gap-7', className)} />
}
PageContent.displayName = 'PageContent'
