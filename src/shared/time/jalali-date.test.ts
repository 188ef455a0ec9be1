/*
 * Holds the Jalali conversion against the platform's Persian calendar day by day, then pins
 * parsing, formatting, relative texts and stepping with fixed dates. Some cases replace the clock
 * or the time zone of the process, so both are put back after each test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import {
  formatJalaliDate,
  jalaliDate,
  jalaliDaysInMonth,
  jalaliToDate,
  toGregorianDateKey,
  toJalaliParts,
} from './jalali-date'

const key = (date: Date) => date.toISOString().slice(0, 16)
const { TZ } = process.env

afterEach(() => {
  vi.useRealTimers()
  process.env.TZ = TZ
})

describe('the calendar', () => {
  it('agrees with the platform on every day from 1890 to 2090, both ways', () => {
    const platform = new Intl.DateTimeFormat('en-US-u-ca-persian', {
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
    })
    // Noon keeps the daily steps clear of clock changes around midnight.
    for (const date = new Date(1890, 0, 1, 12); date.getFullYear() < 2090; date.setDate(date.getDate() + 1)) {
      const { year, month, day } = toJalaliParts(date)
      // The platform's text ends in an era, which is cut off at the first space.
      const expected = platform.format(date).replace(/ .*/, '')
      // `expect` runs only on a mismatch, since some 73,000 days pass through here.
      if (`${month + 1}/${day}/${year}` !== expected) expect(`${month + 1}/${day}/${year}`, key(date)).toBe(expected)
      if (jalaliToDate(year, month, day, date).getTime() !== date.getTime()) {
        expect(key(jalaliToDate(year, month, day, date))).toBe(key(date))
      }
    }
  })

  it('knows the lengths of months', () => {
    expect(Array.from({ length: 12 }, (_, month) => jalaliDaysInMonth(1404, month))).toEqual([
      31, 31, 31, 31, 31, 31, 30, 30, 30, 30, 30, 29,
    ])
    // 1403 is a leap year: 366 days less the 336 before Esfand leave 30.
    expect(jalaliDaysInMonth(1403, 11)).toBe(30)
  })

  it('keeps the time of day of now', () => {
    vi.useFakeTimers({ now: new Date(2026, 0, 31, 17, 45, 12) })
    expect(jalaliToDate(1404, 0, 1)).toEqual(new Date(2025, 2, 21, 17, 45, 12))
  })
})

describe('reading and writing', () => {
  it.each([
    [new Date(2025, 2, 21), undefined, '1404/01/01'],
    ['2025-03-21', 'D MMMM YYYY', '1 فروردین 1404'],
    [new Date(2025, 2, 20, 9, 5), 'dddd D MMMM YYYY، HH:mm', 'پنج‌شنبه 30 اسفند 1403، 09:05'],
    [new Date(2025, 2, 20, 9, 5), 'YYYY/MM/DD · HH:mm', '1403/12/30 · 09:05'],
    ['', undefined, ''],
    [null, undefined, ''],
    [undefined, undefined, ''],
    ['soon', undefined, ''],
    ['2025-02-30', undefined, ''],
  ])('%s as %s is %s', (value, pattern, text) => {
    // `2025-02-30` rolls over to 2 March, whose key differs from the text, so it counts as no
    // date.
    expect(formatJalaliDate(value, pattern)).toBe(text)
  })

  it.each(['America/Los_Angeles', 'UTC', 'Asia/Tehran', 'Pacific/Kiritimati'])('keeps the day in %s', (zone) => {
    process.env.TZ = zone
    expect(toGregorianDateKey(new Date(2025, 2, 21, 23, 59))).toBe('2025-03-21')
    // Plain `Date.parse` would take the key as UTC midnight, which is still 20 March in Los
    // Angeles.
    expect(toGregorianDateKey(jalaliDate('2025-03-21'))).toBe('2025-03-21')
  })

  it('tells how long ago something was', () => {
    vi.useFakeTimers({ now: new Date(2025, 5, 1, 12) })
    const ago = (minutes: number) => jalaliDate().subtract(minutes, 'minute').fromNow()
    // Units are cut off, not rounded: 119 minutes give 1 hour, 47 hours 1 day, and 40 days one
    // month of 30.
    expect([0, 5, 119, 60 * 47, 60 * 24 * 40].map(ago)).toEqual([
      'همین حالا',
      '۵ دقیقه پیش',
      '۱ ساعت پیش',
      '۱ روز پیش',
      '۱ ماه پیش',
    ])
  })
})

describe('stepping', () => {
  it('moves by Jalali months and never past the end of one', () => {
    const last = jalaliDate(jalaliToDate(1404, 5, 31))
    expect(last.add(1, 'month').format()).toBe('1404/07/30')
    expect(last.add(6, 'month').format()).toBe('1404/12/29')
    // Month index 5 less 6 is -1, which borrows a year: Esfand 1403, with its 30 days.
    expect(last.subtract(6, 'month').format()).toBe('1403/12/30')
    expect(last.add(-18, 'month').format()).toBe('1402/12/29')
  })

  it('starts weeks on Saturday at midnight, months on their first day', () => {
    const thursday = jalaliDate(new Date(2025, 2, 20, 13, 30))
    // Thursday is day 4, so (4 + 1) % 7 = 5 days back lead to Saturday the 15th; a Saturday goes
    // back 0.
    expect(thursday.startOf('week').toDate()).toEqual(new Date(2025, 2, 15))
    expect(
      jalaliDate(new Date(2025, 2, 15))
        .startOf('week')
        .toDate(),
    ).toEqual(new Date(2025, 2, 15))
    expect(thursday.startOf('month').toDate()).toEqual(new Date(2025, 1, 19))
    expect(thursday.endOf('month').toDate()).toEqual(new Date(2025, 2, 20, 23, 59, 59, 999))
  })

  it('counts and compares days on which the clocks changed', () => {
    process.env.TZ = 'Asia/Tehran'
    // Tehran's clocks skipped the first hour of 2 Farvardin 1399.
    const skipped = jalaliDate(new Date(2020, 2, 21, 12))
    expect(skipped.startOf('month').format('YYYY/MM/DD HH:mm')).toBe('1399/01/01 00:00')
    // This day starts at 01:00. Adding a day lands on 01:00 of the next, and the second `startOf`
    // in `endOf` brings that back to midnight before the millisecond comes off.
    expect(skipped.endOf('day').format('YYYY/MM/DD HH:mm')).toBe('1399/01/02 23:59')
    // Only 71 hours lie between these midnights; the difference of the two zone offsets adds the
    // missing one.
    expect(jalaliDate('2020-03-23').diff('2020-03-20', 'day')).toBe(3)
    expect(skipped.isSame(new Date(2020, 2, 21, 23), 'day')).toBe(true)
    expect(skipped.isSame(new Date(2020, 2, 20, 23), 'day')).toBe(false)
  })
})
