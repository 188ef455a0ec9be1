/*
 * Puts the customer report together from three queries that all ask the same question. The summary
 * depends on the general report alone, while the analysis below it combines the segments and the
 * top customers. The export card gets its props from the same page hook as the question.
 */
import { useTranslation } from 'react-i18next'
import { PageContent } from '@/ui/screens/PageContent'
import { ReportExportCard } from '../export/ReportExportCard'
import {
  useCustomerSegmentsReportQuery,
  useCustomersReportQuery,
  useTopCustomersReportQuery,
} from '../question/reports.query'
import { useReportPage } from '../question/use-report-page'
import { ReportQueryState } from '../sections/ReportQueryState'
import { CustomersAnalysisSection } from './CustomersAnalysisSection'
import { CustomersSummarySection } from './CustomersSummarySection'

export function CustomersReportPage() {
  const { t } = useTranslation('reports')
  const { question, stateOf, exportProps } = useReportPage()
  const customers = useCustomersReportQuery(question)
  const segments = useCustomerSegmentsReportQuery(question)
  const top = useTopCustomersReportQuery(question)
  // The general report stands in while the separate query has no list. An empty list from that
  // query is an answer too and is kept, since only null or undefined falls through.
  const topCustomers = top.data?.statistics?.topCustomers ?? customers.data?.statistics?.topCustomers
  // For the analysis, data from any one of the three queries is enough. Its render function
  // ignores the value passed in and reads each query again, so a card whose own query has no data
  // gets undefined, along with the state of that query.
  return (
    <PageContent>
      <ReportQueryState
        {...stateOf(customers)}
        data={customers.data?.statistics}
        loadingFallback={<CustomersSummarySection isLoading />}
        emptyTitle={t('queryStatus.emptyMetrics')}
        emptyDescription={t('queryStatus.emptyMetricsHint')}
      >
        {(statistics) => <CustomersSummarySection statistics={statistics} />}
      </ReportQueryState>
      <ReportQueryState
        {...stateOf(segments, top)}
        data={segments.data ?? top.data ?? customers.data}
        loadingFallback={<CustomersAnalysisSection isLoading />}
        emptyTitle={t('queryStatus.emptyInsights')}
        emptyDescription={t('queryStatus.emptyInsightsHint')}
      >
        {() => (
          <CustomersAnalysisSection
            charts={segments.data?.charts}
            statistics={{ topCustomers }}
            segmentsSource={stateOf(segments)}
            topCustomersSource={stateOf(top)}
          />
        )}
      </ReportQueryState>
      <ReportExportCard {...exportProps} />
    </PageContent>
  )
}
