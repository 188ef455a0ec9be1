/*
 * Shows the finance reports for the range in the address. The filters and one shared moment give a
 * single window, which goes to the totals, to the ledger report and to the export card. Each
 * report has its own query, keyed by the dates it asks for, and its own frame for loading, failure
 * and retry, so one can fail while the others stand. The answers for earnings and ledger are
 * parsed inside their queries, so what is drawn has a known shape.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { ReportTimeRangeCard } from '@/reports/filters/ReportTimeRangeCard'
import { useReportMoment } from '@/reports/question/report-moment'
import { useReportFilters } from '@/reports/question/use-report-filters'
import { ReportQueryState } from '@/reports/sections/ReportQueryState'
import { ReportChartSkeleton } from '@/reports/sections/ReportSkeletons'
import { isUnreadable } from '@/session/query-helpers'
import { ChoiceButton } from '@/ui/ChoiceButton'
import { Container } from '@/ui/Container'
import { Section } from '@/ui/Section'
import { getCollectionReport, getEarningsReport, getFinanceReportV2 } from '../data/calls'
import { useFinancePermissions } from '../data/permissions'
import { useFinanceQuery } from '../data/use-finance-query'
import { FinanceDenied } from '../kit/FinanceStates'
import { FinanceCsvExportCard } from './FinanceCsvExportCard'
import { FinanceCollectionsCard, FinanceEarningsReportSection } from './FinanceReportCards'
import { FinanceReportKindView } from './FinanceReportKindView'
import { useDefaultReportPeriod, useFinanceReportKind } from './report-address'
import { FINANCE_REPORT_KINDS } from './report-kinds'
import { parseEarningsReport, parseFinanceReportView } from './report-records'
import { computeFinanceReportWindow, type FinanceReportWindow } from './report-window'

/** The accounts of a range: what was collected, what the staff earned, and one report of the ledger. */
export function FinanceReportsPage() {
  // The reports are a component of their own, so that without permission none of their queries is
  // ever mounted.
  return useFinancePermissions().report ? <Reports /> : <FinanceDenied />
}

function Reports() {
  // Writes to the address in a layout effect, after this render. The first render may thus still
  // read an address without a range; the write brings another render.
  useDefaultReportPeriod()
  const { timeRange, queryParams } = useReportFilters()
  // One moment for all, so that the blocks, their retries and the files speak of one range.
  const range = computeFinanceReportWindow(timeRange, queryParams, useReportMoment())
  return (
    <Container className="stagger-fade gap-3">
      <ReportTimeRangeCard />
      <Totals {...range} />
      <LedgerReport {...range} />
    </Container>
  )
}

/**
 * Two queries, so that collections don't wait for earnings. Both keys hold the exact bounds, and a
 * new range is therefore a new query.
 */
function Totals({ since, until }: FinanceReportWindow) {
  const collections = useFinanceQuery(['report-collections', since, until], (id) =>
    getCollectionReport(id, since, until),
  )
  // The parser gives null for an answer without a list of items. That null is the query's data,
  // not an error, and goes to the frame as such.
  const earnings = useFinanceQuery(['report-earnings', since, until], (id) =>
    getEarningsReport(id, since, until).then(parseEarningsReport),
  )
  return (
    <div className="grid grid-cols-1 gap-3 lg:grid-cols-2">
      <Block query={collections} placeholder={<ReportChartSkeleton height={132} />}>
        {(summary) => <FinanceCollectionsCard {...summary} />}
      </Block>
      <Block query={earnings} placeholder={<FinanceEarningsReportSection />}>
        {(report) => <FinanceEarningsReportSection report={report} />}
      </Block>
    </div>
  )
}

function LedgerReport(range: FinanceReportWindow) {
  const { t } = useTranslation('finance')
  // The kind lives in the address and not in state, so a reload or a shared link opens the same
  // report. The export card gets it too, and its second file therefore follows the choice.
  const [kind, setKind] = useFinanceReportKind()
  // This report ends at `v2To`, not at `until` as the totals do.
  const { since: from, v2To: to } = range
  // `kind` belongs in the key twice over: it picks the report to fetch, and the parser takes its
  // usual columns and its chart from it.
  const report = useFinanceQuery(['report-v2', kind, from, to], async (businessId) =>
    parseFinanceReportView(await getFinanceReportV2(businessId, kind, { from, to }), kind),
  )
  return (
    <div className="flex flex-col gap-7">
      <Section title={t('reports.v2')} className="flex flex-wrap gap-2">
        {FINANCE_REPORT_KINDS.map((offered) => (
          <ChoiceButton key={offered} isChosen={offered === kind} onClick={() => setKind(offered)}>
            {t(`reports.kinds.${offered}`)}
          </ChoiceButton>
        ))}
      </Section>
      <Block query={report} placeholder={<ReportChartSkeleton height={288} />}>
        {(view) => <FinanceReportKindView kind={kind} view={view} />}
      </Block>
      <FinanceCsvExportCard {...range} kind={kind} />
    </div>
  )
}

interface BlockProps<Data> {
  /**
   * Null stands for an answer that came but could not be read. `children` is typed for data
   * without null.
   */
  query: UseQueryResult<Data | null>
  placeholder: ReactNode
  children: (data: Data) => ReactNode
}

/** One of the page's reports: it fails by itself. Offline it would load for ever, so that counts as a failure. */
function Block<Data>({ query, placeholder, children }: BlockProps<Data>) {
  const { t } = useTranslation('finance')
  // An offline query can stay pending with no error. Failure therefore wins over pending below, so
  // the frame never gets both at once and the retry can show.
  const hasFailed = isUnreadable(query)
  return (
    <ReportQueryState
      data={query.data}
      isPending={query.isPending && !hasFailed}
      isError={hasFailed}
      onRetry={() => void query.refetch()}
      loadingFallback={placeholder}
      errorTitle={t('home.unable')}
      emptyTitle={t('reports.empty')}
    >
      {children}
    </ReportQueryState>
  )
}
