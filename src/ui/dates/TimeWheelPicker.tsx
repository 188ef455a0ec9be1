/*
 * Shows an hour wheel and a minute wheel side by side and keeps them on a time that may be chosen.
 * The caller owns hour and minute. On each render the day and its test become the options both
 * wheels draw from, and a choice passes through chooseHour or chooseMinute before it is reported.
 * An effect then reports whatever correction is still needed, so the caller must feed reported
 * values back in as props.
 */
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { StartTimeTest } from './calendar-day-metadata'
import { TimeWheelColumn } from './TimeWheelColumn'
import { chooseHour, chooseMinute, correctTime, type DayTime, getTimeOptions } from './time-wheel'

export interface TimeWheelPickerProps {
  hour: number
  minute: number
  onHourChange: (hour: number) => void
  onMinuteChange: (minute: number) => void
  /** Midnight of the day whose times are offered. */
  selectedCalendarDay?: Date | null
  validateStartTime?: StartTimeTest
  /** Leaves taken times out in place of showing them pale. */
  filterToValidSlots?: boolean
}

/**
 * Pads before the digits are converted: 7 becomes 07 first.
 */
const formatTwoDigits = (value: number) => toPersianDigits(String(value).padStart(2, '0'))

export function TimeWheelPicker({
  hour,
  minute,
  onHourChange,
  onMinuteChange,
  selectedCalendarDay = null,
  validateStartTime,
  filterToValidSlots = false,
}: TimeWheelPickerProps) {
  const { t } = useTranslation('common')
  const options = getTimeOptions(selectedCalendarDay, validateStartTime, filterToValidSlots)
  // Choosing an hour can move the minute too: with 14:37 as the first free time, going from 15:10
  // to hour 14 reports both 14 and 37.
  const report = (next: DayTime) => {
    if (next.hour !== hour) onHourChange(next.hour)
    if (next.minute !== minute) onMinuteChange(next.minute)
  }

  // Time goes by and days change under the wheels: what they show must stay free.
  const corrected = correctTime({ hour, minute }, options)
  // Without a dependency list this runs after every render, as the test may depend on the clock.
  // It settles because correctTime returns a free time unchanged. From 09:10 with 14:37 first
  // free, one pass reports hour 14 and the next minute 37.
  useEffect(() => {
    if (corrected.hour !== hour) onHourChange(corrected.hour)
    else if (corrected.minute !== minute) onMinuteChange(corrected.minute)
  })

  return (
    <div dir="ltr">
      <div className="relative grid grid-cols-2">
        <div className="absolute inset-x-0 top-[88px] h-[44px] rounded-control bg-sunken" />
        <TimeWheelColumn
          aria-label={t('units.hour')}
          items={options.hours}
          value={hour}
          onChange={(chosen) => report(chooseHour(chosen, minute, options))}
          isItemDisabled={(item) => !filterToValidSlots && !options.isHourValid(item)}
          formatItem={formatTwoDigits}
          align="end"
        />
        <TimeWheelColumn
          aria-label={t('units.minute')}
          items={options.listMinutes(hour)}
          value={minute}
          onChange={(chosen) => report({ hour, minute: chooseMinute(hour, chosen, options) })}
          isItemDisabled={(item) => !filterToValidSlots && !options.isMinuteValid(hour, item)}
          formatItem={formatTwoDigits}
          align="start"
        />
      </div>
      <div aria-hidden className="grid grid-cols-2 border-hairline border-t pt-2 text-caption text-ink-3">
        <span className="w-28 justify-self-end text-center">{t('units.hour')}</span>
        <span className="w-28 text-center">{t('units.minute')}</span>
      </div>
    </div>
  )
}
