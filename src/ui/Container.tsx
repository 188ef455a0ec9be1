/*
 * Centres its children in a flex column at most 1144 px wide, which also grows along a flex
 * parent.
 */
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** The page-width wrapper of every page body. */
export function Container({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      {...props}
      className={joinClassNames('mx-auto flex w-full max-w-[1144px] flex-1 flex-col px-3 pb-7 md:px-8', className)}
    />
  )
}
Container.displayName = 'Container'
