import { CircleCheck } from 'lucide-react'
import type { ReactNode } from 'react'

/** What a page says about itself, above its cards and at their text's edge. */
export function FinanceLead({ children }: { children: ReactNode }) {
  return <p className="px-4 text-caption text-ink-3">{children}</p>
}

/** Tells of a write that went through, where the screen stays. */
export function FinanceDone({ children }: { children: string }) {
  return (
    <p role="status" className="flex gap-2.5 rounded-control bg-settled-tint px-4 py-3 text-caption text-settled">
      <CircleCheck aria-hidden strokeWidth={1.75} className="mt-0.5 size-4 shrink-0" />
      {children}
    </p>
  )
}
