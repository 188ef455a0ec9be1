/*
 * Lets a day, a time or both be picked in a bottom sheet and reports the result only on
 * confirmation. Picks gather in a draft, from which each render derives the day in focus, the
 * rules for it and the resulting instant. With a date and a time, the calendar comes first and its
 * second button leads on to the wheels. The draft follows the value from outside, while the view
 * goes back to the calendar at each opening.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { jalaliDate } from '@/shared/time/jalali-date'
import { startOfDay, startOfToday } from '@/shared/time/time-windows'
import { Button } from '../Button'
import { BottomSheet } from '../sheets/BottomSheet'
import {
  buildStartTimeTest,
  type CalendarDayMetadata,
  indexDayMetadata,
  mergeDayMetadata,
  type StartTimeTest,
  toDayKey,
} from './calendar-day-metadata'
import type { DatePickerMode } from './DatePickerButton'
import { JalaliCalendar } from './JalaliCalendar'
import { TimeWheelPicker } from './TimeWheelPicker'
import { atTime, type DayTime, findFirstValidTime } from './time-wheel'

export interface DatePickerSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  value: Date | null
  /**
   * Called on confirmation, just before the sheet is asked to close.
   */
  onChange?: (value: Date) => void
  /** True: the whole picker; a function: single days. */
  disabled?: boolean | ((day: Date) => boolean)
  mode?: DatePickerMode
  /** Classes of the sheet's content. */
  className?: string
  /** Told the day in focus on opening and with every day picked, before anything is confirmed. */
  onCalendarDayChange?: (day: Date) => void
  calendarDayMetadata?: CalendarDayMetadata[]
  /** Adds to the metadata of a day as it is shown. */
  resolveCalendarDayMetadata?: (day: Date) => Partial<CalendarDayMetadata> | undefined
  isAppointmentStartAllowed?: StartTimeTest
  /** The wheels leave taken times out in place of showing them pale. */
  filterTimeOptionsToValidSlots?: boolean
  allowPastTimesOnToday?: boolean
  startYear?: number
  endYear?: number
  selectableMonth?: boolean
  selectableYear?: boolean
}

/**
 * The day stays null until one is picked or a value comes in. The month is what the calendar shows
 * and may differ from the day's own.
 */
interface Draft extends DayTime {
  day: Date | null
  month: Date
}

function draftValue(value: Date | null, month?: Date): Draft {
  // With no value the time starts at 09:00. In date mode no wheels are shown, so a first date
  // picked there is confirmed with that hour, not midnight.
  if (!value) return { day: null, month: new Date(), hour: 9, minute: 0 }
  // A month already on view is kept as it is if the new value falls within it; otherwise the
  // calendar moves to the value.
  const staysInMonth = month && jalaliDate(value).isSame(month, 'month')
  return {
    day: startOfDay(value),
    month: staysInMonth ? month : value,
    hour: value.getHours(),
    minute: value.getMinutes(),
  }
}

/** What was picked but not confirmed outlives the sheet, until the value itself changes. */
function useDraft(value: Date | null) {
  const [draft, setDraft] = useState(() => draftValue(value))
  // Compared as a number, because a caller may build an equal Date anew on each render, and that
  // must not wipe the draft.
  const [followed, setFollowed] = useState(value?.getTime())
  if (followed !== value?.getTime()) {
    setFollowed(value?.getTime())
    setDraft(draftValue(value, draft.month))
  }
  // Merges into the latest draft, so several changes in one event add up. Even an empty change
  // makes a new object and thus a new render, which confirmTime relies on.
  return [draft, (change: Partial<Draft>) => setDraft((current) => ({ ...current, ...change }))] as const
}

/** What the caller and the clock allow, for every day shown and for the times of the day in focus. */
function getRules(props: DatePickerSheetProps, mode: DatePickerMode, dayInFocus: Date | null) {
  const { disabled, resolveCalendarDayMetadata } = props
  const metadata = indexDayMetadata(props.calendarDayMetadata)
  const isToday = dayInFocus !== null && toDayKey(dayInFocus) === toDayKey(new Date())
  // A boolean disabled says nothing about single days and is dropped here. Metadata is looked up
  // by the start of the day, whatever hour it is asked with. The clock limits start times only
  // when the day in focus is today, the mode includes a time and past times are not allowed.
  return {
    isDayDisabled: typeof disabled === 'function' ? disabled : undefined,
    getMetadata: (shown: Date) => {
      const day = startOfDay(shown)
      return mergeDayMetadata(day, metadata.get(toDayKey(day)), resolveCalendarDayMetadata?.(day))
    },
    isValidStart: buildStartTimeTest(
      dayInFocus ? metadata.get(toDayKey(dayInFocus)) : undefined,
      props.isAppointmentStartAllowed,
      !props.allowPastTimesOnToday && mode !== 'date' && isToday,
    ),
  }
}

