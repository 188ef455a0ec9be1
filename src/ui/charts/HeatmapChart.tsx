/*
 * Shows numbers as coloured cells in a grid of columns and rows, within a card or bare. The
 * component chooses between skeleton, empty message and chart, while a separate builder turns
 * cells and category names into chart options over the common heatmap settings. A cell's `x` and
 * `y` are positions in the two category lists, so those lists must keep the order the cells were
 * made with.
 */
import { type ReactNode, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import { Card, CardContent, CardDescription, CardHeader, CardTitle } from '../Card'
import { ChartEmptyState, HeatmapSkeleton } from './ChartPlaceholders'
import { ChartView } from './ChartView'
import { getHeatmapHeight, getHeatmapLabelColor, getHeatmapMaxValue, type HeatmapPoint } from './chart-data'
import { type ChartOptions, getHeatmapBaseOptions, mergeChartOptions } from './chart-options'
import { chartTheme } from './chart-theme'
import { renderSeriesTooltip } from './chart-tooltips'

export interface HeatmapChartProps {
  title?: string
  subtitle?: string
  data?: HeatmapPoint[]
  xCategories?: string[]
  yCategories?: string[]
  loading?: boolean
  empty?: boolean
  emptyMessage?: string
  emptyIcon?: ReactNode
  /** The least height; many rows make the chart higher. */
  height?: number
  showLegend?: boolean
  /** Writes the numbers into the cells. */
  showValues?: boolean
  /** Follows the number in the tooltip. */
  unit?: string
  /** Each entry takes the place of the chart's own entry of that name. */
  options?: ChartOptions
  /** Without the card around it. */
  naked?: boolean
  className?: string
}

/**
 * Defaults that are written as `[]` in the parameter list would be new arrays on each render; the
 * memoized options would be rebuilt and the chart redrawn every time.
 */
const NO_POINTS: HeatmapPoint[] = []
const NO_COLUMNS: string[] = []
/**
 * One row without a name: its axis label is hidden below and its empty name is left out of the
 * tooltip.
 */
const ONE_ROW = ['']

type HeatmapSettings = Required<
  Pick<HeatmapChartProps, 'data' | 'xCategories' | 'yCategories' | 'height' | 'showValues'>
> &
  Pick<HeatmapChartProps, 'title' | 'unit' | 'options'>

/** With narrower cells than this, the numbers of neighbours would run into each other. */
const NUMBERED_CELL_PX = 22

function buildHeatmapOptions(settings: HeatmapSettings) {
  const { title, data, xCategories, yCategories, height, showValues, unit, options } = settings
  // At least 1, so that the colour scale keeps a span even when all the values are 0.
  const maximum = Math.max(1, getHeatmapMaxValue(data))
  // Called once for the first options and again from `fitToWidth`, where only the decision about
  // the numbers can differ.
  const buildSeries = (isNumbered: boolean): ChartOptions['series'] => [
    {
      type: 'heatmap',
      name: title ?? 'مقدار',
      data: data.map(({ x, y, value }) => ({
        value: [x, y, value],
        label: {
          show: isNumbered && value > 0,
          formatter: toPersianDigits(Math.round(value)),
          color: getHeatmapLabelColor(value, maximum),
        },
      })),
    },
  ]
  // With 24 columns and 7 rows a cell is 36 high, which gives 7 * 36 + 64 = 316, more than the
  // default of 120. One row of 5 columns needs 52 + 64 = 116 and stays at 120.
  const own: ChartOptions = {
    height: Math.max(height, getHeatmapHeight(xCategories.length, yCategories.length, { minHeight: height })),
    description: title ?? 'نمودار حرارتی',
    xAxis: { type: 'category', data: xCategories },
    yAxis: { type: 'category', data: yCategories, inverse: true, axisLabel: { show: yCategories.length > 1 } },
    visualMap: { max: maximum },
    tooltip: {
      formatter: (hovered) => {
        const [cell] = [hovered].flat()
        // `dataIndex` fits `data` because the series maps it one to one; filtering the cells in
        // the series would make the tooltip name the wrong ones.
        const { x, y, value } = data[cell?.dataIndex ?? -1] ?? { x: 0, y: 0, value: 0 }
        const header = [xCategories[x], yCategories[y]].filter(Boolean).join(' · ')
        const amount = [toPersianDigits(Math.round(value)), unit].filter(Boolean).join(' ')
        return renderSeriesTooltip(header, [{ color: chartTheme.primary, value: amount }])
      },
    },
    series: buildSeries(showValues),
    // 24 columns need a width of 24 * 22 = 528 before numbers appear; at 320 a column has about 13
    // and the cells stay plain.
    fitToWidth: (width) => ({ series: buildSeries(showValues && width / xCategories.length >= NUMBERED_CELL_PX) }),
  }
  // The spread is shallow: a caller's `yAxis` replaces the whole entry built above, including the
  // row names, before the result goes over the base settings.
  return mergeChartOptions(getHeatmapBaseOptions(), { ...own, ...options })
}

/**
 * The two levels below 0.5 take the light tone at full strength; the other three take the primary
 * colour with the level as its opacity.
 */
const SWATCHES = [0.2, 0.4, 0.6, 0.8, 1]

function HeatmapLegend() {
  const { t } = useTranslation('reports')
  return (
    <div className="mt-2 flex items-center justify-center gap-1.5 text-ink-3 text-small">
      {t('heatmap.low')}
      {SWATCHES.map((level) => (
        <span
          key={level}
          className="h-2 w-4 rounded-full"
          style={
            level < 0.5 ? { background: chartTheme.primaryLight } : { background: chartTheme.primary, opacity: level }
          }
        />
      ))}
      {t('heatmap.high')}
    </div>
  )
}

export function HeatmapChart({
  title,
  subtitle,
  data = NO_POINTS,
  xCategories = NO_COLUMNS,
  yCategories = ONE_ROW,
  loading = false,
  empty = false,
  emptyMessage,
  emptyIcon,
  height = 120,
  showLegend = true,
  showValues = true,
  unit,
  options,
  naked = false,
  className,
}: HeatmapChartProps) {
  // Callers should keep `options` and the lists stable between renders, since a new object here
  // means a new drawing.
  const settings = useMemo(
    () => buildHeatmapOptions({ title, data, xCategories, yCategories, height, showValues, unit, options }),
    [title, data, xCategories, yCategories, height, showValues, unit, options],
  )
  // Loading goes before everything else, and `empty` hides the chart even if there is data. Cells
  // that are all 0 still count as data and are drawn.
  const body = loading ? (
    <HeatmapSkeleton height={height} />
  ) : empty || data.length === 0 ? (
    <ChartEmptyState message={emptyMessage} icon={emptyIcon} height={height} />
  ) : (
    <>
      <ChartView options={settings} placeholder={<HeatmapSkeleton height={settings.height} />} />
      {showLegend && <HeatmapLegend />}
    </>
  )
  // The title and subtitle are not shown here, yet the title still names the chart for screen
  // readers through its description.
  if (naked) return <div className={joinClassNames('w-full', className)}>{body}</div>
  // The header brings the space at the top; without it the content needs padding of its own.
  const hasHeader = Boolean(title || subtitle)
  return (
    <Card className={className}>
      {hasHeader && (
        <CardHeader>
          {title && <CardTitle>{title}</CardTitle>}
          {subtitle && <CardDescription>{subtitle}</CardDescription>}
        </CardHeader>
      )}
      <CardContent className={hasHeader ? undefined : 'pt-card'}>{body}</CardContent>
    </Card>
  )
}
