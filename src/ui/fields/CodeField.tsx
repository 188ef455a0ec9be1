/*
 * Lays out a one-time code as a labelled row of single-digit cells. Field supplies the frame and
 * error caption, and InputOtp holds the value as one text.
 */
import type { ReactNode, Ref } from 'react'
import { Field } from './Field'
import { DIGITS_ONLY_PATTERN, InputOtp, InputOtpGroup, InputOtpSlot } from './InputOtp'

/**
 * Sets both the longest accepted input and the number of cells, so the two can't drift apart.
 */
export const OTP_CODE_LENGTH = 6
const CELLS = Array.from({ length: OTP_CODE_LENGTH }, (_, index) => index)

interface CodeFieldProps {
  ref?: Ref<HTMLInputElement>
  label: string
  labelAccessory?: ReactNode
  value: string
  onChange: (code: string) => void
  onBlur?: () => void
  disabled?: boolean
  /**
   * Its presence alone marks the field invalid; without a message no caption appears.
   */
  error?: { message?: string }
}

/** The code that was just sent, by SMS or e-mail: it takes the focus, and the phone may fill it in. */
export function CodeField({ label, labelAccessory, error, ...input }: CodeFieldProps) {
  return (
    <Field label={label} labelAccessory={labelAccessory} error={Boolean(error)} caption={error?.message}>
      <InputOtp
        {...input}
        maxLength={OTP_CODE_LENGTH}
        pattern={DIGITS_ONLY_PATTERN}
        autoComplete="one-time-code"
        autoFocus
        error={Boolean(error)}
      >
        <InputOtpGroup className="w-full justify-between">
          {CELLS.map((index) => (
            <InputOtpSlot key={index} index={index} />
          ))}
        </InputOtpGroup>
      </InputOtp>
    </Field>
  )
}
