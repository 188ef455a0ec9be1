/*
 * Draws a one-time code as separate cells over the single input of `input-otp`. Typed text is
 * first held against the pattern, which lets Persian and Arabic-Indic digits pass, and is turned
 * into Latin digits only on its way to the caller's `onChange`. Each slot picks its character and
 * caret by `index` from the library's context, while the error flag travels through a context of
 * its own.
 */
import { OTPInput, OTPInputContext, type OTPInputProps, REGEXP_ONLY_DIGITS } from 'input-otp'
import { type ClipboardEvent, type ComponentProps, createContext, type FocusEvent, type Ref, useContext } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { normalizeDigits } from '@/shared/digits'

/**
 * In JavaScript `\d` matches 0-9 alone, so this rule used as it stands would refuse a Persian
 * digit before it could be turned.
 */
export const DIGITS_ONLY_PATTERN = '^\\d+$'

/** The same rule while the code is being typed: a Persian keyboard's digits come first and are turned afterwards. */
const TYPED_DIGITS_PATTERN = '^[0-9۰-۹٠-٩]+$'

/**
 * Swaps only the two known spellings of the digits-only rule, compared as exact strings; another
 * string passes unchanged, and a value that is not a string gives undefined.
 */
export function normalizeOtpPattern(pattern: unknown): string | undefined {
  if (typeof pattern !== 'string') return undefined
  return pattern === DIGITS_ONLY_PATTERN || pattern === REGEXP_ONLY_DIGITS ? TYPED_DIGITS_PATTERN : pattern
}

/**
 * The digits have to be turned first: `\D` also matches Persian digits and would delete them. So
 * '۱۲۳ ۴۵۶' becomes '123 456' and then '123456'.
 */
export function normalizeOtpValue(text: string): string {
  return normalizeDigits(text).replace(/\D/g, '')
}

const OtpErrorContext = createContext(false)

export type InputOtpProps = Omit<OTPInputProps, 'render' | 'children' | 'ref'> & {
  ref?: Ref<HTMLInputElement>
  children: React.ReactNode
  error?: boolean
}

/** A one-time code: cells over one hidden field, which takes digits of any keyboard and hands out Latin ones. */
export function InputOtp({
  onChange,
  pattern,
  pasteTransformer = (text) => text,
  error = false,
  dir = 'ltr',
  className,
  containerClassName,
  children,
  ...props
}: InputOtpProps) {
  // The caller's transformer sees the raw clipboard text, and the cleaning follows. The length
  // check below and the field itself both use this function, so they judge the same text.
  const cleanPasted = (text: string) => normalizeOtpValue(pasteTransformer(text))
  /** The field puts pasted digits where the caret is; a whole code is meant to stand there alone. */
  const makeRoomForWholeCode = ({ clipboardData, currentTarget }: ClipboardEvent<HTMLInputElement>) => {
    // With a `maxLength` of 6, a pasted '123 456' counts as 6 digits and selects the old text,
    // which it then replaces; a pasted '12' goes in at the caret. This runs in the capture phase,
    // ahead of the field's own paste handling.
    if (cleanPasted(clipboardData.getData('text/plain')).length >= props.maxLength) currentTarget.select()
  }
  /** A whole code has been tried already: what is typed next begins a new one. */
  const selectWholeCode = (event: FocusEvent<HTMLInputElement>) => {
    // This handler stands after the spread props and so replaces the caller's `onFocus`, which is
    // why that one is called by hand at the end.
    const { currentTarget } = event
    if (currentTarget.value.length === props.maxLength) currentTarget.select()
    props.onFocus?.(event)
  }
  return (
    <OtpErrorContext value={error}>
      <OTPInput
        data-slot="input-otp"
        inputMode="numeric"
        noScriptCSSFallback={null}
        {...props}
        dir={dir}
        pattern={normalizeOtpPattern(pattern)}
        pasteTransformer={cleanPasted}
        onPasteCapture={makeRoomForWholeCode}
        onFocus={selectWholeCode}
        onChange={(text) => onChange?.(normalizeOtpValue(text))}
        aria-invalid={error || undefined}
        className={joinClassNames('disabled:cursor-not-allowed', className)}
        containerClassName={joinClassNames(
          'flex w-full items-center justify-center has-disabled:opacity-50',
          containerClassName,
        )}
      >
        {children}
      </OTPInput>
    </OtpErrorContext>
  )
}

export function InputOtpGroup({ className, dir = 'ltr', ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="input-otp-group"
      dir={dir}
      {...props}
      className={joinClassNames(
        'flex w-(--kavendo-passcode-track-width) max-w-full justify-center gap-(--kavendo-passcode-cell-gap)',
        className,
      )}
    />
  )
}

export interface InputOtpSlotProps extends ComponentProps<'div'> {
  index: number
  error?: boolean
}

export function InputOtpSlot({ index, error, className, ...props }: InputOtpSlotProps) {
  const inError = useContext(OtpErrorContext)
  // An index past the code's length finds no slot; the cell is then drawn empty and inactive.
  const cell = useContext(OTPInputContext).slots[index]
  // A slot's own `error` wins even when it is false, so one cell can stay plain while the whole
  // code is in error.
  const invalid = error ?? inError
  const active = cell?.isActive ?? false
  return (
    <div
      data-slot="input-otp-slot"
      data-active={active}
      aria-invalid={invalid || undefined}
      {...props}
      className={joinClassNames(
        'relative flex h-(--kavendo-passcode-cell-size) w-(--kavendo-passcode-cell-size) min-w-0 items-center justify-center rounded-(--kavendo-passcode-cell-radius) border bg-(--kavendo-passcode-cell-background) font-semibold text-(--kavendo-input-color) text-title-2 transition-[border-color,box-shadow] duration-150',
        invalid
          ? 'border-(--kavendo-passcode-cell-border-error)'
          : active
            ? 'border-(--kavendo-passcode-cell-border-focus)'
            : 'border-(--kavendo-passcode-cell-border)',
        active && 'z-10 shadow-(--kavendo-field-focus-shadow)',
        className,
      )}
    >
      {cell?.hasFakeCaret ? <span className="h-5 w-0.5 animate-caret rounded-full bg-accent" /> : cell?.char}
    </div>
  )
}
