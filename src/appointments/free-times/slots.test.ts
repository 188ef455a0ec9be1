/*
 * Checks the slot helpers and the loader against a clock set to Tehran, three and a half hours
 * ahead of UTC, where a local day spreads over two UTC dates. The zone is set for the whole run
 * because the helpers read local time from the environment; one test switches to UTC and back.
 * Answers of the service are faked by a spy, so nothing goes over the network.
 */
import { AxiosError, AxiosHeaders } from 'axios'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { appointmentsApi } from '@/session/operations'
import { i18n } from '@/texts'
import {
  formatSlotLabel,
  getSchedulingContextSubtitle,
  getUtcDatesOfLocalDay,
  groupSlotsByPeriod,
  mergeDaySlots,
  normalizeSlotTime,
  parseSchedulingWriteConflict,
  parseSlotsResponse,
} from './slots'
import { createSlotsLoader } from './slots.query'

const { TZ } = process.env
beforeAll(() => {
  process.env.TZ = 'Asia/Tehran'
})
afterAll(() => {
  process.env.TZ = TZ
})

/**
 * Zero minutes gives a slot that ends when it starts, which the merge test uses as one to be
 * dropped.
 */
const slot = (startTime: string, minutes = 30) => ({
  startTime,
  endTime: new Date(Date.parse(startTime) + minutes * 60_000).toISOString(),
  isAvailable: true,
})

// Midnight in Tehran is 20:30 UTC of the evening before, so 10 March begins on the 9th in UTC. The
// other rows make that step back cross a month and a year.
test.each([
  ['an ordinary day', new Date(2026, 2, 10), ['2026-03-09', '2026-03-10']],
  ['the first of a month', new Date(2026, 2, 1, 15), ['2026-02-28', '2026-03-01']],
  ['New Year', new Date(2027, 0, 1), ['2026-12-31', '2027-01-01']],
])('%s in Tehran touches two dates in UTC', (_, day, dates) => {
  expect(getUtcDatesOfLocalDay(day)).toEqual(dates)
})

test('a day in Greenwich touches one', () => {
  process.env.TZ = 'UTC'
  expect(getUtcDatesOfLocalDay(new Date(2026, 2, 10))).toEqual(['2026-03-10'])
  process.env.TZ = 'Asia/Tehran'
})

// The day runs from 20:30 UTC on 28 February to 20:30 UTC on 1 March. Of the seven slots two
// survive: the others start too early, start at the end bound, repeat an instant, last no time or
// have an unreadable start.
test('a day keeps the slots that start in it, each once, whatever spelling their instants come in', () => {
  const merged = mergeDaySlots(new Date(2026, 2, 1), [
    slot('2026-03-01T06:00:00.000Z'),
    slot('2026-02-28T20:45:00Z'), // 00:15 on the day itself
    slot('2026-02-28T20:15:00Z'), // 23:45 the evening before
    slot('2026-03-01T09:30:00+03:30'), // the first one again
    slot('2026-03-01T20:30:00Z'), // midnight, the next day's first
    slot('2026-03-01T07:00:00Z', 0),
    { startTime: 'soon', endTime: '2026-03-01T08:00:00Z', isAvailable: true },
  ])
  expect(merged.map(({ startTime }) => startTime)).toEqual(['2026-02-28T20:45:00Z', '2026-03-01T06:00:00.000Z'])
})

// Slots and context are judged apart: data that is no list still leaves a good context readable.
// An unknown mode, in turn, voids the whole context.
test('an answer is read whatever comes with it', () => {
  const context = { mode: 'location_hours', isDefaultedLocation: true, locationName: ' ونک ' }
  const { slots, schedulingContext } = parseSlotsResponse({ data: 'none', meta: { schedulingContext: context } })
  expect(slots).toEqual([])
  expect(schedulingContext).toMatchObject({ ...context, locationId: null })
  const t = i18n.getFixedT('fa', 'appointments')
  expect(getSchedulingContextSubtitle(schedulingContext, t)).toEqual({ subtitle: 'نوبت‌ها برای شعبه ونک' })
  expect(parseSlotsResponse({ data: [], meta: { schedulingContext: { ...context, mode: 'other' } } })).toEqual({
    slots: [],
    schedulingContext: null,
  })
  expect(parseSlotsResponse('<html>')).toEqual({ slots: [], schedulingContext: null })
})

