/*
 * Shows the income of a chosen range as a total in the heading and a chart below, both from one
 * report. The chart's code is asked for only when the report has points to draw, the frame is
 * within 200px of the screen and `mayLoadChart` is true. Until then a skeleton of the chart's
 * height keeps the place. A report without points ends in an empty state, with a retry button if
 * it could not be read.
 */
import { ChartLine } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { isUnreadable } from '@/session/query-helpers'
import { RANGE_PRESETS } from '@/shared/lib/api/openapi/enumerations'
import type { SeriesChartData } from '@/shared/lib/api/openapi/records/reports'
import { formatPrice } from '@/shared/money'
import { useLateModule } from '@/shell/page/late-module'
import { ChartEmptyState, ChartSkeleton } from '@/ui/charts/ChartPlaceholders'
import { hasSeriesData } from '@/ui/charts/chart-data'
import { chartLayout } from '@/ui/charts/chart-theme'
import { Section } from '@/ui/Section'
import { Tabs, TabsList, TabsTrigger } from '@/ui/Tabs'
import { CardRetryButton } from './CardFailure'
import { useDashboardIncome } from './dashboard-income.query'

const INCOME_RANGE_OPTIONS = [
  { value: RANGE_PRESETS.Value7D, label: '۷ روز' },
  { value: RANGE_PRESETS.Value30D, label: '۳۰ روز' },
] as const

/**
 * Taken from the options, so a range added there is accepted by the state without a second edit.
 */
type IncomeRange = (typeof INCOME_RANGE_OPTIONS)[number]['value']

export interface IncomeTrendCardProps {
  businessId: string
  /** Holds the chart's code back while what matters more is on its way. */
  mayLoadChart: boolean
}

export function IncomeTrendCard({ businessId, mayLoadChart }: IncomeTrendCardProps) {
  const [range, setRange] = useState<IncomeRange>(RANGE_PRESETS.Value7D)
  const income = useDashboardIncome(businessId, range, true)
  const { data: report, isLoading, refetch } = income
  // The ref belongs to a div that is drawn in every state, loading included. The effect looks for
  // it after mount and does not run again for a div that comes later.
  const { frame, isNear } = useIsNearScreen()
  return (
    <Section
      icon={<ChartLine aria-hidden className="text-accent" />}
      title="روند درآمد"
      subtitle={<IncomeTotal total={report?.statistics?.totalRevenue?.current} isLoading={isLoading} />}
      action={
        <Tabs value={range} onValueChange={setRange} className="mt-3">
          <TabsList size="sm" aria-label="بازه زمانی">
            {INCOME_RANGE_OPTIONS.map(({ value, label }) => (
              <TabsTrigger key={value} value={value} className="text-caption">
                {label}
              </TabsTrigger>
            ))}
          </TabsList>
        </Tabs>
      }
    >
      <div ref={frame}>
        {isLoading ? (
          <ChartSkeleton height={chartLayout.areaHeight} />
        ) : (
          <IncomeChart
            chart={report?.charts?.revenueOverTime}
            canDraw={isNear && mayLoadChart}
            onRetry={isUnreadable(income) ? () => void refetch() : undefined}
          />
        )}
      </div>
    </Section>
  )
}

/** Without a report there is no total: that is not the same as nothing earned. */
function IncomeTotal({ total, isLoading }: { total: number | undefined; isLoading: boolean }) {
  // On a phone the total takes two lines; the chart stays in its place when it comes.
  if (isLoading) return <span className="block max-[28rem]:min-h-10">در حال بارگذاری…</span>
  // A total of 0 passes this check and is shown as a price.
  if (total === undefined) return null
  return (
    <span className="*:inline-block">
      <span>
        مجموع <span className="whitespace-nowrap">{formatPrice(total)}</span>
      </span>{' '}
      <span>در بازه انتخاب‌شده</span>
    </span>
  )
}

interface IncomeChartProps {
  chart: SeriesChartData | undefined
  canDraw: boolean
  /**
   * Given only when the report could not be read; without it, a chart with no points counts as
   * plainly empty.
   */
  onRetry?: () => void
}

function IncomeChart({ chart, canDraw, onRetry }: IncomeChartProps) {
  // Points come first: `onRetry` is looked at only when there are none to draw.
  if (chart && hasSeriesData(chart)) {
    // LateIncomeChart asks for the drawing code as soon as it mounts, so holding it back here is
    // what holds back the download.
    return canDraw ? <LateIncomeChart chart={chart} /> : <ChartSkeleton height={chartLayout.areaHeight} />
  }
  if (!onRetry) return <ChartEmptyState />
  return (
    <ChartEmptyState message="نمودار بارگذاری نشد">
      <CardRetryButton onRetry={onRetry} />
    </ChartEmptyState>
  )
}

/** Whether the frame has come near the screen. */
function useIsNearScreen() {
  const frame = useRef<HTMLDivElement>(null)
  const [isNear, setIsNear] = useState(false)
  useEffect(() => {
    // Once near, it stays near: the change of isNear runs the cleanup, which disconnects the
    // observer, and this line keeps a new one from being made.
    if (isNear || !frame.current) return
    // The margin reports the frame 200px early, which gives the code a head start. An observer
    // also reports once right after observe(), so a frame that is already on screen needs no
    // scrolling.
    const observer = new IntersectionObserver(
      (entries) => {
        // One call can carry several entries for the same frame, if it came and went in between; a
        // single hit is enough.
        if (entries.some(({ isIntersecting }) => isIntersecting)) setIsNear(true)
      },
      { rootMargin: '200px' },
    )
    observer.observe(frame.current)
    return () => observer.disconnect()
  }, [isNear])
  return { frame, isNear }
}

/** The drawing library is asked for along with the chart that needs it. */
async function loadCharts() {
  // Both downloads start together instead of one after the other. Only the first module is
  // returned, but the chart waits for both, and a failure of either rejects the whole.
  const [charts] = await Promise.all([import('@/ui/charts/SeriesChart'), import('@/ui/charts/echarts')])
  return charts
}

function LateIncomeChart({ chart }: { chart: SeriesChartData }) {
  // Being mounted is the wish itself; the conditions were checked in IncomeChart.
  const late = useLateModule(loadCharts, { isWanted: true })
  return late ? <late.RevenueAreaChart chart={chart} /> : <ChartSkeleton height={chartLayout.areaHeight} />
}
