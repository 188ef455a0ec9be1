/*
 * Fills the head card of the appointments report: the total as the lead figure and six tiles below
 * it. All formatting happens here, while the layout and the loading skeletons are left to
 * `ReportSummaryCard`. A missing count is written as 0, but a missing rate, average, day or hour
 * as a dash.
 */
import { CalendarCheck, CalendarDays, CalendarRange, CircleCheck, CircleX, Clock, UserX } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { isPresent } from '@/session/query-helpers'
import type { AppointmentsStatistics } from '@/shared/lib/api/openapi/records/reports'
import { WithUnit } from '@/ui/Amount'
import { showChange } from '../sections/PercentChangeBadge'
import { ReportSummaryCard } from '../sections/ReportSummaryCard'
import { formatCount, formatReportPercent, NO_FIGURE } from '../sections/report-figures'
import { formatAveragePerDay, formatBusiestHour, formatReportDayLabel } from './appointment-statistics'

interface AppointmentsSummarySectionProps {
  isLoading?: boolean
  statistics?: AppointmentsStatistics
}

/**
 * The default makes all fields undefined rather than failing when no statistics are passed, as
 * during loading. The tiles are built even then, because the card needs their captions and icons
 * beside the skeletons.
 */
export function AppointmentsSummarySection({ isLoading, statistics = {} }: AppointmentsSummarySectionProps) {
  const { t } = useTranslation('reports')
  // The completed count and the two rates are metrics with a `current` value; the average, the day
  // and the hour are plain values.
  const { completedAppointments, noShowRate, cancellationRate, averagePerDay, busiestDayOfWeek, busiestHour } =
    statistics
  // The tones are fixed by the kind of figure, not by its level, so the no-show icon has the
  // warning colour even at 0. A plain truth test could not replace `isPresent`: a busiest hour of
  // 0 is midnight and has to read as an hour, not as a dash. The six tiles stand in two rows of
  // three, or in one row on a large screen.
  return (
    <ReportSummaryCard
      icon={<CalendarCheck aria-hidden />}
      title={t('appointments.summaryTitle')}
      description={t('appointments.summaryDescription')}
      isLoading={isLoading}
      lead={{ label: t('appointments.totalAppointments'), value: formatCount(statistics.totalAppointments) }}
      className="grid-cols-3 sm:grid-cols-3 lg:grid-cols-6"
      tiles={[
        {
          label: t('metrics.completedAppointments'),
          value: formatCount(completedAppointments?.current),
          icon: <CircleCheck />,
          tone: 'success',
          badge: showChange(completedAppointments),
        },
        {
          label: t('appointments.noShowRate'),
          value: formatReportPercent(noShowRate?.current),
          icon: <UserX />,
          tone: 'warning',
        },
        {
          label: t('appointments.cancellationRate'),
          value: formatReportPercent(cancellationRate?.current),
          icon: <CircleX />,
          tone: 'danger',
        },
        {
          label: t('appointments.averagePerDay'),
          value: isPresent(averagePerDay) ? (
            <WithUnit figure={formatAveragePerDay(averagePerDay)} unit={t('services.bookings')} />
          ) : (
            NO_FIGURE
          ),
          icon: <CalendarRange />,
        },
        {
          label: t('appointments.busiestDay'),
          value: isPresent(busiestDayOfWeek) ? formatReportDayLabel(busiestDayOfWeek, t) : NO_FIGURE,
          icon: <CalendarDays />,
        },
        {
          label: t('appointments.busiestHour'),
          value: isPresent(busiestHour) ? formatBusiestHour(busiestHour) : NO_FIGURE,
          icon: <Clock />,
          tone: 'warning',
        },
      ]}
    />
  )
}
