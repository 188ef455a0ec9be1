/*
 * Checks the path of a week from service rows to form values and back, then the two searches for a
 * faulty day. Rows are built from plain "HH:mm" texts, and days without a row count as open from
 * 09:00 to 18:00, which several expected values rely on. Results come in week order, Saturday to
 * Friday, whatever the order of the input.
 */
import { expect, test } from 'vitest'
import type { Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { timeOfDayToIso } from '@/shared/time/time-of-day'
import {
  describeWeekProblem,
  findMalformedTime,
  layDaysOver,
  toWorkingHoursFormValues,
  toWorkingHoursRows,
  validatePersonnelHoursWithinBusinessHours,
} from './working-hours-form'

const open = (dayOfWeek: Weekday, from: string, to: string): WorkingHoursRow => ({
  dayOfWeek,
  isOpen: true,
  openTime: timeOfDayToIso(from),
  closeTime: timeOfDayToIso(to),
})

test('a week goes back whole: missing days as usual, closed ones without times, breaks as they came', () => {
  const lunch = { breakStartTime: timeOfDayToIso('13:00'), breakEndTime: timeOfDayToIso('13:45') }
  // Two rows name Sunday: the first is kept, so 08:30 to 21:00 wins over 11:00 to 12:00.
  // `layDaysOver` builds on this by putting the changed days ahead of the stored ones.
  const values = toWorkingHoursFormValues([
    { ...open('friday', '10:00', '14:00'), isOpen: false, ...lunch },
    { ...open('sunday', '08:30', '21:00'), ...lunch },
    open('sunday', '11:00', '12:00'),
  ])
  // The form keeps a closed day's times, so switching it open has something to show; they are
  // dropped on the way back to rows.
  expect(values.friday).toMatchObject({ isOpen: false, openTime: '10:00', closeTime: '14:00' })
  expect(toWorkingHoursRows(values)).toStrictEqual([
    open('saturday', '09:00', '18:00'),
    { ...open('sunday', '08:30', '21:00'), ...lunch },
    ...(['monday', 'tuesday', 'wednesday', 'thursday'] as const).map((day) => open(day, '09:00', '18:00')),
    { dayOfWeek: 'friday', isOpen: false, ...lunch },
  ])
})

test('only the changed days take the place of the stored ones', () => {
  const stored = [open('sunday', '08:00', '12:00'), open('tuesday', '10:00', '19:00')]
  // The closed row has no times, so the form fills in 09:00 and 18:00. Turning it back into rows
  // must leave them out again, and must not add the six days that were not passed.
  const { tuesday } = toWorkingHoursFormValues([{ dayOfWeek: 'tuesday', isOpen: false }])
  const changed = toWorkingHoursRows({ tuesday })
  expect(changed).toStrictEqual([{ dayOfWeek: 'tuesday', isOpen: false }])
  // Two stored days and one change to Tuesday still make seven rows: Sunday as stored, Tuesday as
  // changed, and five usual days.
  expect(layDaysOver(stored, changed)).toHaveLength(7)
  expect(layDaysOver(stored, changed)).toEqual(expect.arrayContaining([stored[0], ...changed]))
})

test.each([
  ['the earlier day first', [open('monday', 'noon', '18:00'), open('sunday', '09:00', '24:00')], 'closeTime'],
  ['opening before closing', [open('monday', 'noon', 'night')], 'openTime'],
  ['not on a closed day', [{ ...open('monday', 'noon', 'night'), isOpen: false }], undefined],
  ['their order is not judged', [open('monday', '18:00', '09:00')], undefined],
])('malformed times: %s', (_, rows, problem) => {
  // The first problem in week order decides. In the first case Sunday comes before Monday although
  // its row is second, so its closing time "24:00" is reported and not Monday's "noon".
  expect(findMalformedTime(toWorkingHoursFormValues(rows))?.problem).toBe(problem)
})

/**
 * Covers three kinds of bounds: a day with hours, an open day without times and a closed day.
 * Sunday is left out on purpose of the cases below, which then measure it against 09:00 to 18:00.
 */
const BUSINESS: WorkingHoursRow[] = [
  open('saturday', '10:00', '20:00'),
  { dayOfWeek: 'monday', isOpen: true },
  { dayOfWeek: 'friday', isOpen: false },
]

test.each([
  ['the same hours', open('saturday', '10:00', '20:00'), undefined],
  ['a minute earlier', open('saturday', '09:59', '20:00'), 'outsideBusinessHours'],
  ['a minute longer', open('saturday', '10:00', '20:01'), 'outsideBusinessHours'],
  ['no time at all', open('saturday', '12:00', '12:00'), 'closesBeforeOpening'],
  ['outside and backwards', open('saturday', '08:00', '07:00'), 'outsideBusinessHours'],
  ['on a closed day', open('friday', '10:00', '12:00'), 'businessClosed'],
  ['off on a closed day', { ...open('friday', '10:00', '12:00'), isOpen: false }, undefined],
  ['on a day without times', open('monday', '10:00', '12:00'), 'unreadableTimes'],
  ['within a day that was never set', open('sunday', '09:00', '18:00'), undefined],
  ['beyond a day that was never set', open('sunday', '09:00', '19:00'), 'outsideBusinessHours'],
])("a member's day against the business's: %s", (_, day, problem) => {
  // Bounds are compared before the order of the times: 08:00 to 07:00 starts before 10:00 and is
  // reported as outside, while 12:00 to 12:00 lies within and fails for having no length. Touching
  // a bound is allowed, a single minute past it is not.
  expect(validatePersonnelHoursWithinBusinessHours([day], BUSINESS)?.problem).toBe(problem)
})

test.each<[string, Weekday[], string]>([
  ['the days that have it', ['friday', 'saturday', 'sunday'], 'شنبه، یکشنبه، جمعه'],
  ['no more than the ends of a row', ['sunday', 'monday', 'tuesday', 'friday'], 'یکشنبه تا سه‌شنبه، جمعه'],
])('a problem names %s', (_, days, names) => {
  // An empty business week means 09:00 to 18:00 on each day, so 08:00 is an hour too early.
  // Thursday starts at 09:00 exactly and must stay out of the names.
  const early = days.map((day) => open(day, '08:00', '12:00'))
  const found = validatePersonnelHoursWithinBusinessHours([...early, open('thursday', '09:00', '12:00')], [])
  // Friday ends the week and Saturday starts it, so the two never join into one run. Saturday and
  // Sunday are just two in a row and are named singly; Sunday to Tuesday makes three and shrinks
  // to its ends.
  expect(found && describeWeekProblem(found)).toBe(`ساعات کاری پرسنل باید در بازه ساعات کاری کسب‌وکار باشد: ${names}`)
})
