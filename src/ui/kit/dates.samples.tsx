/*
 * Shows the date and time pickers in their various modes. The pickers take their value from
 * outside, so small wrappers hold it in state, starting from what the sample passes in. Most
 * wrappers also write the value into a hidden `output`, where it can be read from the page in its
 * raw form. Some samples use fixed dates, others count from today.
 */
import { type ReactNode, useState } from 'react'
import { jalaliDate, jalaliToDate } from '@/shared/time/jalali-date'
import { startOfToday } from '@/shared/time/time-windows'
import { Card } from '../Card'
import { BirthDateSelect } from '../dates/BirthDateSelect'
import type { CalendarDayMetadata } from '../dates/calendar-day-metadata'
import { DatePicker, type DatePickerProps } from '../dates/DatePicker'
import { JalaliCalendar, type JalaliCalendarProps } from '../dates/JalaliCalendar'
import { TimeWheelPicker } from '../dates/TimeWheelPicker'

const ESFAND = jalaliToDate(1404, 11, 1)
const inEsfand = (day: number) => jalaliToDate(1404, 11, day)
/**
 * Goes to the start of the day before adding hours; otherwise the present time of day would be
 * added in as well.
 */
const tomorrowAt = (hour: number) => jalaliDate().add(1, 'day').startOf('day').add(hour, 'hour')

/**
 * Counted from the day on which the module loads, so the blocked hour and the closed day lie ahead
 * whenever the page is opened.
 */
const BUSY_DAYS: CalendarDayMetadata[] = [
  {
    day: tomorrowAt(0).toDate(),
    summary: '۳ نوبت، از ۱۰ تا ۱۱ بسته',
    blockedTimeRanges: [{ since: tomorrowAt(10).toISOString(), until: tomorrowAt(11).toISOString() }],
    proposedBookingDurationMinutes: 30,
  },
  { day: jalaliDate().add(2, 'day').toDate(), isDisabled: true, summary: 'تعطیل' },
]

/**
 * `value` is only the starting point. The wrapper's own `value` and `onChange` come after the
 * spread, so a sample can't replace them.
 */
function Picker({ value: initial, ...props }: DatePickerProps) {
  const [value, setValue] = useState(initial)
  return (
    <>
      <DatePicker {...props} value={value} onChange={setValue} />
      <output className="hidden">{value?.toISOString()}</output>
    </>
  )
}

type CalendarSample = Partial<JalaliCalendarProps> & { currentMonth: Date }

/**
 * Here the spread comes last, so a sample may override the wiring. `currentMonth` and
 * `selectedDate` are taken out first, or they would pin the calendar to its starting state.
 */
function Calendar({ currentMonth, selectedDate, ...props }: CalendarSample) {
  const [month, setMonth] = useState(currentMonth)
  const [day, setDay] = useState(selectedDate)
  return (
    <Card className="p-card">
      <JalaliCalendar
        currentMonth={month}
        onMonthChange={setMonth}
        selectedDate={day}
        onDateSelect={setDay}
        {...props}
      />
    </Card>
  )
}

/**
 * `taken` says which starts are refused, while the picker asks which are valid, hence the
 * negation. Without `taken` the picker gets undefined and no check. In the sample with full hours,
 * 11:33 is refused but the starting 11:30 is not.
 */
function Wheels({ taken }: { taken?: (start: Date) => boolean }) {
  const [hour, setHour] = useState(11)
  const [minute, setMinute] = useState(30)
  return (
    <Card className="p-card">
      <TimeWheelPicker
        hour={hour}
        minute={minute}
        onHourChange={setHour}
        onMinuteChange={setMinute}
        selectedCalendarDay={startOfToday()}
        validateStartTime={taken && ((start) => !taken(start))}
      />
      <output className="hidden">{`${hour}:${minute}`}</output>
    </Card>
  )
}

/**
 * Holds the date as a string, unlike the other wrappers; an empty one means that none is chosen
 * yet.
 */
function BirthDate({ value: initial = '', disabled }: { value?: string; disabled?: boolean }) {
  const [value, setValue] = useState(initial)
  return (
    <>
      <BirthDateSelect value={value} onChange={setValue} disabled={disabled} />
      <output className="hidden">{value}</output>
    </>
  )
}

/**
 * The range sample passes its ends in reverse, from day 18 to day 6. In the sample of this month,
 * metadata is matched by calendar day, so the time within a day doesn't matter.
 */
export const samples: { title: string; node: ReactNode }[] = [
  { title: 'تاریخ', node: <Picker selectableMonth selectableYear /> },
  { title: 'تاریخ و ساعت', node: <Picker mode="datetime" calendarDayMetadata={BUSY_DAYS} /> },
  {
    title: 'تاریخ و ساعت، تنها وقت‌های آزاد',
    node: <Picker showTime filterTimeOptionsToValidSlots calendarDayMetadata={BUSY_DAYS} />,
  },
  { title: 'ساعت', node: <Picker mode="time" placeholder="انتخاب ساعت" allowPastTimesOnToday /> },
  { title: 'تاریخ و ساعت انتخاب‌شده', node: <Picker mode="datetime" value={new Date(2026, 2, 9, 11, 30)} /> },
  { title: 'تاریخ نادرست', node: <Picker value={ESFAND} aria-invalid /> },
  { title: 'تاریخ غیرفعال', node: <Picker value={ESFAND} disabled /> },
  { title: 'تقویم', node: <Calendar currentMonth={ESFAND} selectedDate={ESFAND} selectableMonth selectableYear /> },
  {
    title: 'تقویم این ماه',
    node: (
      <Calendar
        currentMonth={new Date()}
        selectedDate={tomorrowAt(0).toDate()}
        disabled={(day) => day < startOfToday()}
        getCalendarDayMetadata={(day) => BUSY_DAYS.find((item) => jalaliDate(day).isSame(item.day, 'day'))}
      />
    ),
  },
  { title: 'بازه', node: <Calendar currentMonth={ESFAND} selectedFrom={inEsfand(18)} selectedTo={inEsfand(6)} /> },
  { title: 'چرخ ساعت', node: <Wheels /> },
  {
    title: 'چرخ ساعت با وقت‌های پر',
    node: <Wheels taken={(start) => start.getHours() < 10 || (start.getHours() === 11 && start.getMinutes() > 32)} />,
  },
  { title: 'تاریخ تولد', node: <BirthDate /> },
  { title: 'تاریخ تولد انتخاب‌شده', node: <BirthDate value={jalaliToDate(1370, 2, 31).toISOString()} /> },
  { title: 'تاریخ تولد غیرفعال', node: <BirthDate value={ESFAND.toISOString()} disabled /> },
]
