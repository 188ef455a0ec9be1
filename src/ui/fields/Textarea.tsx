/*
 * A multi-line field that tells `useTypedText` of each change before the caller's own `onChange`
 * hears of it. While `loading`, it is disabled and shows a spinner in its top corner, with extra
 * padding that keeps the text clear of it.
 */
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Spinner } from '../Spinner'
import { useTypedText } from '../sheets/typed-text'

interface TextareaProps extends ComponentProps<'textarea'> {
  error?: boolean
  loading?: boolean
}

const LINE = 24
/**
 * Both numbers are pixels and set the least height: 3 rows give 3 * 24 + 24 = 96. A `minHeight` in
 * the caller's `style` overrides it, and `max-h-80` limits the growth.
 */
const INSET_AND_BORDER = 24

/** Grows with its text from `rows` lines on, where the browser can do that. */
export function Textarea({
  rows = 3,
  error = false,
  loading = false,
  disabled = false,
  className,
  style,
  onChange,
  ...props
}: TextareaProps) {
  const noteTyped = useTypedText({ value: props.value, disabled: disabled || loading })
  return (
    <div className="relative w-full">
      <textarea
        data-slot="textarea"
        {...props}
        rows={rows}
        style={{ minHeight: rows * LINE + INSET_AND_BORDER, ...style }}
        disabled={disabled || loading}
        onChange={(event) => {
          noteTyped(event.target.value)
          onChange?.(event)
        }}
        aria-invalid={error || props['aria-invalid'] || undefined}
        aria-busy={loading || undefined}
        className={joinClassNames(
          'field-look field-sizing-content block h-auto max-h-80 w-full resize-none py-2.75',
          loading && 'pe-11',
          className,
        )}
      />
      {loading && (
        <Spinner strokeWidth={1.75} className="pointer-events-none absolute end-3.5 top-3.5 size-5 text-ink-3" />
      )}
    </div>
  )
}
Textarea.displayName = 'Textarea'
