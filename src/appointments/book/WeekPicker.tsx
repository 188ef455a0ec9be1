/*
 * Lets her pick a week in a sheet, by stepping seven days or by tapping a day in a Jalali
 * calendar. The chosen week belongs to the caller: it comes in as weekStart and leaves through
 * onMove. Only the month on view is kept here. A step leaves the sheet open, whereas a tapped day
 * moves and then closes it.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { jalaliDate } from '@/shared/time/jalali-date'
import { Button } from '@/ui/Button'
import { JalaliCalendar } from '@/ui/dates/JalaliCalendar'
import { BottomSheet } from '@/ui/sheets/BottomSheet'
import { addDays, isBeforeCurrentWeek } from '../visit/salon-days'

/**
 * Both the calendar's disabled test and its choice go through this, so a day is judged and chosen
 * as its whole week.
 */
const getWeekStart = (day: Date): Date => jalaliDate(day).startOf('week').toDate()

interface WeekPickerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  weekStart: Date
  /** No week before this one can be chosen. */
  isEarliest: boolean
  onMove: (weekStart: Date) => void
}

/** Any day of a week chooses it. */
export function WeekPicker({ open, onOpenChange, weekStart, isEarliest, onMove }: WeekPickerProps) {
  const { t } = useTranslation('appointments')
  const [month, setMonth] = useState(weekStart)
  const [shown, setShown] = useState({ open, weekStart })
  // Set while rendering, so the old month is never painted when the sheet opens or the week moves.
  // The weeks are compared by time, since an equal Date in a new object would otherwise throw her
  // back from a month she has leafed to.
  if (shown.open !== open || shown.weekStart.getTime() !== weekStart.getTime()) {
    setShown({ open, weekStart })
    setMonth(weekStart)
  }
  return (
    <BottomSheet
      tall
      open={open}
      onOpenChange={onOpenChange}
      footer={
        <Button variant="outline" className="w-full" onClick={() => onOpenChange(false)}>
          {t('reschedule.close')}
        </Button>
      }
    >
      <div className="flex flex-col gap-3">
        <h2 className="text-center font-semibold text-ink text-title-3">{t('weekSelector.openPicker')}</h2>
        <div className="flex gap-2 *:flex-1">
          <Button variant="outline" size="sm" disabled={isEarliest} onClick={() => onMove(addDays(weekStart, -7))}>
            {t('weekSelector.previousWeek')}
          </Button>
          <Button variant="outline" size="sm" onClick={() => onMove(addDays(weekStart, 7))}>
            {t('weekSelector.nextWeek')}
          </Button>
        </div>
        <JalaliCalendar
          currentMonth={month}
          onMonthChange={setMonth}
          selectedDate={weekStart}
          selectableMonth
          selectableYear
          containerOpen={open}
          disabled={(day) => isBeforeCurrentWeek(getWeekStart(day))}
          onDateSelect={(day) => {
            onMove(getWeekStart(day))
            onOpenChange(false)
          }}
        />
      </div>
    </BottomSheet>
  )
}
