/*
 * Lets the user pick a period and shows the report for it in two sections, outcomes and income.
 * The chosen period and its end are the tab's only state; they go to the query, and the loaded
 * answer is split between the two sections. Placeholder and loaded content pass through the same
 * section frame, so headings and grid stay put while the data changes. When the report can't be
 * read, an error with a retry stands in place of both sections.
 */
import { Banknote } from 'lucide-react'
import { type ReactNode, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Loaded } from '@/shell/page/Loaded'
import { Amount } from '@/ui/Amount'
import { Container } from '@/ui/Container'
import { ChartEmptyState } from '@/ui/charts/ChartPlaceholders'
import { hasSeriesData, type SeriesChartData } from '@/ui/charts/chart-data'
import { RevenueAreaChart } from '@/ui/charts/SeriesChart'
import { TextSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { PageContent } from '@/ui/screens/PageContent'
import { Tabs, TabsList, TabsTrigger } from '@/ui/Tabs'
import { usePersonnelDetail } from '../PersonnelDetailContext'
import { PerformanceOutcomes, PerformanceOutcomesSkeleton } from './PerformanceOutcomes'
import {
  type PerformanceQuestion,
  type PersonnelPerformancePeriod,
  usePersonnelPerformance,
} from './personnel-performance.query'

/**
 * `period` is what the query is asked for, `label` the end of a translation key. The order is that
 * of the tabs on screen.
 */
const PERFORMANCE_RANGE_OPTIONS = [
  { period: '7d', label: 'currentWeek' },
  { period: '30d', label: 'currentMonth' },
  { period: '3m', label: 'lastThreeMonths' },
] as const

/** How the member's visits of a period ended, and what they brought in. */
export function PersonnelPerformanceTab() {
  const { t } = useTranslation('personnel')
  const { businessId, personnelId, openedAt } = usePersonnelDetail()
  // The first question ends when the page was opened, not when this tab is mounted. While
  // `openedAt` stays the same, leaving the tab and coming back asks for the same window again.
  const [question, setQuestion] = useState<PerformanceQuestion>({ period: '30d', end: openedAt })
  const report = usePersonnelPerformance(businessId, personnelId, question)
  // Taken from the question rather than from the answer, so the selected tab and the section
  // captions change at once, before the new report is there.
  const { period } = question
  // Moves the end to the present as well. A retry goes through here too: it asks for the period up
  // to now and doesn't repeat the window that failed.
  const ask = (wanted: PersonnelPerformancePeriod) => setQuestion({ period: wanted, end: new Date() })

  return (
    <Container>
      <PageContent className="gap-5">
        <Tabs value={period} onValueChange={ask} className="md:max-w-md">
          <TabsList aria-label={t('performance.periodSelectTitle')}>
            {PERFORMANCE_RANGE_OPTIONS.map((option) => (
              <TabsTrigger key={option.period} value={option.period} className="px-1">
                {t(`performance.rangeFilters.${option.label}`)}
              </TabsTrigger>
            ))}
          </TabsList>
        </Tabs>
        <Loaded
          query={report}
          placeholder={
            <ReportSections period={period} outcomes={<PerformanceOutcomesSkeleton />} income={<IncomeSkeleton />} />
          }
          failure={() => (
            <ConnectionErrorState
              title={t('performance.errorTitle')}
              description={t('performance.errorDescription')}
              onRetry={() => ask(period)}
            />
          )}
        >
          {({ performance, revenueData }) => (
            <ReportSections
              period={period}
              outcomes={<PerformanceOutcomes performance={performance} />}
              income={<PerformanceIncomePanel trend={revenueData} revenue={performance?.revenue} />}
            />
          )}
        </Loaded>
      </PageContent>
    </Container>
  )
}

/**
 * The two contents are handed in ready-made, so this frame needs to know nothing of whether they
 * are skeletons or data.
 */
interface ReportSectionsProps {
  period: PersonnelPerformancePeriod
  outcomes: ReactNode
  income: ReactNode
}

function ReportSections({ period, outcomes, income }: ReportSectionsProps) {
  const { t } = useTranslation('personnel')
  // One element, shown as the caption of both sections, since both cover the same period.
  const periodLabel = <span className="text-caption text-ink-3">{t(`performance.periodLabels.${period}`)}</span>
  return (
    <div className="grid grid-cols-1 gap-x-3 gap-y-7 lg:grid-cols-2">
      <SectionGroup title={t('performance.performanceSectionTitle')} action={periodLabel}>
        <Section>{outcomes}</Section>
      </SectionGroup>
      <SectionGroup title={t('performance.incomeSectionTitle')} action={periodLabel}>
        <Section className="flex flex-col gap-4">{income}</Section>
      </SectionGroup>
    </div>
  )
}

/**
 * Chart and amount are decided separately: a member may have a revenue but no series that can be
 * told to be hers, and then the amount stands under the empty chart. `revenue` is undefined when
 * the report has no row for her.
 */
function PerformanceIncomePanel({ trend, revenue }: { trend: SeriesChartData | null; revenue: number | undefined }) {
  const { t } = useTranslation('personnel')
  const { personnelId, fullName } = usePersonnelDetail()
  // Pairs the member's id with her name for the chart, since a series may be named by id. Kept
  // between renders so the chart gets the same object until one of the two changes.
  const labelLookup = useMemo(() => ({ personnel: new Map([[personnelId, fullName]]) }), [personnelId, fullName])
  // The amount is tested against undefined and not for truth, so a revenue of 0 is still shown as
  // an amount.
  return (
    <>
      {hasSeriesData(trend) ? (
        <RevenueAreaChart chart={trend} labelLookup={labelLookup} />
      ) : (
        <ChartEmptyState height={160} message={t('performance.revenueTrend.empty')} />
      )}
      {revenue !== undefined && (
        <div>
          <p className="font-bold text-ink text-title-2">
            <Amount rials={revenue} />
          </p>
          <p className="flex items-center gap-1.5 text-caption text-ink-3">
            <Banknote aria-hidden className="size-4" strokeWidth={1.75} />
            {t('performance.incomeInsightLabel')}
          </p>
        </div>
      )}
    </>
  )
}

/**
 * Follows the panel's order, chart first and then the amount, so the section is laid out alike
 * while loading.
 */
function IncomeSkeleton() {
  return (
    <>
      <RevenueAreaChart loading />
      <TextSkeleton className="py-2" />
    </>
  )
}
