import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

interface PageLeadProps {
  children: ReactNode
  /** A small button at the far end; it never makes the line taller. */
  action?: ReactNode
  className?: string
}

/** What a page says about itself, above its cards and at their text's edge. */
export function PageLead({ children, action, className }: PageLeadProps) {
  return (
    <div className={joinClassNames('flex items-start justify-between gap-3 px-4', className)}>
      <p className="min-w-0 text-caption text-ink-3 wrap-anywhere">{children}</p>
      {action && <div className="-me-2 flex h-5 shrink-0 items-center">{action}</div>}
    </div>
  )
}
