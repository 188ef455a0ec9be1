import type { ReactNode, Ref } from 'react'

/** Day cards: one below the other on phones, three beside each other on a desk. */
export function DayGrid({ ref, children }: { ref?: Ref<HTMLDivElement>; children: ReactNode }) {
  return (
    <div ref={ref} className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,18.75rem),1fr))] items-start gap-3">
      {children}
    </div>
  )
}
