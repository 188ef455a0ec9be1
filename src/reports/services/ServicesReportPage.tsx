/*
 * Puts together the page of the services report: a filter drawer, the performance section and an
 * export card. `useReportPage` supplies the question that drives the query, and the drawer hands
 * its changes back to it. The chosen service ids also go to the section, which narrows the rows
 * itself.
 */
import { useTranslation } from 'react-i18next'
import { PageContent } from '@/ui/screens/PageContent'
import { ReportExportCard } from '../export/ReportExportCard'
import { ServiceKindFilterDrawer } from '../filters/ServiceKindFilterDrawer'
import { useIncomeServicesReportQuery } from '../question/reports.query'
import { useReportPage } from '../question/use-report-page'
import { ReportQueryState } from '../sections/ReportQueryState'
import { ServicesPerformanceSection } from './ServicesPerformanceSection'

export function ServicesReportPage() {
  const { t } = useTranslation('reports')
  const page = useReportPage()
  const { serviceKind, groupBy, filters } = page
  const services = useIncomeServicesReportQuery(page.question)
  // Only `statistics` goes in as data, so an answer without it ends in the empty state here.
  // Statistics with an empty list of rows still reach the section, which has a no-data card of its
  // own.
  return (
    <PageContent>
      <ServiceKindFilterDrawer
        variant="services"
        businessId={page.businessId}
        serviceKind={serviceKind}
        groupBy={groupBy}
        serviceIds={filters.serviceIds}
        onApply={page.applyAnalyticsFilters}
      />
      <ReportQueryState
        {...page.stateOf(services)}
        data={services.data?.statistics}
        loadingFallback={<ServicesPerformanceSection isLoading />}
        emptyTitle={t('queryStatus.emptyServices')}
        emptyDescription={t('queryStatus.emptyServicesHint')}
      >
        {(statistics) => <ServicesPerformanceSection statistics={statistics} serviceFilterIds={filters.serviceIds} />}
      </ReportQueryState>
      <ReportExportCard {...page.exportProps} serviceKind={serviceKind} groupBy={groupBy} />
    </PageContent>
  )
}
