/*
 * Holds the rules for free times that need no network: which UTC dates to ask for, how to read the
 * answers, how to merge them into a local day, and how to label and group the result. Bodies and
 * errors come in as unknown and are checked field by field, so an odd answer ends as empty values
 * instead of an exception. The formatting half works on the slots' texts, the merging half on
 * their instants.
 */
import type { TFunction } from 'i18next'
import { toPersianDigits } from '@/shared/digits'
import { readErrorDetail } from '@/shared/lib/api/api-error-classifiers'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { SchedulingMode } from '@/shared/lib/api/openapi/enumerations'
import type { AvailableSlot, SchedulingContext } from '@/shared/lib/api/openapi/records/appointments'
import { isRecord } from '@/shared/record'
import { formatJalaliDate } from '@/shared/time/jalali-date'
import { DAY_MS } from '@/shared/time/time-units'
import { getDayWindow } from '@/shared/time/time-windows'

export interface DaySlots {
  slots: AvailableSlot[]
  schedulingContext: SchedulingContext | null
}

/**
 * This one object is handed out wherever there is nothing to show, so it must not be changed in
 * place.
 */
export const EMPTY_DAY_SLOTS: DaySlots = { slots: [], schedulingContext: null }

/** The service lists free times by UTC date; a day in Tehran touches two of them. */
export function getUtcDatesOfLocalDay(day: Date): string[] {
  const { from, to } = getDayWindow(day)
  const dates: string[] = []
  // Starts at UTC midnight of the window's first date, not at the window's start, and steps by
  // whole days. For 10 March in Tehran the window opens at 20:30 UTC on the 9th: the loop takes
  // the 9th and the 10th, and midnight of the 11th is already past the end.
  for (let time = Date.parse(from.slice(0, 10)); time < Date.parse(to); time += DAY_MS) {
    dates.push(new Date(time).toISOString().slice(0, 10))
  }
  return dates
}

/** The slots that start within the day, each once, earliest first. */
export function mergeDaySlots(day: Date, slots: readonly AvailableSlot[]): AvailableSlot[] {
  const { from, to } = getDayWindow(day)
  const [dayStart, dayEnd] = [Date.parse(from), Date.parse(to)]
  const found = new Map<string, { start: number; slot: AvailableSlot }>()
  for (const slot of slots) {
    const [start, end] = [Date.parse(slot.startTime), Date.parse(slot.endTime)]
    // The key is made of parsed instants, so two spellings of one slot collide and the first one
    // met is kept. Slots with the same start but another end both stay.
    const key = `${start}/${end}`
    // An unreadable start or end parses to NaN, which fails these comparisons, so such a slot
    // falls out without a check of its own. The end bound is exclusive: a slot at the next
    // midnight belongs to the next day.
    if (start >= dayStart && start < dayEnd && end > start && !found.has(key)) found.set(key, { start, slot })
  }
  return [...found.values()].sort((a, b) => a.start - b.start).map(({ slot }) => slot)
}

/** A start that can still be chosen. */
export const isAhead = (start: string): boolean => Date.parse(start) >= Date.now()

const readText = (value: unknown): string | null => (typeof value === 'string' ? value : null)

const isSchedulingMode = (value: unknown): value is SchedulingMode =>
  Object.values<unknown>(SchedulingMode).includes(value)

export function parseSchedulingContext(meta: unknown): SchedulingContext | null {
  const context = isRecord(meta) ? meta.schedulingContext : null
  if (!isRecord(context)) return null
  const { mode, isDefaultedLocation, locationId, locationName, dayOpenAt, dayCloseAt } = context
  // Mode and flag are required, and without them the whole context is dropped; the remaining
  // fields merely turn to null when they are not text.
  if (!isSchedulingMode(mode) || typeof isDefaultedLocation !== 'boolean') return null
  return {
    mode,
    isDefaultedLocation,
    locationId: readText(locationId),
    locationName: readText(locationName),
    dayOpenAt: readText(dayOpenAt),
    dayCloseAt: readText(dayCloseAt),
  }
}

/**
 * Checks that both times are text, not that they are dates; unreadable ones are dropped later by
 * mergeDaySlots.
 */
