/*
 * Joins the field to its sheet: it holds whether the sheet is open, and hands both the same
 * cleaned value and mode.
 */
import { type ComponentProps, useState } from 'react'
import { DatePickerButton } from './DatePickerButton'
import { DatePickerSheet, type DatePickerSheetProps } from './DatePickerSheet'

type ButtonProps = ComponentProps<typeof DatePickerButton>
type ButtonAttributes = 'id' | 'onBlur' | 'placeholder' | `aria-${'label' | 'invalid' | 'required' | 'describedby'}`

export interface DatePickerProps
  extends Omit<DatePickerSheetProps, 'open' | 'onOpenChange' | 'value'>,
    Pick<ButtonProps, ButtonAttributes> {
  value?: Date | null
  showTime?: boolean
  triggerClassName?: string
}

/** Every date and time of the app is picked here: a field that opens the calendar, the time wheels, or both in turn. */
export function DatePicker(props: DatePickerProps) {
  // An explicit mode wins over showTime.
  const { id, onBlur, placeholder, triggerClassName, showTime, mode = showTime ? 'datetime' : 'date', ...sheet } = props
  // An invalid date counts as no value. The sheet tells values apart by getTime, and NaN never
  // equals itself, so it would see a new value on every render.
  const value = props.value && !Number.isNaN(props.value.getTime()) ? props.value : null
  const [open, setOpen] = useState(false)
  // Only true locks the field; a function judges single days and travels on to the sheet.
  const disabled = props.disabled === true
  // Closes during the render itself; the check of open keeps this from repeating.
  if (open && disabled) setOpen(false)
  return (
    <>
      <DatePickerButton
        id={id}
        value={value}
        mode={mode}
        placeholder={placeholder}
        disabled={disabled}
        open={open}
        onClick={() => setOpen(true)}
        onBlur={onBlur}
        className={triggerClassName}
        aria-label={props['aria-label']}
        aria-invalid={props['aria-invalid']}
        aria-required={props['aria-required']}
        aria-describedby={props['aria-describedby']}
      />
      <DatePickerSheet {...sheet} value={value} mode={mode} open={open} onOpenChange={setOpen} />
    </>
  )
}
