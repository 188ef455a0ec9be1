/*
 * Converts between instants and Tehran's clock, and decides when a campaign may go out. A picked
 * wall date becomes an ISO instant, which `checkScheduleWindow` holds against the present moment;
 * the time and day checks for pickers both go through it, so they can't disagree with it.
 */
import { toPersianDigits } from '@/shared/digits'
import { formatJalaliDate, formatPersianDate, jalaliDate, toGregorianDateKey } from '@/shared/time/jalali-date'
import { HOUR_MS } from '@/shared/time/time-units'

// A send time is read off a clock in Tehran. Pickers know only the device's zone, so they are handed a date whose
// local fields show that clock.
const TEHRAN_OFFSET_MS = 12_600_000
/**
 * The limit itself is excluded: a lead of exactly seven days is too far.
 */
const MAX_LEAD_MS = 7 * 24 * HOUR_MS
const FIRST_HOUR = 8
/**
 * The first closed hour, so 20:59 is the last minute allowed.
 */
const FIRST_QUIET_HOUR = 21

export type SmsCampaignScheduleIssue = 'past' | 'tooFar' | 'quietHours'

export const toTehranScheduleIso = (wall: Date): string =>
  `${toGregorianDateKey(wall)}T${formatJalaliDate(wall, 'HH:mm')}:00+03:30`

/** Its UTC fields show Tehran's clock. */
function shiftToTehran(instant: string): Date | null {
  const moment = Date.parse(instant)
  return Number.isNaN(moment) ? null : new Date(moment + TEHRAN_OFFSET_MS)
}

/**
 * Copies the shifted UTC fields into local ones and drops the seconds. 06:00 UTC gives a date that
 * reads 09:30 on any device.
 */
export function toTehranWallDate(instant: string): Date | null {
  const at = shiftToTehran(instant)
  return at && new Date(at.getUTCFullYear(), at.getUTCMonth(), at.getUTCDate(), at.getUTCHours(), at.getUTCMinutes())
}

export function getTehranMinuteOfDay(instant: string): number | null {
  const at = shiftToTehran(instant)
  return at && at.getUTCHours() * 60 + at.getUTCMinutes()
}

export function checkScheduleWindow(instant: string, now: number): SmsCampaignScheduleIssue | null {
  const minute = getTehranMinuteOfDay(instant)
  const lead = Date.parse(instant) - now
  // An unreadable instant counts as past, which keeps it from being accepted.
  if (minute === null || lead <= 0) return 'past'
  if (lead >= MAX_LEAD_MS) return 'tooFar'
  return minute < FIRST_HOUR * 60 || minute >= FIRST_QUIET_HOUR * 60 ? 'quietHours' : null
}

export const isScheduleTimeAllowed = (wall: Date, now = Date.now()): boolean =>
  checkScheduleWindow(toTehranScheduleIso(wall), now) === null

export function isScheduleDayDisabled(day: Date, now = Date.now()): boolean {
  const allows = (hour: number, minute: number) =>
    isScheduleTimeAllowed(new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour, minute), now)
  // Full hours alone would close today too early: at 20:30 only 20:59 can still show that time is
  // left.
  for (let hour = FIRST_HOUR; hour < FIRST_QUIET_HOUR; hour++) if (allows(hour, 0)) return false
  return !allows(FIRST_QUIET_HOUR - 1, 59)
}

export const formatCampaignDateTime = (instant: string): string =>
  formatPersianDate(toTehranWallDate(instant), 'D MMMM YYYY، HH:mm')

/**
 * Less than 48 hours old reads as relative time; older or future dates show day and month.
 */
export function formatCampaignListDate(instant: string): string {
  const date = jalaliDate(instant)
  const age = Date.now() - date.valueOf()
  return toPersianDigits(age >= 0 && age < 48 * HOUR_MS ? date.fromNow() : date.format('D MMMM'))
}
