import { toPersianDigits } from '../digits'
import { DAY_MS, MINUTE_MS } from './time-units'

export const JALALI_MONTH_NAMES = [
  'فروردین',
  'اردیبهشت',
  'خرداد',
  'تیر',
  'مرداد',
  'شهریور',
  'مهر',
  'آبان',
  'آذر',
  'دی',
  'بهمن',
  'اسفند',
] as const

/** By `Date.getDay()`, Sunday first. */
const WEEKDAY_NAMES = ['یکشنبه', 'دوشنبه', 'سه‌شنبه', 'چهارشنبه', 'پنج‌شنبه', 'جمعه', 'شنبه'] as const

/** An ISO 8601 text is read as its instant, a day key "YYYY-MM-DD" as that day's local midnight. */
export type DateInput = Date | JalaliDate | number | string

/** `month` counts from 0 for Farvardin. */
export type JalaliParts = { year: number; month: number; day: number }

export type CalendarUnit = 'minute' | 'hour' | 'day' | 'week' | 'month'

// Days are counted from 1 January 1970. The calendar's leap years follow a cycle of 33 years, which holds for 1178 to 1633.
const DAYS_TO_JALALI_EPOCH = 492_268
export const LAST_JALALI_YEAR = 1633

function countDaysToYear(year: number): number {
  return 365 * (year - 1) + Math.floor((8 * year + 21) / 33) - DAYS_TO_JALALI_EPOCH
}

function countDaysToMonth(month: number): number {
  return month < 7 ? month * 31 : month * 30 + 6
}

function toDayCount(date: Date): number {
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS
}

export function toJalaliParts(date: DateInput): JalaliParts {
  const days = toDayCount(jalaliDate(date).toDate())
  const year = 1 + Math.floor((33 * (days + DAYS_TO_JALALI_EPOCH) + 3) / 12_053)
  const dayOfYear = days - countDaysToYear(year)
  const month = Math.floor(dayOfYear < 216 ? dayOfYear / 31 : (dayOfYear - 6) / 30)
  return { year, month, day: dayOfYear - countDaysToMonth(month) + 1 }
}

export function jalaliDaysInMonth(year: number, month: number): number {
  if (month < 11) return month < 6 ? 31 : 30
  return countDaysToYear(year + 1) - countDaysToYear(year) - countDaysToMonth(11)
}

