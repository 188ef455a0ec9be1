/*
 * Puts together the page of the appointments report: a filter bar, the summary, the analysis and
 * an export card. Two queries feed it, and each block decides for itself which of them it has to
 * wait for. The summary follows the appointments query alone, while the analysis can do with
 * either answer.
 */
import { useTranslation } from 'react-i18next'
import { PageContent } from '@/ui/screens/PageContent'
import { ReportExportCard } from '../export/ReportExportCard'
import { ReportFilterBar } from '../filters/ReportFilterBar'
import { ServiceFilterDrawer } from '../filters/ReportMultiSelectDrawer'
import { useAppointmentsPeakHoursQuery, useAppointmentsReportQuery } from '../question/reports.query'
import { useReportPage } from '../question/use-report-page'
import { ReportQueryState } from '../sections/ReportQueryState'
import { AppointmentsAnalysisSection } from './AppointmentsAnalysisSection'
import { AppointmentsSummarySection } from './AppointmentsSummarySection'
import { mergeAppointmentStatistics } from './appointment-statistics'

export function AppointmentsReportPage() {
  const { t } = useTranslation('reports')
  const { businessId, question, filters, setServiceIds, stateOf, exportProps } = useReportPage()
  const appointments = useAppointmentsReportQuery(question)
  // Both queries ask the same question, which is what allows their figures to be merged into one
  // summary.
  const peakHours = useAppointmentsPeakHoursQuery(question)
  // The summary takes its state from the appointments query only: peak hours fill gaps once they
  // arrive, but neither delay the block nor make it fail. The analysis gets the state of both
  // queries, and its `data` merely tells that one has answered; the child therefore ignores its
  // argument and reads both queries itself. Each card is also given the state of its own query, so
  // that its error and its retry concern that one alone.
  return (
    <PageContent>
      <ReportFilterBar note={filters.serviceIds.length > 0 ? t('filters.appointmentsServiceClientNote') : undefined}>
        <ServiceFilterDrawer businessId={businessId} selectedIds={filters.serviceIds} onChange={setServiceIds} />
      </ReportFilterBar>
      <ReportQueryState
        {...stateOf(appointments)}
        data={appointments.data && mergeAppointmentStatistics(appointments.data.statistics, peakHours.data?.statistics)}
        loadingFallback={<AppointmentsSummarySection isLoading />}
        emptyTitle={t('queryStatus.emptyMetrics')}
        emptyDescription={t('queryStatus.emptyMetricsHint')}
      >
        {(statistics) => <AppointmentsSummarySection statistics={statistics} />}
      </ReportQueryState>
      <ReportQueryState
        {...stateOf(appointments, peakHours)}
        data={appointments.data ?? peakHours.data}
        loadingFallback={<AppointmentsAnalysisSection isLoading />}
        emptyTitle={t('queryStatus.emptyAppointments')}
        emptyDescription={t('queryStatus.emptyAppointmentsHint')}
      >
        {() => (
          <AppointmentsAnalysisSection
            charts={appointments.data?.charts}
            peakHoursCharts={peakHours.data?.charts}
            statusSource={stateOf(appointments)}
            peakHoursSource={stateOf(peakHours)}
          />
        )}
      </ReportQueryState>
      <ReportExportCard {...exportProps} />
    </PageContent>
  )
}