const isSlot = (value: unknown): value is AvailableSlot =>
  isRecord(value) && typeof value.startTime === 'string' && typeof value.endTime === 'string'

export function parseSlotsResponse(body: unknown): DaySlots {
  if (!isRecord(body)) return EMPTY_DAY_SLOTS
  return {
    slots: Array.isArray(body.data) ? body.data.filter(isSlot) : [],
    schedulingContext: parseSchedulingContext(body.meta),
  }
}

/** "HH:mm" of a time of day or of an instant's local time; null when the text is neither. */
export function normalizeSlotTime(text: string): string | null {
  // When the pattern doesn't match, both parts fall back to empty and the text is tried as an
  // instant. '9:05' gives '09:05' directly, while '24:00' matches but fails the hour check and
  // ends as null.
  const [, hours = '', minutes = ''] = /^(\d{1,2}):([0-5]\d)$/.exec(text.trim()) ?? []
  if (hours && Number(hours) < 24) return `${hours.padStart(2, '0')}:${minutes}`
  return formatJalaliDate(text.trim(), 'HH:mm') || null
}

/**
 * A start that can't be read is shown as it came instead of leaving the button blank.
 */
export const formatSlotLabel = ({ startTime }: AvailableSlot): string =>
  toPersianDigits(normalizeSlotTime(startTime) ?? startTime)

export type SlotPeriod = 'morning' | 'noon' | 'night'

const SLOT_PERIODS: readonly SlotPeriod[] = ['morning', 'noon', 'night']

/**
 * Comparing the times as text works because normalizeSlotTime pads the hour: '09:05' sorts before
 * '12:00', which '9:05' would not. 11:59 is morning, 12:00 to 16:59 noon, and the rest night, so
 * 00:15 counts as morning. A slot with an unreadable time has no period and appears in no group.
 */
function getSlotPeriod({ startTime }: AvailableSlot): SlotPeriod | null {
  const time = normalizeSlotTime(startTime)
  if (time === null) return null
  if (time < '12:00') return 'morning'
  return time < '17:00' ? 'noon' : 'night'
}

/** Periods without a slot are left out. */
export function groupSlotsByPeriod(slots: readonly AvailableSlot[]): { period: SlotPeriod; slots: AvailableSlot[] }[] {
  return SLOT_PERIODS.map((period) => ({
    period,
    slots: slots.filter((slot) => getSlotPeriod(slot) === period),
  })).filter((group) => group.slots.length > 0)
}

/** Says for which branch the times were found; spread into the heading of the times. */
export function getSchedulingContextSubtitle(
  context: SchedulingContext | null,
  t: TFunction<'appointments'>,
): { subtitle: string } | undefined {
  // A missing or blank name gives undefined, which can be spread without adding a subtitle.
  const name = context?.locationName?.trim()
  if (!name) return undefined
  const isChosenByService = context?.isDefaultedLocation
  return {
    subtitle: isChosenByService ? t('create.datetime.schedulingContext.defaultedLocationSubtitle', { name }) : name,
  }
}

const WRITE_CONFLICT = 'APPOINTMENT_SCHEDULING_WRITE_CONFLICT'

export interface SchedulingWriteConflict {
  code: typeof WRITE_CONFLICT
  message: string
  /** A time that is free instead. */
  suggestedScheduledDate: string | null
}

/** The time was taken while the user was choosing; null for every other failure. */
export function parseSchedulingWriteConflict(error: unknown): SchedulingWriteConflict | null {
  // The error's detail is read for status 409 alone; otherwise the empty object has no code and
  // the next check returns null. The code is compared too, because other refusals, such as an
  // overlap, also come as 409.
  const refusal = getHttpStatus(error) === 409 ? readErrorDetail(error) : {}
  if (refusal.code !== WRITE_CONFLICT) return null
  const details = isRecord(refusal.details) ? refusal.details : {}
  return {
    code: WRITE_CONFLICT,
    message: readText(refusal.message) ?? '',
    suggestedScheduledDate: readText(details.suggestedScheduledDate),
  }
}