/** That Jalali day at the time of day of `time`, which is now unless told. */
export function jalaliToDate(year: number, month: number, day: number, time: Date = new Date()): Date {
  const gregorian = new Date((countDaysToYear(year) + countDaysToMonth(month) + day - 1) * DAY_MS)
  return new Date(
    gregorian.getUTCFullYear(),
    gregorian.getUTCMonth(),
    gregorian.getUTCDate(),
    time.getHours(),
    time.getMinutes(),
    time.getSeconds(),
    time.getMilliseconds(),
  )
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** No Jalali year has come this far, and no salon's day lies before it. */
const FIRST_GREGORIAN_YEAR = 1700

/** A day as "1405-02-20" or "2026-05-10", at local midnight; null when it is none. */
export function parseDayOfEitherCalendar(text: string): Date | null {
  const [, year = 0, month = 0, day = 0] = (/^(\d{4})-(\d{2})-(\d{2})$/.exec(text) ?? []).map(Number)
  if (year >= FIRST_GREGORIAN_YEAR) {
    const date = new Date(year, month - 1, day)
    return toGregorianDateKey(date) === text ? date : null
  }
  const isDay = month >= 1 && month <= 12 && day >= 1 && day <= jalaliDaysInMonth(year, month - 1)
  return isDay ? jalaliToDate(year, month - 1, day, new Date(0, 0)) : null
}

/** A moment that reads, steps and writes itself in the Jalali calendar and the device's time zone. It never changes. */
export class JalaliDate {
  // Not a subclass of Date, which would lose these methods wherever a test replaces the clock.
  constructor(private readonly time: number) {}

  toDate(): Date {
    return new Date(this.time)
  }

  valueOf(): number {
    return this.time
  }

  toISOString(): string {
    return this.toDate().toISOString()
  }

  isValid(): boolean {
    return !Number.isNaN(this.time)
  }

  /** Months are Jalali months; a day that the target month lacks becomes its last. */
  add(amount: number, unit: CalendarUnit): JalaliDate {
    if (unit === 'minute') return new JalaliDate(this.time + amount * MINUTE_MS)
    if (unit === 'hour') return new JalaliDate(this.time + amount * 60 * MINUTE_MS)
    const date = this.toDate()
    if (unit !== 'month') {
      return new JalaliDate(date.setDate(date.getDate() + (unit === 'week' ? amount * 7 : amount)))
    }
    const { year, month, day } = toJalaliParts(date)
    const months = year * 12 + month + amount
    const [toYear, toMonth] = [Math.floor(months / 12), months - Math.floor(months / 12) * 12]
    const toDay = Math.min(day, jalaliDaysInMonth(toYear, toMonth))
    return new JalaliDate(jalaliToDate(toYear, toMonth, toDay, date).getTime())
  }

  subtract(amount: number, unit: CalendarUnit): JalaliDate {
    return this.add(-amount, unit)
  }

  /** Weeks start on Saturday. */
  startOf(unit: CalendarUnit): JalaliDate {
    const start = this.toDate()
    if (unit === 'minute') return new JalaliDate(start.setSeconds(0, 0))
    if (unit === 'hour') return new JalaliDate(start.setMinutes(0, 0, 0))
    if (unit === 'week') start.setDate(start.getDate() - ((start.getDay() + 1) % 7))
    if (unit === 'month') start.setDate(start.getDate() - toJalaliParts(start).day + 1)
    return new JalaliDate(start.setHours(0, 0, 0, 0))
  }

  /** The unit's last millisecond. */
  endOf(unit: CalendarUnit): JalaliDate {
    return new JalaliDate(this.startOf(unit).add(1, unit).startOf(unit).valueOf() - 1)
  }

  isSame(other: DateInput, unit?: CalendarUnit): boolean {
    const second = jalaliDate(other)
    return unit ? this.startOf(unit).valueOf() === second.startOf(unit).valueOf() : this.valueOf() === second.valueOf()
  }

  /** Whole units from `other` to this date, cut off towards 0. */
  diff(other: DateInput, unit: 'minute' | 'hour' | 'day'): number {
    const start = jalaliDate(other).toDate()
    const minutes = (this.time - start.getTime()) / MINUTE_MS
    if (unit === 'minute') return Math.trunc(minutes)
    if (unit === 'hour') return Math.trunc(minutes / 60)
    // A night on which the clocks changed is still one day long.
    return Math.trunc((minutes - this.toDate().getTimezoneOffset() + start.getTimezoneOffset()) / 1440)
  }

  /** Jalali date and local time with Latin digits. Reads YYYY, MMMM, MM, M, DD, D, dddd, HH and mm; all else stands as written. */
  format(pattern = 'YYYY/MM/DD'): string {
    if (!this.isValid()) return ''
    const date = this.toDate()
    const { year, month, day } = toJalaliParts(date)
    const parts: Record<string, () => string | undefined> = {
      YYYY: () => String(year),
      MMMM: () => JALALI_MONTH_NAMES[month],
      MM: () => twoDigits(month + 1),
      M: () => String(month + 1),
      DD: () => twoDigits(day),
      D: () => String(day),
      dddd: () => WEEKDAY_NAMES[date.getDay()],
      HH: () => twoDigits(date.getHours()),
      mm: () => twoDigits(date.getMinutes()),
    }
    return pattern.replace(/YYYY|MMMM|MM?|DD?|dddd|HH|mm/g, (token) => parts[token]?.() ?? token)
  }

  /** The distance from now in its largest whole unit, such as "۲ ساعت پیش". */
  fromNow(): string {
    if (!this.isValid()) return ''
    const seconds = (this.time - Date.now()) / 1000
    const [unit, length] = RELATIVE_UNITS.find(([, size]) => Math.abs(seconds) >= size) ?? []
    if (!unit || !length) return 'همین حالا'
    return new Intl.RelativeTimeFormat('fa').format(Math.trunc(seconds / length), unit)
  }
}

const RELATIVE_UNITS = [
  ['year', 365 * 86_400],
  ['month', 30 * 86_400],
  ['day', 86_400],
  ['hour', 3_600],
  ['minute', 60],
] as const

function readText(text: string): number {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})$/.exec(text) ?? []
  if (!year) return Date.parse(text)
  const date = new Date(Number(year), Number(month) - 1, Number(day))
  return toGregorianDateKey(date) === text ? date.getTime() : Number.NaN
}

/** Without an argument now; an absent or unreadable value gives a date that is not valid. */
export function jalaliDate(...given: [] | [value: DateInput | null | undefined]): JalaliDate {
  if (given.length === 0) return new JalaliDate(Date.now())
  const [value] = given
  return new JalaliDate(typeof value === 'string' ? readText(value) : (value?.valueOf() ?? Number.NaN))
}

/** Latin digits, for keys and for the wire. No date, no text. */
export function formatJalaliDate(date: DateInput | null | undefined, pattern?: string): string {
  return jalaliDate(date).format(pattern)
}

/** A date as it is shown: Jalali, in Persian digits. */
export function formatPersianDate(date: DateInput | null | undefined, pattern: string): string {
  return toPersianDigits(formatJalaliDate(date, pattern))
}

/** Gregorian "YYYY-MM-DD" of the date's local day. */
export function toGregorianDateKey(value: Date | JalaliDate): string {
  const date = new Date(value.valueOf())
  return `${String(date.getFullYear()).padStart(4, '0')}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}

export function getLocalTodayDateKey(): string {
  return toGregorianDateKey(new Date())
}
