import type { EChartsOption } from 'echarts'
import { formatNumber, toPersianDigits } from '@/shared/digits'
import { convertRialsToToman, formatPrice } from '@/shared/money'
import type { ChartPoint } from './chart-points'
import { chartSeriesColors, chartTextStyles, chartTheme, getSeriesColor } from './chart-theme'
import { describeHoveredPoint, formatSeriesTooltip } from './chart-tooltips'

/** The drawing library's settings, with what the frame around the drawing needs. */
export type ChartOptions = EChartsOption & {
  /** In pixels. */
  height?: number
  /** Names the chart for a screen reader. */
  description?: string
  /** What is spoken when the reader walks to a point. */
  describePoint?: (point: ChartPoint) => string
  /** Stands under the chart and breaks into lines where its names need them. */
  legendItems?: { name: string; color: string }[]
  /** What depends on how wide the chart is drawn, in pixels. */
  fitToWidth?: (width: number) => EChartsOption
}

type Settings = Record<string, unknown>

const isSettings = (value: unknown): value is Settings =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype

function mergeSettings(target: Settings, source: Settings): Settings {
  for (const [key, value] of Object.entries(source)) {
    if (value === undefined) continue
    const known = target[key]
    target[key] = isSettings(value) ? mergeSettings(isSettings(known) ? { ...known } : {}, value) : value
  }
  return target
}

/** Later records win, entry by entry; lists and callbacks are replaced whole. No record is changed. */
export function mergeChartOptions(...records: ChartOptions[]): ChartOptions {
  const merged: ChartOptions = {}
  for (const record of records) mergeSettings(merged, record)
  return merged
}

/** Axis labels are drawn, not written as markup: two invisible marks keep their own direction. */
export const wrapRtlAxisLabel = (label: string): string => `\u2067${label}\u2069`

/** Short amounts for an axis: "۲هزار", "۳میلیون". */
export function formatAbbreviatedValue(value: number): string {
  if (value >= 1_000_000) return `${toPersianDigits(Math.round(value / 1_000_000))}میلیون`
  if (value >= 1000) return `${toPersianDigits(Math.round(value / 1000))}هزار`
  return toPersianDigits(value)
}

export const formatTomanAxisValue = (rials: number): string => formatNumber(convertRialsToToman(rials))

/** Where every chart starts from; its axes and series take their looks from `chartDefaults`. */
export function getBaseChartOptions(): ChartOptions {
  return {
    backgroundColor: chartTheme.background,
    color: [...chartSeriesColors],
    textStyle: chartTextStyles.body,
    animationDuration: 400,
    animationEasing: 'cubicOut',
    animationDurationUpdate: 400,
    animationEasingUpdate: 'cubicOut',
    grid: { top: 10, right: 16, bottom: 12, left: 0, outerBoundsMode: 'same', outerBoundsContain: 'all' },
    tooltip: {
      confine: true,
      backgroundColor: chartTheme.background,
      borderColor: chartTheme.border,
      borderWidth: 1,
      padding: 12,
      textStyle: chartTextStyles.body,
      // A long name breaks into lines instead of pushing the tooltip off a phone's screen.
      extraCssText:
        'width:max-content;max-width:100%;white-space:normal;overflow-wrap:anywhere;border-radius:12px;box-shadow:0 8px 24px -8px rgb(27 24 37 / 14%)',
      formatter: (hovered) => formatSeriesTooltip(hovered, (value) => formatNumber(value)),
    },
    describePoint: ({ dataIndex, label, value }) => toPersianDigits(`${dataIndex + 1}. ${label}، ${value}`),
  }
}

/** In tenths of the largest value. From the fourth on the cells are dark enough for the white numbers in them. */
const HEATMAP_SCALE = [
  chartTheme.borderLight,
  '#eef2ff',
  chartTheme.primaryLight,
  '#c7d2fe',
  chartTheme.primaryMuted,
  '#7980f5',
  '#7075f2',
  '#6869ef',
  '#605deb',
  '#5752e8',
  chartTheme.primary,
]

export function getHeatmapBaseOptions(): ChartOptions {
  return mergeChartOptions(getBaseChartOptions(), {
    height: 120,
    grid: { top: 12, right: 12, bottom: 12, left: 12 },
    xAxis: { type: 'category', axisLine: { show: false }, splitLine: { show: false } },
    yAxis: {
      type: 'category',
      data: [''],
      inverse: true,
      axisLine: { show: false },
      axisLabel: { show: false },
      splitLine: { show: false },
    },
    visualMap: {
      type: 'continuous',
      show: false,
      min: 0,
      inRange: { color: HEATMAP_SCALE },
    },
    describePoint: ({ label, value }) => toPersianDigits(`${label}، مقدار: ${value}`),
  })
}

export type SeriesChartType = 'line' | 'area' | 'column'

export interface ChartSeries {
  name?: string
  data: number[]
  color?: string
  type?: SeriesChartType
}

