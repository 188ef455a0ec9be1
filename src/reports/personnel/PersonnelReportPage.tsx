/*
 * Draws the personnel report from a single query. The period and filters in the address become the
 * question, and its answer feeds both the summary and the analysis block. A choice in the drawer
 * is written back to the address, from where the page reads its filters again, so the page holds
 * no state of its own.
 */
import { useTranslation } from 'react-i18next'
import { PageContent } from '@/ui/screens/PageContent'
import { ReportExportCard } from '../export/ReportExportCard'
import { usePersonnelFilterOptions } from '../filters/filter-options.query'
import { ReportFilterBar } from '../filters/ReportFilterBar'
import { PersonnelFilterDrawer } from '../filters/ReportMultiSelectDrawer'
import { usePersonnelReportQuery } from '../question/reports.query'
import { useReportPage } from '../question/use-report-page'
import { ReportQueryState } from '../sections/ReportQueryState'
import { PersonnelAnalysisSection } from './PersonnelAnalysisSection'
import { PersonnelSummarySection } from './PersonnelSummarySection'

export function PersonnelReportPage() {
  const { t } = useTranslation('reports')
  const { businessId, question, filters, timeRange, setPersonnelIds, stateOf, exportProps } = useReportPage()
  // The request carries at most the first fifty selected members. Service ids that the address may
  // also hold are not sent; they only shape the cache key.
  const report = usePersonnelReportQuery(question)
  const options = usePersonnelFilterOptions(businessId)
  // Both blocks rest on the same query, so they share its state and their texts for an empty
  // report. Every fetch counts as pending here, a refetch included.
  const block = {
    ...stateOf(report),
    emptyTitle: t('queryStatus.emptyPersonnel'),
    emptyDescription: t('queryStatus.emptyPersonnelHint'),
  }
  return (
    <PageContent>
      <ReportFilterBar note={filters.personnelIds.length > 0 ? t('filters.personnelClientNote') : undefined}>
        <PersonnelFilterDrawer options={options} selectedIds={filters.personnelIds} onChange={setPersonnelIds} />
      </ReportFilterBar>
      <ReportQueryState
        {...block}
        data={report.data?.statistics}
        loadingFallback={<PersonnelSummarySection isLoading />}
      >
        {(statistics) => <PersonnelSummarySection statistics={statistics} />}
      </ReportQueryState>
      <ReportQueryState
        {...block}
        data={report.data}
        loadingFallback={<PersonnelAnalysisSection isLoading timeRange={timeRange} />}
      >
        {({ charts, statistics }) => (
          <PersonnelAnalysisSection timeRange={timeRange} charts={charts} statistics={statistics} />
        )}
      </ReportQueryState>
      <ReportExportCard {...exportProps} />
    </PageContent>
  )
}
