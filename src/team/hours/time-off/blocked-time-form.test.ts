/*
 * Checks the form's way from picked values to the stored block and back, with validation and the
 * displayed texts. Most tests start from filled, a valid whole day on 12 May 2026, and change only
 * the fields in question. store turns form values into a block without a service, so that what was
 * built can be formatted and read back into the form. The zone and the current time are fixed
 * before each test, since local dates depend on both.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import {
  ALL_LOCATIONS_OPTION,
  buildCreateBlockedTimePayload,
  buildUpdateBlockedTimePayload,
  type DatedFormValues,
  getDefaultBlockedTimeFormValues,
  toBlockedTimeFormValues,
  validateBlockedTimeForm,
} from './blocked-time-form'
import { formatBlockedTimeDateText, formatBlockedTimeTimeText } from './blocked-time-texts'

/**
 * Months count from zero, so 4 is May. The date is made in the zone that is set at the moment of
 * the call.
 */
const may = (day: number, hour = 9) => new Date(2026, 4, day, hour)

/**
 * The spaces around the title are there to be trimmed by the payload builders.
 */
const filled = (values: Partial<DatedFormValues> = {}): DatedFormValues => ({
  ...getDefaultBlockedTimeFormValues(),
  title: ' مرخصی ',
  startDate: may(12),
  ...values,
})

const store = (values: DatedFormValues): BlockedTime => ({
  id: 'block',
  isActive: true,
  ...buildCreateBlockedTimePayload(values, 'shiva'),
})

const describeBlock = (block: BlockedTime) => [formatBlockedTimeDateText(block), formatBlockedTimeTimeText(block)]

beforeEach(() => {
  vi.stubEnv('TZ', 'Asia/Tehran')
  // It is now 22:00 on 10 May in Tehran. The zone has to be stubbed first, because may reads it.
  vi.setSystemTime(may(10, 22))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

// The changes are functions because this table is built before beforeEach has set the zone. 10 May
// at 09:00 passes although it is already 22:00, since only days are compared, and 23:00 on 9 May
// is past. An end date counts only in a date range and the hours only in a time range, so the
// weekly whole day with an earlier end and a late start has no errors. Equal times, 18:00 to
// 18:00, are refused.
test.each<[() => Partial<DatedFormValues>, object]>([
  [() => ({ startDate: may(10) }), {}],
  [() => ({ title: ' ', startDate: undefined }), { title: 'titleRequired', startDate: 'startDateRequired' }],
  [() => ({ startDate: may(9, 23) }), { startDate: 'pastDate' }],
  [() => ({ recurrenceMode: 'date_range' }), { endDate: 'endDateRequired' }],
  [() => ({ recurrenceMode: 'date_range', endDate: may(12, 0) }), {}],
  [() => ({ recurrenceMode: 'date_range', endDate: may(11) }), { endDate: 'endBeforeStart' }],
  [() => ({ recurrenceMode: 'weekly', endDate: may(11), startTime: '19:00' }), {}],
  [() => ({ type: 'time_range', startTime: '18:00' }), { endTime: 'endTimeBeforeStart' }],
  [() => ({ type: 'time_range', startTime: '', endTime: '' }), { startTime: 'timeRequired', endTime: 'timeRequired' }],
])('the form names every field that is wrong: case %#', (change, errors) => {
  expect(validateBlockedTimeForm(filled(change()), 'personal')).toEqual(errors)
})

// The option for all locations counts as no choice, just like an unset field.
test("the business's block needs a branch", () => {
  const errorOf = (locationId?: string) => validateBlockedTimeForm(filled({ locationId }), 'location').locationId
  expect([undefined, ALL_LOCATIONS_OPTION, 'north'].map(errorOf)).toEqual([
    'locationRequired',
    'locationRequired',
    undefined,
  ])
})

test.each(['Asia/Tehran', 'America/Los_Angeles'])(
  'in %s whole days are stored, listed and edited as picked',
  (zone) => {
    // Replaces the zone set by beforeEach, and must come before the dates are made. West of
    // Greenwich, midnight UTC falls on the evening before, so a local reading would show 11 May.
    vi.stubEnv('TZ', zone)
    const block = store(filled({ recurrenceMode: 'date_range', endDate: may(14) }))
    const span = { startsAt: '2026-05-12T00:00:00.000Z', endsAt: '2026-05-14T23:59:59.999Z' }
    expect(block).toMatchObject({ ...span, title: 'مرخصی', personnelId: 'shiva' })
    expect(block).not.toHaveProperty('description')
    expect(describeBlock(block)).toEqual(['۲۲ اردیبهشت ۱۴۰۵ تا ۲۴ اردیبهشت ۱۴۰۵', 'تمام روز'])
    // The picked 09:00 on the dates is gone, as only the day survives. The start time is the usual
    // one and not the clock time of the stored instant.
    expect(toBlockedTimeFormValues(block)).toMatchObject({
      startDate: may(12, 0),
      endDate: may(14, 0),
      startTime: '09:00',
    })
  },
)

// Both blocks carry the end date 14 May. The weekly one ignores it and ends on the 12th, while the
// date range ends on the 14th. Tehran is 3:30 ahead of UTC, so 13:00 is stored as 09:30.
test('a weekly block keeps to its one day, and a range of hours over several days is one span', () => {
  const hours = { type: 'time_range', startTime: '13:00', endTime: '14:00', endDate: may(14) } as const
  const weekly = store(filled({ ...hours, recurrenceMode: 'weekly' }))
  expect(weekly).toMatchObject({ startsAt: '2026-05-12T09:30:00.000Z', endsAt: '2026-05-12T10:30:00.000Z' })
  // With the type recurring, the formatter must find out from the span that hours are meant and
  // not a whole day.
  expect(describeBlock({ ...weekly, type: 'recurring' })).toEqual(['هر سه‌شنبه', '۱۳:۰۰ تا ۱۴:۰۰'])
  expect(store(filled({ ...hours, recurrenceMode: 'date_range' })).endsAt).toBe('2026-05-14T10:30:00.000Z')
})

test('a change clears an emptied description, and says nothing of member or repetition', () => {
  // The strict comparison fails on additional keys, even undefined ones, and so proves that
  // personnelId and recurrenceMode are absent.
  expect(buildUpdateBlockedTimePayload(filled({ description: '  ' }))).toStrictEqual({
    type: 'full_day',
    title: 'مرخصی',
    description: '',
    startsAt: '2026-05-12T00:00:00.000Z',
    endsAt: '2026-05-12T23:59:59.999Z',
  })
})