// Each date answers with one slot at 21:00 UTC, which is 00:30 of the next day in Tehran. So 1
// March keeps the slot of 28 February, and 2 March that of 1 March. Two days with two dates each
// make three requests, not four.
test('neighbouring days ask for the date that they share once', async () => {
  const ask = vi.spyOn(appointmentsApi, 'getBusinessAvailableSlots')
  ask.mockImplementation(async ({ date }) => ({ success: true, data: [slot(`${date}T21:00:00Z`)] }))
  const load = createSlotsLoader({ businessId: 'b', serviceIds: ['c', 'a'] })
  const days = [await load(new Date(2026, 2, 1)), await load(new Date(2026, 2, 2))]
  expect(days.map(({ slots }) => slots.map(({ startTime }) => startTime))).toEqual([
    ['2026-02-28T21:00:00Z'],
    ['2026-03-01T21:00:00Z'],
  ])
  expect(ask.mock.calls.map(([question]) => question.date)).toEqual(['2026-02-28', '2026-03-01', '2026-03-02'])
  // 3 March needs the remembered 2 March and the new 3 March; the one failing request is enough to
  // reject the whole day.
  ask.mockRejectedValue(new Error('offline'))
  await expect(load(new Date(2026, 2, 3))).rejects.toThrow('offline')
  ask.mockRestore()
})

// '24:00' fits the pattern but is no hour of the day, and 06:30 UTC becomes 10:00 in Tehran. The
// slots go in out of order to show that the groups follow the periods, with 12:00 and 17:00
// opening theirs; 'soon' belongs to none.
test('times of day are shown with two digits and fall into three periods', () => {
  const times = ['9:05', ' 23:59 ', '24:00', '2026-03-10T06:30:00Z']
  expect(times.map(normalizeSlotTime)).toEqual(['09:05', '23:59', null, '10:00'])
  const slots = ['17:00', '11:59', '12:00', '16:59', 'soon'].map((startTime) => ({ ...slot('2026-03-10'), startTime }))
  expect(groupSlotsByPeriod(slots).map((group) => [group.period, ...group.slots.map(formatSlotLabel)])).toEqual([
    ['morning', '۱۱:۵۹'],
    ['noon', '۱۲:۰۰', '۱۶:۵۹'],
    ['night', '۱۷:۰۰'],
  ])
})

test('only a scheduling conflict is one, with or without a better time', () => {
  // Builds the error that axios would throw for a refusal, so that status and code can be varied
  // one at a time.
  const refuse = (status: number, code: string, details?: object) => {
    const config = { headers: new AxiosHeaders() }
    const data = { error: { code, message: 'پر شد', details } }
    return new AxiosError('', '', config, null, { status, data, statusText: '', headers: {}, config })
  }
  const conflict = { code: 'APPOINTMENT_SCHEDULING_WRITE_CONFLICT', message: 'پر شد' }
  const suggestedScheduledDate = '2026-03-10T06:30:00.000Z'
  expect(parseSchedulingWriteConflict(refuse(409, conflict.code, { suggestedScheduledDate }))).toEqual({
    ...conflict,
    suggestedScheduledDate,
  })
  expect(parseSchedulingWriteConflict(refuse(409, conflict.code))).toEqual({
    ...conflict,
    suggestedScheduledDate: null,
  })
  expect(parseSchedulingWriteConflict(refuse(409, 'APPOINTMENT_OVERLAPS_EXISTING'))).toBeNull()
  expect(parseSchedulingWriteConflict(refuse(422, conflict.code))).toBeNull()
  expect(parseSchedulingWriteConflict(new Error('409'))).toBeNull()
})
