import { CalendarDays, Clock } from 'lucide-react'
import type { AriaAttributes, ComponentProps } from 'react'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { PickerButton } from '../fields/PickerButton'
import { Spinner } from '../Spinner'

export type DatePickerMode = 'date' | 'datetime' | 'time'

const PATTERNS: Record<DatePickerMode, string> = {
  date: 'DD MMMM YYYY',
  time: 'HH:mm',
  datetime: 'DD MMMM YYYY - HH:mm',
}

type ButtonAttributes = 'id' | 'className' | 'onClick' | 'onBlur' | keyof AriaAttributes

interface DatePickerButtonProps extends Pick<ComponentProps<'button'>, ButtonAttributes | 'disabled'> {
  value: Date | null
  mode?: DatePickerMode
  placeholder?: string
  open: boolean
  /** The sheet's code is on its way. */
  isOpening?: boolean
}

/** The field of a date picker. Apart from its sheet, it costs a page's first load next to nothing. */
export function DatePickerButton({
  value,
  mode = 'date',
  placeholder = 'انتخاب تاریخ',
  isOpening = false,
  ...props
}: DatePickerButtonProps) {
  const Icon = isOpening ? Spinner : mode === 'time' ? Clock : CalendarDays
  return (
    <PickerButton {...props} isEmpty={!value} fallbackName={placeholder} icon={<Icon aria-hidden />}>
      {value ? formatPersianDate(value, PATTERNS[mode]) : placeholder}
    </PickerButton>
  )
}