/** The calendar, the time wheels, or both in turn. */
export function DatePickerSheet(props: DatePickerSheetProps) {
  const { open, onOpenChange, value, onChange, onCalendarDayChange, mode = 'date' } = props
  const [draft, change] = useDraft(value)
  const [view, setView] = useState<'calendar' | 'time'>('calendar')
  const [wasOpen, setWasOpen] = useState(open)
  // Adjusted during the render, so that a sheet left on the wheels does not show them for a moment
  // when it opens again.
  if (open !== wasOpen) {
    setWasOpen(open)
    if (open) setView('calendar')
  }
  // An effect event reads the current draft and callback without becoming a dependency; the effect
  // below thus speaks on opening and not at every pick.
  const tellDay = useEffectEvent(() => onCalendarDayChange?.(startOfDay(draft.day ?? value ?? new Date())))
  useEffect(() => {
    if (open) tellDay()
  }, [open])

  // A time alone still needs a day to be judged by: that of the value, or else today. In the other
  // modes there is none until one is picked.
  const dayInFocus = draft.day ?? (mode === 'time' ? startOfDay(value ?? new Date()) : null)
  const { isDayDisabled, getMetadata, isValidStart } = getRules(props, mode, dayInFocus)
  const instant = atTime(draft.day ?? startOfToday(), draft)
  const close = () => onOpenChange(false)

  const pickDay = (day: Date) => {
    // Days can be closed by the caller's function or by their metadata, so both are asked.
    if (isDayDisabled?.(day) || getMetadata(day)?.isDisabled) return
    change({ day: startOfDay(day) })
    onCalendarDayChange?.(startOfDay(day))
  }
  const showWheels = () => {
    // Where start times are limited, the wheels open on what findFirstValidTime gives for the day,
    // in place of the drafted time. Without a limit the drafted time stays.
    if (draft.day && isValidStart) change(findFirstValidTime(draft.day, isValidStart))
    setView('time')
  }
  const confirm = () => {
    // In time mode the draft may have no day, and the instant then falls on today; storing it
    // keeps the draft in step with what is reported.
    change({ day: startOfDay(instant) })
    onChange?.(instant)
    close()
  }

  const confirmTime = () => {
    // A minute has gone by under the open wheels: drawn anew, they move on to a time that is still to come.
    if (isValidStart && !isValidStart(instant)) change({})
    else confirm()
  }

  const cancel = { label: 'انصراف', onClick: close }
  const sheet = { open, onOpenChange, className: props.className }
  if (mode === 'time' || view === 'time') {
    return (
      <PickerSheet
        {...sheet}
        title="انتخاب زمان"
        first={mode === 'time' ? cancel : { label: 'بازگشت به تقویم', onClick: () => setView('calendar') }}
        second={{ label: 'تایید', onClick: confirmTime, disabled: isValidStart && !isValidStart(instant) }}
      >
        <TimeWheelPicker
          hour={draft.hour}
          minute={draft.minute}
          onHourChange={(hour) => change({ hour })}
          onMinuteChange={(minute) => change({ minute })}
          selectedCalendarDay={dayInFocus}
          validateStartTime={isValidStart}
          filterToValidSlots={props.filterTimeOptionsToValidSlots}
        />
      </PickerSheet>
    )
  }
  // Either second button waits for a day: in date mode it confirms, otherwise it opens the wheels
  // and nothing is reported yet.
  return (
    <PickerSheet
      {...sheet}
      tall
      title="انتخاب تاریخ"
      first={cancel}
      second={
        mode === 'date'
          ? { label: 'تایید', onClick: confirm, disabled: !draft.day }
          : { label: 'انتخاب زمان', onClick: showWheels, disabled: !draft.day }
      }
    >
      <JalaliCalendar
        containerOpen={open}
        selectedDate={draft.day}
        onDateSelect={pickDay}
        currentMonth={draft.month}
        onMonthChange={(month) => change({ month })}
        disabled={isDayDisabled}
        getCalendarDayMetadata={getMetadata}
        startYear={props.startYear}
        endYear={props.endYear}
        selectableMonth={props.selectableMonth}
        selectableYear={props.selectableYear}
      />
    </PickerSheet>
  )
}

interface SheetButton {
  label: string
  onClick: () => void
  /**
   * Read for the second button only.
   */
  disabled?: boolean
}

interface PickerSheetProps {
  tall?: boolean
  open: boolean
  onOpenChange: (open: boolean) => void
  className?: string
  title: string
  first: SheetButton
  second: SheetButton
  children: ReactNode
}

/**
 * The props not named here, open, onOpenChange and tall, go on to BottomSheet, while className
 * lands on the content within it.
 */
function PickerSheet({ title, first, second, className, children, ...sheet }: PickerSheetProps) {
  return (
    <BottomSheet
      {...sheet}
      footer={
        <div className="grid grid-cols-2 gap-2">
          <Button type="button" size="lg" variant="outline" onClick={first.onClick}>
            {first.label}
          </Button>
          <Button type="button" size="lg" disabled={second.disabled} onClick={second.onClick}>
            {second.label}
          </Button>
        </div>
      }
    >
      <div className={joinClassNames('flex flex-col gap-3', className)}>
        <h2 className="text-center font-semibold text-title-3">{title}</h2>
        {children}
      </div>
    </BottomSheet>
  )
}
