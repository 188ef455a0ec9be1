/*
 * Puts the income page together: the filter, the summary figures, the revenue charts and the
 * export card. `useReportPage` supplies the question, and one income query answers it for both
 * report blocks, each with its own loading and empty state. Service names come from a separate
 * query and are joined to the charts by id.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { QUIET } from '@/session/error-toasts'
import { useBusinessServices } from '@/session/salon/services.query'
import { PageContent } from '@/ui/screens/PageContent'
import { ReportExportCard } from '../export/ReportExportCard'
import { ServiceKindFilterDrawer } from '../filters/ServiceKindFilterDrawer'
import { useIncomeReportQuery } from '../question/reports.query'
import { useReportPage } from '../question/use-report-page'
import { ReportQueryState } from '../sections/ReportQueryState'
import { IncomeSummarySection } from './IncomeSummarySection'
import { RevenueSection } from './RevenueSection'

/** The report knows its services by their ids alone. Nothing waits for the names, and nobody is told if they fail. */
function useServiceNames(businessId: string) {
  // Follow-up services are included because the report can be narrowed to them, and their ids need
  // names too.
  const { data } = useBusinessServices(businessId, { includeMaintenances: true, meta: QUIET })
  // Before the services arrive, or if they fail, `data` is undefined and the map is empty. The
  // memo keeps one lookup object until `data` changes, so other redraws of the page do not hand
  // the chart a new one.
  return useMemo(() => ({ services: new Map(data?.map(({ id, name }) => [id, name])) }), [data])
}

export function IncomeReportPage() {
  const { t } = useTranslation('reports')
  const page = useReportPage()
  // The filter drawer gets an empty list instead of service ids, since the income is narrowed by
  // kind alone.
  const { businessId, serviceKind, groupBy } = page
  const income = useIncomeReportQuery(page.question)
  const labelLookup = useServiceNames(businessId)
  return (
    <PageContent>
      <ServiceKindFilterDrawer
        variant="income"
        businessId={businessId}
        serviceKind={serviceKind}
        groupBy={groupBy}
        serviceIds={[]}
        onApply={page.applyAnalyticsFilters}
      />
      <ReportQueryState
        {...page.stateOf(income)}
        data={income.data?.statistics}
        loadingFallback={<IncomeSummarySection isLoading />}
        emptyTitle={t('queryStatus.emptyMetrics')}
        emptyDescription={t('queryStatus.emptyMetricsHint')}
      >
        {(statistics) => <IncomeSummarySection statistics={statistics} />}
      </ReportQueryState>
      <ReportQueryState
        {...page.stateOf(income)}
        data={income.data}
        loadingFallback={<RevenueSection isLoading timeRange={page.timeRange} />}
        emptyTitle={t('queryStatus.emptyRevenue')}
        emptyDescription={t('queryStatus.emptyRevenueHint')}
      >
        {({ charts, statistics }) => (
          <RevenueSection
            charts={charts}
            statistics={statistics}
            timeRange={page.timeRange}
            labelLookup={labelLookup}
          />
        )}
      </ReportQueryState>
      <ReportExportCard {...page.exportProps} serviceKind={serviceKind} groupBy={groupBy} />
    </PageContent>
  )
}
