/*
 * Draws values over categories as areas, lines or stacked columns. The general component cleans
 * and labels the data, builds the options and hands them to the chart view; two thin wrappers fix
 * its variant and choose between two sources of data. The stacked percentages build their options
 * directly, since their labels and colours arrive finished. Options are memoized throughout,
 * because the view draws again for each new record.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { ChartSkeleton } from './ChartPlaceholders'
import { ChartView } from './ChartView'
import { normalizeSeriesChartData, type SeriesChartData, type ValuePoint } from './chart-data'
import type { ChartLabelLookup } from './chart-labels'
import { buildSeriesChartOptions, type SeriesChartType, wrapRtlAxisLabel } from './chart-options'
import { chartLayout, chartTheme, getSeriesColor } from './chart-theme'
import { describeHoveredPoint, formatSeriesTooltip } from './chart-tooltips'

interface SharedProps {
  loading?: boolean
  /** Labels name the time besides the day. */
  includeTime?: boolean
  labelLookup?: ChartLabelLookup
}

interface SeriesChartProps extends SharedProps {
  data: SeriesChartData | null | undefined
  variant?: SeriesChartType
  formatAsCurrency?: boolean
  showLegend?: boolean
  height?: number
}

export function SeriesChart({
  data,
  variant = 'area',
  loading = false,
  formatAsCurrency = true,
  showLegend,
  height = chartLayout.areaHeight,
  includeTime,
  labelLookup,
}: SeriesChartProps) {
  const { t } = useTranslation('reports')
  // With `showLegend` unset, only a line chart of two or more series gets a legend; an explicit
  // `true` or `false` wins. The first series has the theme's primary colour, the others one chosen
  // by their position.
  const options = useMemo(() => {
    const chart = normalizeSeriesChartData(data, t, { includeTime, labelLookup })
    // Nothing is rendered without categories or without series. Values that are all 0 do give a
    // chart, a flat one.
    if (!chart) return null
    return buildSeriesChartOptions({
      type: variant,
      height,
      formatAsCurrency,
      showLegend: showLegend ?? (variant === 'line' && chart.series.length > 1),
      yAxisTitle: formatAsCurrency ? t('units.toman') : undefined,
      categories: chart.categories,
      series: chart.series.map((series, index) => ({
        ...series,
        color: index === 0 ? chartTheme.primary : getSeriesColor(index),
      })),
    })
  }, [data, t, includeTime, labelLookup, variant, height, formatAsCurrency, showLegend])
  if (loading) return <ChartSkeleton height={height} />
  return options && <ChartView options={options} />
}

export interface RevenueAreaChartProps extends SharedProps {
  chart?: SeriesChartData | null
  data?: ValuePoint[]
  seriesName?: string
}

/**
 * `data` is used only if `chart` is null or undefined: a chart with empty categories still wins
 * and shows nothing.
 */
export function RevenueAreaChart({ chart, data, seriesName = 'درآمد', ...props }: RevenueAreaChartProps) {
  // Memoized because the result is a dependency of the options further down; a new object on each
  // render would redraw the chart.
  const points = useMemo(
    () =>
      data?.length
        ? {
            categories: data.map(({ label }) => label),
            series: [{ name: seriesName, data: data.map(({ value }) => value) }],
          }
        : null,
    [data, seriesName],
  )
  return <SeriesChart variant="area" data={chart ?? points} {...props} />
}

export interface LineSeriesChartProps extends SharedProps {
  chart?: SeriesChartData | null
  data?: SeriesChartData
  showLegend?: boolean
}

export function LineSeriesChart({ chart, data, ...props }: LineSeriesChartProps) {
  return <SeriesChart variant="line" data={chart ?? data} {...props} />
}

export interface StackedPercentChartProps {
  /** Display labels. */
  categories: string[]
  series: { name: string; data: number[]; color: string }[]
  loading?: boolean
  height?: number
  /**
   * Left out, the library picks the end of the axis itself and the label at that end is hidden.
   */
  yAxisMax?: number
  showLegend?: boolean
}

/**
 * Whatever is not a number counts as 0, and 33.6 is written as 34 in Persian digits.
 */
const formatPercent = (value: unknown) => `${toPersianDigits(Math.round(Number(value) || 0))}٪`

export function StackedPercentChart({
  categories,
  series,
  loading = false,
  height = chartLayout.areaHeight,
  yAxisMax,
  showLegend = true,
}: StackedPercentChartProps) {
  // Unlike the general chart, this one needs at least one value above 0 and otherwise disappears.
  const hasData = categories.length > 0 && series.some(({ data }) => data.some((value) => value > 0))
  const options = useMemo(
    () =>
      buildSeriesChartOptions({
        type: 'column',
        height,
        showLegend,
        categories,
        series,
        stacked: true,
        options: {
          yAxis: {
            max: yAxisMax,
            axisLabel: {
              showMaxLabel: yAxisMax !== undefined,
              // The axis, the tooltip and the spoken text all go through `formatPercent`, so a
              // value reads alike in the three places.
              formatter: (value: number) => wrapRtlAxisLabel(formatPercent(value)),
            },
          },
          tooltip: { formatter: (hovered) => formatSeriesTooltip(hovered, formatPercent) },
          describePoint: (point) => describeHoveredPoint(point, formatPercent),
        },
      }),
    [categories, series, height, showLegend, yAxisMax],
  )
  // Loading is checked first, since there is usually no data yet and the chart would vanish
  // instead of showing its skeleton.
  if (loading) return <ChartSkeleton height={height} />
  return hasData ? <ChartView options={options} /> : null
}
