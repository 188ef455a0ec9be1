import type { ReactNode } from 'react'

/** Cards side by side, of which the next one peeks in from the page's edge. */
export function CardScroller({ children }: { children: ReactNode }) {
  return (
    <ul className="-me-3 flex snap-x snap-mandatory gap-2 overflow-x-auto overscroll-x-contain pe-3 [scrollbar-width:none] *:w-[calc(100%-1.75rem)] *:shrink-0 *:snap-start md:-me-8 md:pe-8 md:*:w-[calc((100%-0.5rem)/2)] xl:*:w-[calc((100%-1rem)/3)]">
      {children}
    </ul>
  )
}
