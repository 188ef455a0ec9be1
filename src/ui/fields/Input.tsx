import { Clock } from 'lucide-react'
import { type ComponentProps, type ReactNode, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { normalizeDigits, toPersianDigits } from '@/shared/digits'
import { tidyName } from '@/shared/persian-name'
import { Spinner } from '../Spinner'
import { formatAmountText, readAmountDigits } from './amount-text'

export interface InputProps extends Omit<ComponentProps<'input'>, 'prefix' | 'size' | 'dir' | 'value'> {
  value?: string | number | null
  dir?: 'rtl' | 'ltr'
  error?: boolean
  /** Icons inside of the field, at its start and end. */
  prependIcon?: ReactNode
  appendIcon?: ReactNode
  /** Boxes joined to the field: an address before it, a unit after it. */
  prefix?: ReactNode
  postfix?: ReactNode
  /** Shows the amount grouped in Persian digits and hands out its bare Latin digits. */
  currency?: boolean
  /** For names under the Persian-name rule, which refuses Latin digits: digits are handed out in Persian. */
  persianDigits?: boolean
  loading?: boolean
  /** Classes of the wrapper; `inputClassName` reaches the field itself. */
  className?: string
  inputClassName?: string
}

const SPINNER = <Spinner strokeWidth={1.75} />
const CLOCK = <Clock aria-hidden strokeWidth={1.75} />

const countDigits = (text: string) => normalizeDigits(text).replace(/\D/g, '').length

const toNumberText = (text: string) =>
  normalizeDigits(text)
    .replace('٫', '.')
    .replace(/[^\d.-]/g, '')
const toNameText = (text: string) => toPersianDigits(normalizeDigits(tidyName(text)))

function cleanText(input: HTMLInputElement, clean: (text: string) => string) {
  const text = clean(input.value)
  if (text === input.value) return
  const caret = input.selectionStart === null ? null : input.selectionStart - (input.value.length - text.length)
  input.value = text
  if (caret !== null) input.setSelectionRange(caret, caret)
}

/** The field as the page shall read it, while it holds something else. */
const withValue = (input: HTMLInputElement, value: string) =>
  new Proxy(input, { get: (field, name) => (name === 'value' ? value : Reflect.get(field, name)) })

/** Leaves the bare digits in the field, and the caret between the digits where it stood. */
function cleanAmount(input: HTMLInputElement, nativeEvent?: Event) {
  const { data: key, inputType } = nativeEvent instanceof InputEvent ? nativeEvent : {}
  const digitsAfter = countDigits(input.value.slice(input.selectionStart ?? input.value.length))
  // A separator typed into the middle of an amount is a slip, not the start of a fraction.
  input.value = readAmountDigits(key === '.' || key === '٫' ? input.value.replaceAll(key, '') : input.value)
  // The grouped amount comes back from the page's state right after this event.
  queueMicrotask(() => {
    if (document.activeElement !== input) return
    let caret = input.value.length
    while (caret > 0 && countDigits(input.value.slice(caret)) < digitsAfter) caret -= 1
    // A grouping mark grows back when it is deleted: the caret passes it, or the key would never reach the next digit.
    if (input.value[caret - 1] === '٬' && inputType !== 'deleteContentForward') caret -= 1
    input.setSelectionRange(caret, caret)
  })
}

interface AdornmentProps {
  side: 'start' | 'end'
  /** Presses go through to the field. */
  passive: boolean
  children: ReactNode
}

function Adornment({ side, passive, children }: AdornmentProps) {
  return (
    <span
      className={joinClassNames(
        'absolute inset-y-0 z-20 flex w-(--kavendo-field-affix-size) items-center justify-center text-(--kavendo-field-affix-color) [&_svg]:size-(--kavendo-field-affix-icon-size) [&_svg]:stroke-[1.75]',
        side === 'start' ? 'start-0' : 'end-0',
        passive && 'pointer-events-none',
      )}
    >
      {children}
    </span>
  )
}

interface AffixBoxProps {
  side: 'start' | 'end'
  error: boolean
  disabled?: boolean
  children: ReactNode
}

function AffixBox({ side, error, disabled, children }: AffixBoxProps) {
  const border = error
    ? 'border-(--kavendo-field-border-error)'
    : disabled
      ? 'border-(--kavendo-field-border-disabled)'
      : 'border-(--kavendo-field-border)'
  return (
    <span
      className={joinClassNames(
        'flex h-(--kavendo-field-height) shrink-0 items-center gap-2 whitespace-nowrap border bg-sunken px-3 text-caption text-ink-2 in-[fieldset:disabled]:border-(--kavendo-field-border-disabled) [&_svg]:size-4',
        border,
        side === 'start'
          ? 'rounded-s-(--kavendo-field-radius) border-e-0'
          : 'rounded-e-(--kavendo-field-radius) border-s-0',
      )}
    >
      {children}
    </span>
  )
}

export function Input({
  className,
  inputClassName,
  type,
  inputMode,
  error = false,
  prependIcon,
  appendIcon,
  dir = 'rtl',
  prefix,
  postfix,
  currency = false,
  persianDigits = false,
  loading = false,
  disabled,
  value,
  onChange,
  ...props
}: InputProps) {
  const clock = type === 'time' && !currency ? CLOCK : undefined
  const leading = prependIcon ?? clock
  const trailing = loading ? !postfix && SPINNER : (appendIcon ?? clock)
  // Browsers refuse Persian digits in their own number fields.
  const isNumber = type === 'number'
  const clean = isNumber ? toNumberText : persianDigits ? toNameText : normalizeDigits
  const cleanField = (input: HTMLInputElement, event?: Event) =>
    currency ? cleanAmount(input, event) : cleanText(input, clean)
  // A keyboard that composes a word sends it whole with each key. Changed meanwhile, the word would stand there twice.
  const [composed, setComposed] = useState<string>()
  const text = composed ?? (currency ? formatAmountText(String(value ?? '')) : (value ?? ''))
  return (
    <div dir={dir} className={joinClassNames('relative flex w-full min-w-0', className)}>
      {leading && (
        <Adornment side="start" passive>
          {leading}
        </Adornment>
      )}
      {prefix && (
        <AffixBox side="start" error={error} disabled={disabled || loading}>
          {prefix}
        </AffixBox>
      )}
      <input
        data-slot="input"
        {...props}
        // Without a value the field stays uncontrolled.
        value={value === undefined ? undefined : text}
        type={currency || isNumber ? 'text' : type}
        inputMode={currency ? 'numeric' : (inputMode ?? (isNumber ? 'decimal' : undefined))}
        disabled={disabled || loading}
        aria-invalid={error || props['aria-invalid'] || undefined}
        aria-busy={loading || undefined}
        onChange={(event) => {
          const { target, nativeEvent } = event
          const isComposing = nativeEvent instanceof InputEvent && nativeEvent.isComposing
          setComposed(isComposing ? target.value : undefined)
          if (isComposing) event.target = withValue(target, (currency ? readAmountDigits : clean)(target.value))
          else cleanField(target, nativeEvent)
          onChange?.(event)
        }}
        onCompositionEnd={({ currentTarget }) => {
          // An older Firefox has only now put the last letters in, and tells of them next.
          if (currentTarget.value !== composed) return
          // Ahead of the cleaning, which puts the caret into the amount as it is drawn next.
          setComposed(undefined)
          cleanField(currentTarget)
        }}
        className={joinClassNames(
          // Cut short without a sign, "number 12" would read as "number 2".
          'field-look min-w-0 flex-1 text-ellipsis focus:z-10',
          Boolean(leading) && 'ps-(--kavendo-field-affix-size)',
          Boolean(trailing) && 'pe-(--kavendo-field-affix-size)',
          Boolean(prefix) && 'rounded-s-none',
          Boolean(postfix) && 'rounded-e-none',
          inputClassName,
        )}
      />
      {postfix && (
        <AffixBox side="end" error={error} disabled={disabled || loading}>
          {loading && SPINNER}
          {postfix}
        </AffixBox>
      )}
      {trailing && (
        <Adornment side="end" passive={!appendIcon}>
          {trailing}
        </Adornment>
      )}
    </div>
  )
}
Input.displayName = 'Input'
