/*
 * Shows a month's days under a header that steps through months and can open a choice of month or
 * year. The month on view belongs to the caller: each step, choice or correction goes out through
 * onMonthChange and comes back as currentMonth. Only the view is kept here. A selected day or
 * range is passed to the grid and repeated in words below it.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import { formatPersianDate, JALALI_MONTH_NAMES, jalaliDate, toJalaliParts } from '@/shared/time/jalali-date'
import { startOfDay } from '@/shared/time/time-windows'
import { Button } from '../Button'
import { CalendarDayGrid } from './CalendarDayGrid'
import { CalendarMonthView, CalendarYearView } from './CalendarMonthYearViews'
import type { CalendarDayMetadata } from './calendar-day-metadata'
import { clampYear, getYearSpan, moveToMonth } from './calendar-grid'

export interface JalaliCalendarProps {
  /** Any day of the month to show. */
  currentMonth: Date
  /**
   * Called for steps, choices and keys, and also from an effect when the year given lies outside
   * the span.
   */
  onMonthChange: (month: Date) => void
  /** Receives the start of the pressed day. */
  onDateSelect: (day: Date) => void
  selectedDate?: Date | null
  /** Either end makes the calendar show a range in place of a single day. */
  selectedFrom?: Date | null
  selectedTo?: Date | null
  disabled?: (day: Date) => boolean
  getCalendarDayMetadata?: (day: Date) => Partial<CalendarDayMetadata> | undefined
  startYear?: number
  endYear?: number
  selectableMonth?: boolean
  selectableYear?: boolean
  /** Whether the sheet around the calendar is open: each opening starts with the days. */
  containerOpen?: boolean
}

/**
 * Only the current view is mounted, so leaving the days also drops the grid's memory of the day
 * last reached.
 */
type View = 'day' | 'month' | 'year'

export function JalaliCalendar({
  currentMonth,
  onMonthChange,
  onDateSelect,
  selectedDate = null,
  selectedFrom = null,
  selectedTo = null,
  disabled,
  getCalendarDayMetadata,
  startYear,
  endYear,
  selectableMonth = false,
  selectableYear = false,
  containerOpen,
}: JalaliCalendarProps) {
  const [view, setView] = useState<View>('day')
  const [wasOpen, setWasOpen] = useState(containerOpen)
  if (wasOpen !== containerOpen) {
    setWasOpen(containerOpen)
    // Only a change from false counts as an opening; a calendar that is not told about a container
    // keeps its view.
    if (wasOpen === false) setView('day')
  }

  // The month counts from zero, to match the list of month names.
  const { year, month } = toJalaliParts(currentMonth)
  const span = getYearSpan(year, startYear, endYear)
  // The header and the year view use the clamped year at once, before the caller has taken over
  // the corrected month.
  const shownYear = clampYear(year, span)
  // A month outside the span is handed back with its year clamped and its month kept: if 1405 is
  // clamped to 1404, the first month of 1405 becomes the first month of 1404. This runs in an
  // effect because it changes the caller's state, and it ends once both years agree.
  useEffect(() => {
    if (year === shownYear) return
    onMonthChange(moveToMonth(currentMonth, shownYear, month))
    setView('day')
  }, [year, shownYear, month, currentMonth, onMonthChange])

  // A year leads on to the month choice where months can be chosen, otherwise straight to the
  // days; a month always leads to the days.
  const goTo = (toYear: number, toMonth: number, nextView: View) => {
    onMonthChange(moveToMonth(currentMonth, toYear, toMonth))
    setView(nextView)
  }
  // Counts in whole Jalali months across the turn of the year, so a step on from the twelfth month
  // gives the first of the next year. Any open month or year choice closes.
  const step = (months: number) => {
    onMonthChange(jalaliDate(currentMonth).add(months, 'month').toDate())
    setView('day')
  }
  // Pressing the open part again returns to the days.
  const toggle = (target: View) => setView(view === target ? 'day' : target)
  // One end alone already counts as a range. Missing ends have become null through the defaults,
  // and the earlier day comes first however the two were given.
  const range = [selectedFrom, selectedTo]
    .filter((end) => end !== null)
    .sort((one, other) => Number(one) - Number(other))
  // A range hides selectedDate altogether.
  const selection = range.length > 0 ? range : selectedDate ? [selectedDate] : []

  return (
    <div className="flex flex-col gap-1">
      <div className="flex items-center justify-between">
        <MonthStepButton label="ماه بعد" onClick={() => step(1)}>
          <ChevronRight aria-hidden />
        </MonthStepButton>
        <div aria-live="polite" className="flex items-center gap-1 font-semibold text-title-3 text-ink">
          <HeaderPart onClick={selectableMonth ? () => toggle('month') : undefined} open={view === 'month'}>
            {JALALI_MONTH_NAMES[month]}
          </HeaderPart>
          <HeaderPart onClick={selectableYear ? () => toggle('year') : undefined} open={view === 'year'}>
            {toPersianDigits(shownYear)}
          </HeaderPart>
        </div>
        <MonthStepButton label="ماه قبل" onClick={() => step(-1)}>
          <ChevronLeft aria-hidden />
        </MonthStepButton>
      </div>
      {/* Room for six weeks, so that the sheet stands still while months go by under the thumb. */}
      <div className="min-h-78">
        {view === 'day' && (
          <CalendarDayGrid
            month={currentMonth}
            selection={selection}
            isDisabled={disabled}
            getMetadata={getCalendarDayMetadata}
            onSelect={onDateSelect}
            onMonthChange={onMonthChange}
          />
        )}
        {view === 'month' && <CalendarMonthView month={month} onSelect={(chosen) => goTo(shownYear, chosen, 'day')} />}
        {view === 'year' && (
          <CalendarYearView
            key={`${shownYear}-${span.last}`}
            year={shownYear}
            span={span}
            onSelect={(chosen) => goTo(chosen, month, selectableMonth ? 'month' : 'day')}
          />
        )}
      </div>
      <SelectionCaption
        caption={range.length > 0 ? 'بازه انتخاب شده:' : 'تاریخ انتخاب شده:'}
        days={selection}
        summary={
          range.length === 0 && selectedDate ? getCalendarDayMetadata?.(startOfDay(selectedDate))?.summary : undefined
        }
      />
    </div>
  )
}

function MonthStepButton({ label, ...props }: { label: string; onClick: () => void; children: ReactNode }) {
  return <Button type="button" variant="ghost" icon aria-label={label} className="text-ink-2" {...props} />
}

function HeaderPart({ open, onClick, children }: { open: boolean; onClick?: () => void; children: ReactNode }) {
  // Without a handler the part is plain text and takes no focus.
  if (!onClick) return <span>{children}</span>
  return (
    <button
      type="button"
      aria-expanded={open}
      onClick={onClick}
      className={joinClassNames(
        'press-area focus-ring rounded-small px-2 text-accent-deep transition-colors duration-120 hover:bg-accent-glow',
        open && 'bg-accent-tint',
      )}
    >
      {children}
    </button>
  )
}

/**
 * Two days are joined by a dash in the order given, which the calendar has already sorted. The
 * summary comes only with a single day, as the caller leaves it out for a range.
 */
function SelectionCaption({ caption, days, summary }: { caption: string; days: Date[]; summary?: string }) {
  if (days.length === 0) return null
  return (
    <div className="text-center text-body-2 text-ink-3">
      {caption}{' '}
      <span className="font-semibold text-ink">
        {days.map((day) => formatPersianDate(day, 'D MMMM YYYY')).join(' – ')}
      </span>
      {summary && <p className="text-caption">{summary}</p>}
    </div>
  )
}
