/*
 * Holds the chosen week and feeds the selector and the timeline from it. One weekStart, clamped at
 * each drawing, drives the query, the days and the label, so they can't disagree. The selector's
 * choice returns through setSelectedWeekStart and starts the round again. Days that failed to load
 * are left out of the timeline and answered by one error card with a retry.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessWorkingHours } from '@/session/salon/working-hours.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { setAppointmentsScheduleTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { BOOK_APPOINTMENT_FIRST_STEP_ID } from '@/shell/tours/tour-starts'
import { SectionGroup } from '@/ui/SectionGroup'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { canCreateAppointment } from '../visit/appointment-status-transitions'
import { clampWeekStart, getCurrentWeekStart, getVisibleWeekDays } from '../visit/salon-days'
import { useWeekAppointments } from '../visit-data/visits-by-day.query'
import { WeekSelector } from './WeekSelector'
import { WeekTimeline } from './WeekTimeline'

export function WeeklySchedule({ businessId }: { businessId: string }) {
  const { t } = useTranslation('appointments')
  // Keeps what she chose, unclamped. Read weekStart below instead: this one can fall behind while
  // the page stays open.
  const [selectedWeekStart, setSelectedWeekStart] = useState(getCurrentWeekStart)
  // The page may have been left open since last week.
  const weekStart = clampWeekStart(selectedWeekStart)
  const week = useWeekAppointments(businessId, weekStart)
  const hours = useBusinessWorkingHours({ businessId })
  const days = getVisibleWeekDays(weekStart)
  // A failed day must not reach the timeline, where having no visits would make it look free. If
  // two days are missing, the others still show, and the shorter list brings up the error card.
  const readDays = days.filter((day) => !week.isDayMissing(day))
  // The tour is told the schedule is ready only when the week is neither loading nor in error.
  useTourSignal(setAppointmentsScheduleTourSignal, { businessId, isReady: !week.isLoading && !week.isError })
  return (
    <SectionGroup title={t('timeline.title')} tourReplay={<ScheduleTourReplay businessId={businessId} />}>
      <div data-tour={TOUR_ANCHORS.appointmentsSchedule} className="flex flex-col gap-2">
        <WeekSelector weekStart={weekStart} onChange={setSelectedWeekStart} />
        <WeekTimeline
          days={readDays}
          appointments={week.appointments}
          isDayLoading={week.isDayLoading}
          hours={hours.data ?? []}
        />
        {readDays.length < days.length && (
          <ConnectionErrorState title={t('errors.loadFailed')} onRetry={week.refetch} />
        )}
      </div>
    </SectionGroup>
  )
}

/** Only for those who may do what the tour shows, once they have finished or closed it. */
function ScheduleTourReplay({ businessId }: { businessId: string }) {
  const { hasPermission } = usePermissions()
  // Read before the permission is tested, because hooks must run in the same order at each
  // drawing.
  const { status } = useTourRecord(businessId, 'book-appointment')
  return (
    canCreateAppointment(hasPermission) && (
      <TourReplayButton
        businessId={businessId}
        tourId="book-appointment"
        stepId={BOOK_APPOINTMENT_FIRST_STEP_ID}
        status={status}
      />
    )
  )
}
