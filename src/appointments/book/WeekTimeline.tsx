/*
 * Draws one row per day: a skeleton while it loads, a short row if it is empty, or a card with its
 * visits. Visits are grouped once by Gregorian date key, and the same key marks the selected day.
 * A tap runs selectDay, which may also lead on to the create page; a card offers creation only
 * once its day is selected.
 */
import { useState } from 'react'
import { useNavigate } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { toGregorianDateKey } from '@/shared/time/jalali-date'
import { startOfToday } from '@/shared/time/time-windows'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { buildAppointmentCreatePath } from '../create-paths'
import { DayGrid } from '../rows/DayGrid'
import { canCreateAppointment } from '../visit/appointment-status-transitions'
import { type DayStatusKind, getDayStatusKind, isDayClosed, isEmptyDayKind } from '../visit/salon-days'
import { groupAppointmentsByDay } from '../visit/select-visits'
import { DayCard } from './DayCard'
import { DaySkeleton } from './DaySkeleton'
import { EmptyDayRow } from './EmptyDayRow'

interface WeekTimelineProps {
  days: Date[]
  appointments: Appointment[]
  isDayLoading: (day: Date) => boolean
  hours: WorkingHoursRow[]
}

/** The week's days: an empty one books on one tap, one with visits is selected first. */
export function WeekTimeline({ days, appointments, isDayLoading, hours }: WeekTimelineProps) {
  const navigate = useNavigate()
  const { hasPermission } = usePermissions()
  // A key instead of a Date, so the selection still matches when the caller builds new Date
  // objects for the same days.
  const [selectedKey, setSelectedKey] = useState<string | null>(null)
  const canCreate = canCreateAppointment(hasPermission)
  const byDay = groupAppointmentsByDay(appointments, days)
  // What a colleague books moves the rows after it, and the days below.
  const visitIds = days.map((day) => byDay.get(toGregorianDateKey(day))?.map(({ id }) => id))
  // Each row's id strings together the visits of its day and of all days before it. With visits a,
  // none and b the ids are "a", "a," and "a,,b"; a new visit c on the second day changes the last
  // two and leaves the first.
  const grid = useSteadyRows<HTMLDivElement>(days.map((_, index) => ({ id: String(visitIds.slice(0, index + 1)) })))
  // Sent as a full instant. At UTC+3:30, local midnight of 9 May 2026 reads
  // 2026-05-08T20:30:00.000Z, so cutting it to its date part would name the day before.
  const createOn = (day: Date) => navigate(buildAppointmentCreatePath({ date: day.toISOString() }))
  const selectDay = (day: Date, kind: DayStatusKind) => {
    setSelectedKey(toGregorianDateKey(day))
    // An empty day in the past, or one tapped without the permission, is only selected.
    if (isEmptyDayKind(kind) && canCreate && day >= startOfToday()) createOn(day)
  }
  return (
    <DayGrid ref={grid}>
      {days.map((day, index) => {
        const key = toGregorianDateKey(day)
        // Must come before the visits are looked up, or a day still on its way would pass for an
        // empty one.
        if (isDayLoading(day)) return <DaySkeleton key={key} hasVisits={index % 2 === 0} />
        const visits = byDay.get(key) ?? []
        const kind = getDayStatusKind(day, visits, { isClosed: isDayClosed(day, hours) })
        const selection = { isSelected: key === selectedKey, onSelect: () => selectDay(day, kind) }
        if (isEmptyDayKind(kind)) return <EmptyDayRow key={key} day={day} kind={kind} {...selection} />
        return (
          <DayCard
            key={key}
            day={day}
            appointments={visits}
            {...selection}
            onCreate={canCreate && selection.isSelected ? () => createOn(day) : undefined}
          />
        )
      })}
    </DayGrid>
  )
}
