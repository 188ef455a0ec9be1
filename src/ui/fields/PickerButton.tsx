import type { ComponentProps, ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

export interface PickerButtonProps extends ComponentProps<'button'> {
  open: boolean
  /** Nothing is chosen yet: the text is a placeholder. */
  isEmpty: boolean
  /** The button's text is its value; this names it where no label does. */
  fallbackName: string
  icon: ReactNode
}

/** The button in the shape of a field that opens a sheet to choose from. */
export function PickerButton({
  open,
  isEmpty,
  fallbackName,
  icon,
  ref,
  onBlur,
  className,
  children,
  ...props
}: PickerButtonProps) {
  return (
    <button
      type="button"
      role="combobox"
      aria-haspopup="dialog"
      aria-expanded={open}
      {...props}
      ref={(button) => {
        if (button && !props['aria-label'] && !button.labels.length) button.setAttribute('aria-label', fallbackName)
        if (typeof ref === 'function') return ref(button)
        if (ref) ref.current = button
      }}
      // The sheet takes the focus on opening; the field is not left before it has closed.
      onBlur={(event) => !open && onBlur?.(event)}
      className={joinClassNames('field-look flex w-full min-w-0 items-center gap-2 text-start', className)}
    >
      <span
        className={joinClassNames('min-w-0 flex-1 truncate', isEmpty && 'text-(--kavendo-input-placeholder-color)')}
      >
        {children}
      </span>
      <span className="shrink-0 text-(--kavendo-field-affix-color) [&_svg]:size-5 [&_svg]:stroke-[1.75]">{icon}</span>
    </button>
  )
}
