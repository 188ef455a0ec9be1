/*
 * Feeds the chart components with made-up figures and exports the results as titled samples. The
 * figures are computed from fixed formulas, so the charts look the same on each load. Beside
 * ordinary data there are loading and empty states, long names and names that contain markup.
 */
import type { ReactNode } from 'react'
import { Card } from '../Card'
import { ChartEmptyState, ChartSkeleton } from '../charts/ChartPlaceholders'
import type { HeatmapPoint } from '../charts/chart-data'
import { DonutChart } from '../charts/DonutChart'
import { HeatmapChart } from '../charts/HeatmapChart'
import { LineSeriesChart, RevenueAreaChart, StackedPercentChart } from '../charts/SeriesChart'

/**
 * The factor is ten million, so 6.2 in `INCOME` becomes 62,000,000.
 */
const MILLION = 10_000_000
/**
 * Seven days for the seven amounts of `INCOME`; the two are matched by position, so change them
 * together.
 */
const WEEK = ['2026-02-28', '2026-03-01', '2026-03-02', '2026-03-03', '2026-03-04', '2026-03-05', '2026-03-06']
const INCOME = [6.2, 7.8, 5.9, 9.4, 11.2, 14.6, 17.95].map((amount) => amount * MILLION)
/**
 * Months count from zero, so this starts on 5 February 2026. `Date.UTC` carries extra days over:
 * the last one, 5 + 29 = 34, becomes 6 March. UTC keeps the viewer's time zone out of it.
 */
const MONTH = Array.from({ length: 30 }, (_, day) => new Date(Date.UTC(2026, 1, 5 + day)).toISOString())

const REVENUE = { categories: WEEK, series: [{ name: 'reports.income.revenue', data: INCOME }] }
/**
 * `index` lifts each line and shifts its wave, which keeps the three apart. The first starts at 3
 * × `MILLION` and swings between 1 and 5 times that.
 */
const STAFF = {
  categories: MONTH,
  series: ['الهام نوری', 'سارا کریمی', '<img src=x onerror=alert(1)>'].map((name, index) => ({
    name,
    data: MONTH.map((_, day) => Math.round((3 + index + 2 * Math.sin(day / 3 + index)) * MILLION)),
  })),
}

/**
 * Mixes names with the 'service.' prefix and plain text. Two of the prefixed ones have an entry in
 * `SERVICE_NAMES`; the one with the long id has none.
 */
const SERVICES = [
  { name: 'service.color', y: 48 * MILLION },
  { name: 'service.nails', y: 32 * MILLION },
  { name: 'service.3f2a9c1e-long-id', y: 17 * MILLION },
  { name: 'کراتینه و احیای موهای آسیب‌دیده با مواد گیاهی', y: 12 * MILLION },
  { name: '<b onclick=alert(1)>اصلاح</b>', y: 9 * MILLION },
  { name: 'براشینگ', y: 6 * MILLION },
  { name: 'میکاپ', y: 4 * MILLION },
]
/**
 * Keyed by what follows 'service.', so 'service.color' belongs to 'color'.
 */
const SERVICE_NAMES = {
  services: new Map([
    ['color', 'رنگ ریشه'],
    ['nails', 'ترمیم ناخن'],
  ]),
}

const STATUSES = [
  { name: 'appointment.status.done', y: 132 },
  { name: 'appointment.status.cancelled', y: 17 },
  { name: 'appointment.status.no_show', y: 6 },
]

const HOURS = ['۹', '۱۰', '۱۱', '۱۲', '۱۳', '۱۴', '۱۵', '۱۶']
const DAYS = ['شنبه', 'یکشنبه', 'دوشنبه', 'سه‌شنبه', 'چهارشنبه', 'پنج‌شنبه', 'جمعه']
/**
 * One point for each pair of day and hour, 7 × 8 = 56. Values run from 1 to 11, except for the
 * last day, which is zero throughout and shows an empty row.
 */
const VISITS: HeatmapPoint[] = DAYS.flatMap((_, y) =>
  HOURS.map((_, x) => ({ x, y, value: y === 6 ? 0 : Math.round(6 + 5 * Math.sin(x / 1.3 + y)) })),
)

/**
 * The stacked chart adds the rest up to 100 as a second series, so 92 stands on top of 8.
 */
const COMPLETION = [92, 88, 74, 61]
const NAMES = ['رنگ ریشه', 'ترمیم ناخن', 'کراتینه', 'میکاپ عروس']

/**
 * For charts that are shown inside a card; the donut and heatmap samples go in without it.
 */
const inCard = (node: ReactNode) => <Card className="p-card">{node}</Card>

export const samples: { title: string; node: ReactNode }[] = [
  { title: 'روند درآمد', node: inCard(<RevenueAreaChart chart={REVENUE} />) },
  { title: 'روند درآمد پرسنل', node: inCard(<LineSeriesChart chart={STAFF} />) },
  { title: 'روند در حال بارگذاری', node: inCard(<RevenueAreaChart loading />) },
  {
    title: 'درصد انباشته',
    node: inCard(
      <StackedPercentChart
        categories={NAMES}
        yAxisMax={100}
        series={[
          { name: 'تکمیل‌شده', data: COMPLETION, color: '#4f46e5' },
          { name: 'تکمیل‌نشده', data: COMPLETION.map((share) => 100 - share), color: '#a3a3a3' },
        ]}
      />,
    ),
  },
  { title: 'سهم خدمات', node: <DonutChart points={SERVICES} labelLookup={SERVICE_NAMES} /> },
  { title: 'وضعیت نوبت‌ها', node: <DonutChart points={STATUSES} valueFormat="count" seriesName="وضعیت نوبت‌ها" /> },
  { title: 'سهم در حال بارگذاری', node: <DonutChart loading /> },
  {
    title: 'ساعات پرتردد',
    node: (
      <HeatmapChart
        title="ساعات پرتردد"
        subtitle="نوبت‌های ۳۰ روز گذشته"
        data={VISITS}
        xCategories={HOURS}
        yCategories={DAYS}
      />
    ),
  },
  {
    title: 'ساعات پرتردد بدون عدد',
    node: <HeatmapChart data={VISITS} xCategories={HOURS} yCategories={DAYS} showValues={false} showLegend={false} />,
  },
  { title: 'نقشه حرارتی در حال بارگذاری', node: <HeatmapChart loading /> },
  { title: 'نقشه حرارتی خالی', node: <HeatmapChart title="ساعات پرتردد" /> },
  { title: 'بدون داده', node: inCard(<ChartEmptyState />) },
  { title: 'شکل در راه', node: inCard(<ChartSkeleton />) },
]
