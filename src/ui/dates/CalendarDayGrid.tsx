/*
 * Draws one month as a table of day buttons and moves through it by click, focus and key. The
 * month is split into weeks whose empty cells are null; the real days go to the keyboard hook, and
 * each is then drawn with flags worked out from its day key. Selection, range, today and focus are
 * all compared through these numeric keys. The grid itself remembers just the day last reached, so
 * the caller has to pass a new month whenever onMonthChange asks for one: a key press past the
 * month's edge waits for that render to find its button.
 */
import { type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import { type JalaliDate, jalaliDate, toJalaliParts } from '@/shared/time/jalali-date'
import { type CalendarDayMetadata, toDayKey } from './calendar-day-metadata'
import { listMonthWeeks } from './calendar-grid'

const WEEKDAYS = [
  ['ش', 'شنبه'],
  ['ی', 'یکشنبه'],
  ['د', 'دوشنبه'],
  ['س', 'سه‌شنبه'],
  ['چ', 'چهارشنبه'],
  ['پ', 'پنج‌شنبه'],
  ['ج', 'جمعه'],
] as const
/**
 * Both numbers follow Date.getDay, which counts from Sunday as 0. The rows here run from Saturday
 * to Friday, so these two days are the outer ends of a week.
 */
const FRIDAY = 5
const SATURDAY = 6

/** Weeks run from right to left, so the arrow to the left leads to tomorrow. */
const KEY_STEPS: Record<string, (day: JalaliDate) => JalaliDate> = {
  ArrowLeft: (day) => day.add(1, 'day'),
  ArrowRight: (day) => day.subtract(1, 'day'),
  ArrowDown: (day) => day.add(1, 'week'),
  ArrowUp: (day) => day.subtract(1, 'week'),
  Home: (day) => day.startOf('week'),
  End: (day) => day.endOf('week').startOf('day'),
  PageDown: (day) => day.add(1, 'month'),
  PageUp: (day) => day.subtract(1, 'month'),
}

interface CalendarDayGridProps {
  month: Date
  /** One day, or the two ends of a range in any order. */
  selection: Date[]
  isDisabled?: (day: Date) => boolean
  getMetadata?: (day: Date) => Partial<CalendarDayMetadata> | undefined
  onSelect: (day: Date) => void
  /**
   * Receives the very day the keys moved to, not the first of its month.
   */
  onMonthChange: (month: Date) => void
}

/** The days are one stop for the Tab key; arrows walk through them and on into the next month. */
function useDayKeys(days: Date[], selection: Date[], onMonthChange: (month: Date) => void) {
  // The day that last took focus or was aimed at by a key; it may lie outside the month shown.
  const [reached, setReached] = useState<number>()
  const grid = useRef<HTMLTableElement>(null)
  // Set by a key press and used up by the effect, so that a month changed by a button outside the
  // grid doesn't pull the focus into it.
  const movedByKey = useRef(false)
  const keys = days.map(toDayKey)
  // The first candidate within the month shown wins: the day reached, then the selection, then
  // today, then the first day. A month that holds none of these is entered at its first day.
  const stop =
    [reached, ...selection.map(toDayKey), toDayKey(new Date())].find((key) => key && keys.includes(key)) ?? keys[0]

  // Focus waits for the render, because the target's button may not exist before it. From the last
  // day of a month, ArrowLeft asks for the next month; once that is drawn, stop becomes its first
  // day and the button is found by data-day.
  useEffect(() => {
    if (!movedByKey.current) return
    movedByKey.current = false
    grid.current?.querySelector<HTMLElement>(`[data-day="${stop}"]`)?.focus()
  }, [stop])

  const onKeyDown = (event: KeyboardEvent) => {
    const move = KEY_STEPS[event.key]
    if (!move || stop === undefined) return
    // Keeps the arrow and page keys from scrolling the page as well.
    event.preventDefault()
    const target = move(jalaliDate(stop)).toDate()
    movedByKey.current = true
    setReached(toDayKey(target))
    if (!keys.includes(toDayKey(target))) onMonthChange(target)
  }
  return { grid, stop, setReached, onKeyDown }
}

export function CalendarDayGrid({
  month,
  selection,
  isDisabled,
  getMetadata,
  onSelect,
  onMonthChange,
}: CalendarDayGridProps) {
  const weeks = listMonthWeeks(month)
  const { grid, stop, setReached, onKeyDown } = useDayKeys(
    weeks.flat().filter((day) => day !== null),
    selection,
    onMonthChange,
  )
  // Two ends may come in reverse, and a sort without a comparer would order the keys as text.
  const ends = selection.map(toDayKey).sort((one, other) => one - other)
  const today = toDayKey(new Date())

  // A day is disabled if either source says so. A range needs two different ends: the same day
  // given twice is drawn as a single selected day.
  const renderDay = (day: Date) => {
    const key = toDayKey(day)
    const metadata = getMetadata?.(day)
    return (
      <DayButton
        day={day}
        isToday={key === today}
        isSelected={ends.includes(key)}
        range={ends.length === 2 && ends[0] !== ends[1] ? { from: ends[0] ?? key, to: ends[1] ?? key } : undefined}
        isDisabled={Boolean(isDisabled?.(day) || metadata?.isDisabled)}
        hasDot={Boolean(metadata?.summary)}
        isTabStop={key === stop}
        onFocus={() => setReached(key)}
        onSelect={onSelect}
      />
    )
  }

  return (
    <table ref={grid} onKeyDown={onKeyDown} className="w-full table-fixed">
      <thead>
        <tr>
          {WEEKDAYS.map(([initial, name]) => (
            <th
              key={name}
              scope="col"
              aria-label={name}
              className={joinClassNames(
                'h-9 font-normal text-body-2',
                name === 'جمعه' ? 'text-danger-solid' : 'text-ink-3',
              )}
            >
              {initial}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {weeks.map((week) => (
          <tr key={week.find(Boolean)?.getTime()}>
            {week.map((day, weekday) => (
              <td key={WEEKDAYS[weekday]?.[0]} className="h-11.5 p-0">
                {day && renderDay(day)}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  )
}

interface DayButtonProps {
  day: Date
  isToday: boolean
  isSelected: boolean
  /**
   * Day keys with from before to; absent unless two different days are selected.
   */
  range?: { from: number; to: number }
  isDisabled: boolean
  hasDot: boolean
  isTabStop: boolean
  onFocus: () => void
  onSelect: (day: Date) => void
}

/**
 * The order of the cases decides. A selected day looks selected even when disabled; a disabled day
 * today keeps its border and loses only its text colour; a disabled Friday is pale, not red, and
 * gets no hover.
 */
function getDayLook({ day, isToday, isSelected, isDisabled }: DayButtonProps, isInRange: boolean): string {
  if (isSelected) return 'bg-accent font-semibold text-white shadow-tab'
  const text = isDisabled ? 'text-ink-off' : undefined
  if (isInRange) return text ?? 'text-accent-deep'
  if (isToday) return joinClassNames('border border-accent-edge bg-accent-tint', text ?? 'text-accent-deep')
  return (
    text ?? (day.getDay() === FRIDAY ? 'text-danger-solid' : 'text-ink group-hover:bg-sunken group-active:bg-sunken')
  )
}

/**
 * The button carries the band of the range and the inner span the look of the day. The band is
 * rounded at the range's ends and where a week breaks it. As the button is never natively
 * disabled, the click handler itself has to turn disabled days away.
 */
function DayButton(props: DayButtonProps) {
  const { day, isToday, isSelected, range, isDisabled, hasDot, isTabStop, onFocus, onSelect } = props
  const time = toDayKey(day)
  // Both ends count as part of the range.
  const isInRange = range !== undefined && range.from <= time && time <= range.to
  return (
    <button
      type="button"
      data-day={time}
      tabIndex={isTabStop ? 0 : -1}
      aria-pressed={isSelected}
      aria-current={isToday ? 'date' : undefined}
      // Still within reach of the arrow keys, which could not pass a day that takes no focus.
      aria-disabled={isDisabled}
      onFocus={onFocus}
      onClick={() => !isDisabled && onSelect(day)}
      className={joinClassNames(
        'group flex h-11 w-full items-center justify-center text-body-1 outline-none aria-disabled:cursor-not-allowed',
        isInRange && 'bg-accent-tint',
        (range?.from === time || day.getDay() === SATURDAY) && 'rounded-s-control',
        (range?.to === time || day.getDay() === FRIDAY) && 'rounded-e-control',
      )}
    >
      <span
        className={joinClassNames(
          'relative flex size-11 items-center justify-center rounded-control pt-px transition-colors duration-120 group-focus-visible:outline-2 group-focus-visible:outline-accent group-focus-visible:outline-offset-2',
          getDayLook(props, isInRange),
        )}
      >
        {toPersianDigits(toJalaliParts(day).day)}
        {hasDot && (
          <span
            aria-hidden
            className={joinClassNames(
              'absolute bottom-1 size-1 rounded-full',
              isSelected ? 'bg-waiting-tint' : 'bg-waiting-solid',
            )}
          />
        )}
      </span>
    </button>
  )
}
