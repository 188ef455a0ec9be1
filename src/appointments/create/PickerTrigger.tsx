/*
 * Draws the dashed, full-width button that a section shows while its choice is still empty. It
 * holds no state: the caller decides when it is opening and what a press does.
 */
import { ChevronLeft, LoaderCircle, type LucideIcon } from 'lucide-react'
import { joinClassNames } from '@/shared/class-names'

interface PickerTriggerProps {
  icon: LucideIcon
  title: string
  hint?: string
  /** The sheet's code is on its way. */
  isOpening: boolean
  onClick: () => void
}

/** Stands where something is still to be chosen. */
export function PickerTrigger({ icon, title, hint, isOpening, onClick }: PickerTriggerProps) {
  // The spinner takes the place of the caller's icon, so the text doesn't shift. The button is not
  // disabled meanwhile: onClick can fire again while isOpening is true, and the caller has to cope
  // with that.
  const Icon = isOpening ? LoaderCircle : icon
  return (
    <button
      type="button"
      aria-busy={isOpening}
      onClick={onClick}
      className="focus-ring flex min-h-16 w-full items-center gap-3 rounded-control border border-control border-dashed px-card py-2 text-start transition-colors duration-120 hover:bg-canvas active:bg-sunken active:duration-0"
    >
      <Icon
        aria-hidden
        className={joinClassNames('size-5 shrink-0 text-accent', isOpening && 'animate-spin')}
        strokeWidth={1.75}
      />
      <span className="min-w-0 flex-1">
        <span className="block font-semibold text-accent-deep text-body-2">{title}</span>
        {hint && <span className="block truncate text-caption text-ink-3">{hint}</span>}
      </span>
      <ChevronLeft aria-hidden className="size-5 shrink-0 text-icon-faint ltr:rotate-180" strokeWidth={1.75} />
    </button>
  )
}
