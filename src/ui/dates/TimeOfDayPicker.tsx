import { formatJalaliDate } from '@/shared/time/jalali-date'
import { parseTimeOfDay } from '@/shared/time/time-of-day'
import { DatePicker, type DatePickerProps } from './DatePicker'
import { atTime } from './time-wheel'

interface TimeOfDayPickerProps extends Omit<DatePickerProps, 'value' | 'onChange' | 'mode'> {
  /** "HH:mm"; any other text shows the placeholder. */
  value: string
  onChange: (value: string) => void
}

/** Picks a time that belongs to no particular day, and so is never past. */
export function TimeOfDayPicker({ value, onChange, ...props }: TimeOfDayPickerProps) {
  const minutes = parseTimeOfDay(value)
  return (
    <DatePicker
      {...props}
      mode="time"
      allowPastTimesOnToday
      value={minutes === null ? null : atTime(new Date(), { hour: Math.floor(minutes / 60), minute: minutes % 60 })}
      onChange={(time) => onChange(formatJalaliDate(time, 'HH:mm'))}
    />
  )
}
