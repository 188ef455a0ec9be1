/*
 * Draws revenue as a trend over time beside a donut by service, under one heading. Each card
 * decides for itself whether it has data, so one can be empty while the other shows its chart.
 * Only when there is nothing at all does a single empty card replace the pair.
 */
import { Banknote, ChartLine, ChartPie } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { IncomeReport } from '@/shared/lib/api/openapi/records/reports'
import { formatPrice } from '@/shared/money'
import { hasDonutData, hasSeriesData } from '@/ui/charts/chart-data'
import type { ChartLabelLookup } from '@/ui/charts/chart-labels'
import { DonutChart } from '@/ui/charts/DonutChart'
import { RevenueAreaChart } from '@/ui/charts/SeriesChart'
import { SectionGroup } from '@/ui/SectionGroup'
import { isRangeOfHours, type ReportTimeRange } from '../question/report-search-params'
import { CARD_PAIR, ReportCard } from '../sections/ReportCard'

interface RevenueSectionProps extends IncomeReport {
  isLoading?: boolean
  timeRange: ReportTimeRange
  labelLookup?: ChartLabelLookup
}

export function RevenueSection({ isLoading, charts, statistics, timeRange, labelLookup }: RevenueSectionProps) {
  const { t } = useTranslation('reports')
  const { revenueOverTime, revenueByService } = charts ?? {}
  // Shared by the empty card and the full group, so both carry the same title and icon.
  const heading = { title: t('revenue.title'), icon: <Banknote aria-hidden /> }
  // Loading is tested first, or the empty card would show before the answer came. Statistics alone
  // are enough to keep the pair, and so is a trend without points: its card then reports the lack
  // of data itself.
  if (!isLoading && !statistics && !revenueOverTime && !hasDonutData(revenueByService)) {
    return <ReportCard {...heading} hasData={false} />
  }
  return (
    <SectionGroup {...heading} color="warning">
      <div className={CARD_PAIR}>
        <ReportCard
          icon={<ChartLine aria-hidden />}
          title={t('revenue.trendTitle')}
          subtitle={
            statistics && t('revenue.trendSubtitle', { amount: formatPrice(statistics.totalRevenue?.current ?? 0) })
          }
          isLoading={isLoading}
          hasData={hasSeriesData(revenueOverTime)}
        >
          <RevenueAreaChart chart={revenueOverTime} includeTime={isRangeOfHours(timeRange)} />
        </ReportCard>
        <ReportCard
          icon={<ChartPie aria-hidden />}
          title={t('revenue.byService')}
          isLoading={isLoading}
          hasData={hasDonutData(revenueByService)}
        >
          <DonutChart points={revenueByService} seriesName={t('income.revenue')} labelLookup={labelLookup} />
        </ReportCard>
      </div>
    </SectionGroup>
  )
}