export interface SeriesChartSettings {
  type?: SeriesChartType
  series?: ChartSeries[]
  categories?: string[]
  height?: number | string
  /** Settings that win over everything built here. */
  options?: ChartOptions
  showLegend?: boolean
  yAxisTitle?: string
  /** The values are amounts in rials. */
  formatAsCurrency?: boolean
  /** Columns stand on each other. */
  stacked?: boolean
  accessibilityDescription?: string
}

export const getSeriesChartSpacing = (showLegend: boolean, formatAsCurrency: boolean) => ({
  top: 10,
  right: 16,
  bottom: showLegend ? 22 : 14,
  left: formatAsCurrency ? 8 : 0,
})

const readHeight = (height: number | string) =>
  typeof height === 'number' ? height : Number.parseInt(height, 10) || 200

const LETTER_PX = 6
/** Between two names. */
const NAME_GAP_PX = 8
/** Beside the first and the last. */
const EDGE_PX = 10

/** Dates make room by leaving some out; names must all stay, so they turn when they would run into each other. */
function fitNames(categories: string[], width: number): EChartsOption {
  const column = width / categories.length
  const names = categories.map((category) => category.length * LETTER_PX)
  // Each stands in the middle of its column, so half of it reaches towards the next, or out of the drawing.
  const collide = names.some((name, index) => index > 0 && (name + (names[index - 1] ?? 0)) / 2 + NAME_GAP_PX > column)
  const isCrowded = collide || [names[0], names.at(-1)].some((name = 0) => name > column + 2 * EDGE_PX)
  return { xAxis: { axisLabel: isCrowded ? { rotate: 45, width: 96, overflow: 'truncate' } : { rotate: 0 } } }
}

const areNames = (categories: string[]) => categories.some((category) => /\p{L}/u.test(category))

function buildAxes({ type = 'line', categories = [], formatAsCurrency = false, yAxisTitle }: SeriesChartSettings) {
  const isOpen = type !== 'column' && categories.length > 0
  const title = yAxisTitle ?? (formatAsCurrency ? 'تومان' : undefined)
  return {
    xAxis: {
      type: 'category',
      data: categories.length > 0 ? categories : undefined,
      boundaryGap: type === 'column',
      splitLine: { show: !isOpen },
      axisLabel: { margin: 12, ...(areNames(categories) && { interval: 0 }) },
    },
    yAxis: {
      type: 'value',
      min: 0,
      // A little air above the highest point, and no empty step of the scale.
      max: ({ max }: { max: number }) => (max > 0 ? max * 1.05 : 1),
      axisLine: { show: !isOpen },
      splitLine: { showMaxLine: false },
      axisLabel: {
        showMaxLabel: false,
        formatter: (value: number) =>
          wrapRtlAxisLabel(formatAsCurrency ? formatTomanAxisValue(value) : formatAbbreviatedValue(value)),
      },
      name: title,
      nameLocation: 'middle',
      nameGap: 12,
      nameRotate: 90,
      nameTextStyle: { ...chartTextStyles.axisLabel, fontWeight: 600 },
    },
  } satisfies ChartOptions
}

function buildSeries({ type = 'line', series = [], categories = [], stacked }: SeriesChartSettings) {
  return series.map(({ name = '', data, color, type: own = type }, index) => {
    if (own !== 'column') {
      return { type: 'line' as const, name, data, color, areaStyle: own === 'area' ? { opacity: 0.12 } : undefined }
    }
    const isCovered = stacked && index < series.length - 1
    return {
      type: 'bar' as const,
      name,
      data,
      stack: stacked ? 'all' : undefined,
      barMaxWidth: 56,
      barCategoryGap: categories.length > 0 && categories.length <= 4 ? '56%' : '40%',
      itemStyle: { ...(color && { color }), ...(isCovered && { borderRadius: 0 }) },
    }
  })
}

/** The settings of line, area and column charts. */
export function buildSeriesChartOptions(settings: SeriesChartSettings): ChartOptions {
  const {
    type = 'line',
    series = [],
    height = 200,
    showLegend = false,
    formatAsCurrency = false,
    categories = [],
    options = {},
  } = settings
  const formatValue = formatAsCurrency ? (rials: number) => formatPrice(rials, { compact: true }) : formatNumber
  return mergeChartOptions(
    getBaseChartOptions(),
    {
      height: readHeight(height),
      description: settings.accessibilityDescription ?? 'نمودار داده‌ها',
      describePoint: (point) => describeHoveredPoint(point, formatValue),
      grid: getSeriesChartSpacing(showLegend, formatAsCurrency),
      legendItems: showLegend
        ? series.map(({ name = '', color }, index) => ({ name, color: color ?? getSeriesColor(index) }))
        : undefined,
      tooltip: {
        // The nearest category answers: a thumb could not hit a single point.
        trigger: 'axis',
        axisPointer: {
          type: type === 'column' ? 'shadow' : 'line',
          lineStyle: { color: chartTheme.borderDark, type: 'solid' },
          shadowStyle: { color: 'rgb(27 24 37)', opacity: 0.05 },
        },
        formatter: (hovered) => formatSeriesTooltip(hovered, formatValue),
      },
      ...buildAxes(settings),
      series: buildSeries(settings),
      fitToWidth: areNames(categories) ? (width) => fitNames(categories, width) : undefined,
    },
    options,
  )
}
