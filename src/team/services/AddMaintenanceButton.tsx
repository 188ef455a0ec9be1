/*
 * A full-width dashed button with a plus sign, a title and an optional hint; what a press does is
 * left to the caller.
 */
import { Plus } from 'lucide-react'

interface AddMaintenanceButtonProps {
  title: string
  hint?: string
  onClick: () => void
}

/** The empty place of a service's next follow-up. */
export function AddMaintenanceButton({ title, hint, onClick }: AddMaintenanceButtonProps) {
  // `type="button"` matters inside a form, where a plain button would submit it. An absent or
  // empty hint leaves no second line.
  return (
    <button
      type="button"
      onClick={onClick}
      className="flex min-h-11 w-full items-start gap-2 rounded-control border border-control border-dashed px-3 py-2.75 text-start text-caption transition-colors duration-120 focus-ring hover:bg-canvas active:bg-sunken"
    >
      <Plus aria-hidden strokeWidth={1.75} className="mt-0.5 size-4 shrink-0 text-accent" />
      <span className="min-w-0">
        <span className="block font-semibold text-accent-pressed">{title}</span>
        {hint && <span className="block text-ink-3 text-small">{hint}</span>}
      </span>
    </button>
  )
}
