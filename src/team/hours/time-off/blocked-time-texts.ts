/*
 * Puts a block's date and hours into Persian words for display. Both functions first settle
 * whether the block closes whole days, since that decides how its instants are read.
 */
import '@/texts/blockedTimes'
import { toPersianDigits } from '@/shared/digits'
import { BlockedTimeKind, BlockedTimeRecurrence } from '@/shared/lib/api/openapi/enumerations'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { i18n } from '@/texts'
import { formatInstantTime, getBlockedTimeKind, instantToLocalDate } from './blocked-time-instants'

const isFullDay = (block: BlockedTime): boolean => getBlockedTimeKind(block) === BlockedTimeKind.FullDay

export function formatBlockedTimeDateText(block: BlockedTime): string {
  // The whole-day flag keeps the date the same in each zone: read locally in Los Angeles, midnight
  // UTC on 12 May would show the 11th.
  const formatDay = (instant: string, pattern = 'D MMMM YYYY') =>
    formatPersianDate(instantToLocalDate(instant, isFullDay(block)), pattern)
  if (block.recurrenceMode === BlockedTimeRecurrence.Weekly) {
    return i18n.t('blockedTimes:list.weeklyOn', { weekday: formatDay(block.startsAt, 'dddd') })
  }
  const [start, end] = [formatDay(block.startsAt), formatDay(block.endsAt)]
  // The formatted days are compared, not the instants, so a date range within one day shows a
  // single date.
  const isRange = block.recurrenceMode === BlockedTimeRecurrence.DateRange && start !== end
  return isRange ? i18n.t('blockedTimes:list.dateRange', { start, end }) : start
}

export function formatBlockedTimeTimeText(block: BlockedTime): string {
  // Must come before the clock is read: in Tehran a whole day stored in UTC would show as 03:30 to
  // 03:29.
  if (isFullDay(block)) return i18n.t('blockedTimes:list.fullDay')
  const formatTime = (instant: string) => toPersianDigits(formatInstantTime(instant))
  return i18n.t('blockedTimes:list.timeRange', { start: formatTime(block.startsAt), end: formatTime(block.endsAt) })
}
