/*
 * Offers the twelve-month and the year choice of a calendar as grids of pressed or unpressed
 * cells. The choice goes straight to the caller, and the only state kept is which page of years is
 * on view.
 */
import { type ReactNode, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import { JALALI_MONTH_NAMES } from '@/shared/time/jalali-date'
import { Button } from '../Button'
import { listYearPages, YEARS_PER_PAGE, type YearSpan } from './calendar-grid'

function ChoiceCell({ chosen, onClick, children }: { chosen: boolean; onClick: () => void; children: ReactNode }) {
  return (
    <button
      type="button"
      aria-pressed={chosen}
      onClick={onClick}
      className={joinClassNames(
        'focus-ring h-13 rounded-control text-body-1 transition-colors duration-120',
        chosen ? 'bg-accent font-semibold text-white' : 'text-ink hover:bg-sunken active:bg-sunken',
      )}
    >
      {children}
    </button>
  )
}

/**
 * Months count from zero, as positions in the list of names, both in the prop and in what onSelect
 * receives.
 */
export function CalendarMonthView({ month, onSelect }: { month: number; onSelect: (month: number) => void }) {
  return (
    <div className="grid grid-cols-3 gap-2 pt-4">
      {JALALI_MONTH_NAMES.map((name, index) => (
        <ChoiceCell key={name} chosen={index === month} onClick={() => onSelect(index)}>
          {name}
        </ChoiceCell>
      ))}
    </div>
  )
}

interface CalendarYearViewProps {
  year: number
  span: YearSpan
  onSelect: (year: number) => void
}

export function CalendarYearView({ year, span, onSelect }: CalendarYearViewProps) {
  const pages = listYearPages(span)
  // Pages count back from the newest year: were a page to hold 12 years and the span to end in
  // 1410, 1400 would give floor(10 / 12) = 0 and 1395 floor(15 / 12) = 1. The state is read from
  // the props on mount alone, so JalaliCalendar changes the key to have another year or span open
  // on its own page.
  const [page, setPage] = useState(Math.floor((span.last - year) / YEARS_PER_PAGE))
  // A page number outside the list gives an empty grid.
  const years = pages[page] ?? []
  return (
    <div className="flex flex-col gap-2">
      <div className="flex items-center justify-between">
        <Button type="button" size="sm" variant="ghost" disabled={page === 0} onClick={() => setPage(page - 1)}>
          جدیدتر
        </Button>
        <span className="text-caption text-ink-3">{toPersianDigits(`${years[0]} - ${years.at(-1)}`)}</span>
        <Button
          type="button"
          size="sm"
          variant="ghost"
          disabled={page >= pages.length - 1}
          onClick={() => setPage(page + 1)}
        >
          قدیمی‌تر
        </Button>
      </div>
      <div dir="ltr" className="grid grid-cols-3 gap-2">
        {years.map((choice) => (
          <ChoiceCell key={choice} chosen={choice === year} onClick={() => onSelect(choice)}>
            {toPersianDigits(choice)}
          </ChoiceCell>
        ))}
      </div>
    </div>
  )
}
