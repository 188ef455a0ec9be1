/*
 * Shows the status of appointments and their peak hours side by side, drawn from two reports that
 * can fail separately. Each card gets the charts and the query state of its own report, so one can
 * show an error while the other keeps its chart. With neither report at hand, a single card stands
 * for the whole section.
 */
import { CalendarSearch, ChartPie, Clock } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { AppointmentsPeakHoursReport, AppointmentsReport } from '@/shared/lib/api/openapi/records/reports'
import { hasDonutData, hasSeriesData } from '@/ui/charts/chart-data'
import { DonutChart } from '@/ui/charts/DonutChart'
import { SectionGroup } from '@/ui/SectionGroup'
import { CARD_PAIR, ReportCard, type ReportSource } from '../sections/ReportCard'
import { PeakHoursHeatmap } from './PeakHoursHeatmap'

/**
 * The charts and sources go in pairs: `charts` with `statusSource`, `peakHoursCharts` with
 * `peakHoursSource`. Mixed up, a card would offer a retry of the other report.
 */
interface AppointmentsAnalysisSectionProps {
  isLoading?: boolean
  charts?: AppointmentsReport['charts']
  peakHoursCharts?: AppointmentsPeakHoursReport['charts']
  statusSource?: ReportSource
  peakHoursSource?: ReportSource
}

export function AppointmentsAnalysisSection(props: AppointmentsAnalysisSectionProps) {
  const { t } = useTranslation('reports')
  const { isLoading, charts, peakHoursCharts, statusSource, peakHoursSource } = props
  const heading = { title: t('appointments.title'), icon: <CalendarSearch aria-hidden /> }
  // If both reports failed, the error and the retry are those of the status report. If that one
  // did not fail, the other source is passed, and its own `isError` decides between an error and
  // "no data".
  if (!isLoading && !charts && !peakHoursCharts) {
    return <ReportCard {...heading} hasData={false} source={statusSource?.isError ? statusSource : peakHoursSource} />
  }
  return (
    <SectionGroup {...heading}>
      <div className={CARD_PAIR}>
        <ReportCard
          icon={<ChartPie aria-hidden />}
          title={t('appointments.statusBreakdown')}
          isLoading={isLoading}
          hasData={hasDonutData(charts?.status)}
          source={statusSource}
        >
          <DonutChart points={charts?.status} valueFormat="count" seriesName={t('appointments.statusBreakdown')} />
        </ReportCard>
        <ReportCard
          icon={<Clock aria-hidden />}
          title={t('appointments.peakHours')}
          isLoading={isLoading}
          hasData={hasSeriesData(peakHoursCharts?.peakHours)}
          source={peakHoursSource}
        >
          <PeakHoursHeatmap data={peakHoursCharts?.peakHours} />
        </ReportCard>
      </div>
    </SectionGroup>
  )
}
