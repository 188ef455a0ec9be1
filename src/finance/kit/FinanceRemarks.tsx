import { CircleCheck } from 'lucide-react'

/** Tells of a write that went through, where the screen stays. */
export function FinanceDone({ children }: { children: string }) {
  return (
    <p role="status" className="flex gap-2.5 rounded-control bg-settled-tint px-4 py-3 text-caption text-settled">
      <CircleCheck aria-hidden strokeWidth={1.75} className="mt-0.5 size-4 shrink-0" />
      {children}
    </p>
  )
}
