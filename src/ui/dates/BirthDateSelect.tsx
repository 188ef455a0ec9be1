/*
 * Lets a person pick a birth date in the Jalali calendar through three drawers for day, month and
 * year. The component keeps the parts itself, because the parent's text can only hold a whole
 * date. Each choice goes through `change`, which stores the parts and reports an instant or the
 * empty text. When the parent's text comes to mean another day, the parts are replaced by that
 * day. The month waits for a year, and the day for both.
 */
import { useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import {
  JALALI_MONTH_NAMES,
  type JalaliParts,
  jalaliDate,
  jalaliDaysInMonth,
  jalaliToDate,
  toJalaliParts,
} from '@/shared/time/jalali-date'
import { SelectDrawer } from '../fields/select/SelectDrawer'

/**
 * The list holds 121 years, since this year counts as well.
 */
const YEARS_BACK = 120

export interface BirthDateSelectProps {
  value?: string
  /** Receives an instant on the chosen day, or the empty text while a part is missing. */
  onChange: (value: string) => void
  /**
   * Handed to all three drawers, so it can be called for each part.
   */
  onBlur?: () => void
  disabled?: boolean
  className?: string
  yearPlaceholder?: string
  monthPlaceholder?: string
  dayPlaceholder?: string
  /** Reaches the year, which is chosen first. */
  id?: string
  'aria-invalid'?: boolean
  'aria-describedby'?: string
}

type BirthParts = Partial<JalaliParts>

/**
 * Compares with `undefined` because months count from 0, and a plain truth check would take the
 * first month for a missing one. The result 0 also keeps the day drawer disabled.
 */
const countDays = ({ year, month }: BirthParts) =>
  year === undefined || month === undefined ? 0 : jalaliDaysInMonth(year, month)

const toOptions = (values: number[]) => values.map((value) => ({ value: String(value), label: toPersianDigits(value) }))

const toValue = (part: number | undefined) => (part === undefined ? '' : String(part))

export function BirthDateSelect({
  value,
  onChange,
  onBlur,
  disabled = false,
  className,
  yearPlaceholder = 'سال',
  monthPlaceholder = 'ماه',
  dayPlaceholder = 'روز',
  id,
  ...aria
}: BirthDateSelectProps) {
  const date = jalaliDate(value)
  // A text that is no valid date leaves every part open.
  const given: BirthParts = date.isValid() ? toJalaliParts(date) : {}
  // `given` is a new object on every render, so only a text can tell whether the day really
  // changed.
  const givenKey = Object.values(given).join('/')
  const [parts, setParts] = useState(given)
  const [followed, setFollowed] = useState(givenKey)
  // Setting state while rendering makes React render again at once, before the old parts are
  // shown. `followed` must be set too, or this would repeat without end. As long as the parent has
  // no valid date the key stays empty, so a half-made choice survives.
  if (followed !== givenKey) {
    setFollowed(givenKey)
    setParts(given)
  }

  const change = (changed: BirthParts) => {
    const next = { ...parts, ...changed }
    const days = countDays(next)
    // Day 31 becomes 30 when the new month has only 30 days. Without the check for `days > 0` an
    // unknown month would press the day down to 0.
    if (next.day !== undefined && days > 0) next.day = Math.min(next.day, days)
    setParts(next)
    const { year, month, day } = next
    const isWhole = year !== undefined && month !== undefined && day !== undefined
    // `next` is used because `parts` still holds the old choice until the next render.
    onChange(isWhole ? jalaliToDate(year, month, day).toISOString() : '')
  }

  const thisYear = toJalaliParts(new Date()).year
  // Blur and the `aria` attributes reach every drawer, while `id` goes to the year alone, as an id
  // may stand only once on a page.
  const shared = { onBlur, ...aria }
  return (
    <div className={joinClassNames('grid grid-cols-3 gap-2', className)}>
      <SelectDrawer
        {...shared}
        title={dayPlaceholder}
        aria-label={dayPlaceholder}
        placeholder={dayPlaceholder}
        searchable={false}
        disabled={disabled || countDays(parts) === 0}
        options={toOptions(Array.from({ length: countDays(parts) }, (_, index) => index + 1))}
        value={toValue(parts.day)}
        onChange={(day) => change({ day: Number(day) })}
      />
      <SelectDrawer
        {...shared}
        title={monthPlaceholder}
        aria-label={monthPlaceholder}
        placeholder={monthPlaceholder}
        searchable={false}
        disabled={disabled || parts.year === undefined}
        options={JALALI_MONTH_NAMES.map((label, month) => ({ value: String(month), label }))}
        value={toValue(parts.month)}
        onChange={(month) => change({ month: Number(month) })}
      />
      <SelectDrawer
        {...shared}
        id={id}
        title={yearPlaceholder}
        aria-label={yearPlaceholder}
        placeholder={yearPlaceholder}
        searchPlaceholder="جستجوی سال..."
        disabled={disabled}
        options={toOptions(Array.from({ length: YEARS_BACK + 1 }, (_, index) => thisYear - index))}
        value={toValue(parts.year)}
        onChange={(year) => change({ year: Number(year) })}
      />
    </div>
  )
}
