/*
 * Turns the service's records into what the charts draw, without touching the input. Each chart
 * kind has its own path: series are labelled and cleaned, donut points are filtered, labelled and
 * then grouped into coloured slices, and series become heatmap cells. Small checks tell callers
 * beforehand whether there is anything to show. The service's data are not taken at their word:
 * missing lists and values that are no numbers are expected throughout.
 */
import {
  type ChartLabelLookup,
  formatHeatmapCategory,
  formatSeriesCategory,
  type ReportTexts,
  resolveChartLabel,
} from './chart-labels'
import { chartLayout, chartTheme, getSeriesColor } from './chart-theme'

/** As the service sends it: categories are dates, hours or label keys, series names are label keys. */
export interface SeriesChartData {
  categories: string[]
  series: { name: string; data: number[] }[]
  title?: string
}

export interface DonutPoint {
  name: string
  y: number
}

export interface ValuePoint {
  label: string
  value: number
}

export interface DonutSlice extends ValuePoint {
  color: string
  percentage: number
}

/**
 * `x` counts the columns and `y` the rows, both from 0.
 */
export interface HeatmapPoint {
  x: number
  y: number
  value: number
}

export interface HeatmapData {
  points: HeatmapPoint[]
  xCategories: string[]
  yCategories: string[]
  maxValue: number
}

/**
 * Takes `unknown` because a value from the service may not match its type: the text "5", `NaN` and
 * `Infinity` are all refused.
 */
const isPositive = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value) && value > 0

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)

export const hasSeriesData = (chart: SeriesChartData | null | undefined): boolean =>
  chart?.series?.some(({ data = [] }) => data.some(isPositive)) ?? false

export const hasValueData = (points: ValuePoint[]): boolean => points.some(({ value }) => isPositive(value))

/**
 * The presence of `y` tells a raw point from a labelled one.
 */
export const hasDonutData = (items: (DonutPoint | ValuePoint)[] | null | undefined): boolean =>
  items?.some((item) => isPositive('y' in item ? item.y : item.value)) ?? false

/**
 * Only values that are no finite numbers are skipped; negative ones count, so 5 and -2 give 3.
 */
export const sumDonutPoints = (points: DonutPoint[] | null | undefined): number =>
  sum((points ?? []).map(({ y }) => y).filter(Number.isFinite))

interface LabelOptions {
  includeTime?: boolean
  labelLookup?: ChartLabelLookup
}

export function normalizeSeriesChartData(
  chart: SeriesChartData | null | undefined,
  t: ReportTexts,
  { includeTime, labelLookup }: LabelOptions = {},
): SeriesChartData | null {
  if (!chart?.categories?.length || !chart.series?.length) return null
  // Bad values become 0 instead of being removed, since a removed one would move all later values
  // under the wrong category.
  return {
    categories: chart.categories.map((category) => formatSeriesCategory(category, includeTime)),
    series: chart.series.map(({ name, data = [] }) => ({
      name: resolveChartLabel(name, t, labelLookup),
      data: data.map((value) => (Number.isFinite(value) ? value : 0)),
    })),
  }
}

const byValue = (one: ValuePoint, other: ValuePoint) => other.value - one.value

interface DonutPointOptions {
  filterIds?: string[]
  labelLookup?: ChartLabelLookup
}

export function toDonutPoints(
  points: DonutPoint[],
  t: ReportTexts,
  { filterIds = [], labelLookup }: DonutPointOptions = {},
): ValuePoint[] {
  // Compares the part after the prefix: `personnel.x1` is wanted if the filter holds `x1`. The `s`
  // flag lets the id contain line breaks. An empty filter lets every name through.
  const isWanted = (name: string) =>
    filterIds.length === 0 || filterIds.includes(/^(?:service|personnel)\.(.+)$/s.exec(name)?.[1] ?? '')
  // The filter has to come before the labels, which replace the names that carry the ids.
  return points
    .filter(({ name, y }) => isPositive(y) && isWanted(name))
    .map(({ name, y }) => ({ label: resolveChartLabel(name, t, labelLookup), value: y }))
}

/** The largest keep a slice of their own, the others share the last one. */
export function groupDonutSlices(items: ValuePoint[], max: number = chartLayout.donutMaxSlices): ValuePoint[] {
  const shown = items.filter(({ value }) => value > 0)
  // Up to the limit the slices keep the order of the input; they are sorted by size only when some
  // must be merged.
  if (shown.length <= max) return shown
  const sorted = [...shown].sort(byValue)
  // With a limit of 6 the first five stay and everything from the sixth on is added up. The sum
  // stands last even when it is larger than the slices before it.
  const others = sum(sorted.slice(max - 1).map(({ value }) => value))
  return [...sorted.slice(0, max - 1), { label: 'سایر', value: others }]
}

export function toDonutSlices(items: ValuePoint[]): DonutSlice[] {
  const slices = groupDonutSlices(items)
  // An empty list gives a total of 0, but then there is no slice to divide. Each share is rounded
  // alone, so the shares need not add up to 100.
  const total = sum(slices.map(({ value }) => value))
  return slices.map((slice, index) => ({
    ...slice,
    color: getSeriesColor(index),
    percentage: Math.round((slice.value * 100) / total),
  }))
}

/**
 * The leading 0 is the answer for an empty list, where `Math.max` alone would give `-Infinity`,
 * and also for negative values only.
 */
export const getHeatmapMaxValue = (points: HeatmapPoint[]): number =>
  Math.max(0, ...points.map(({ value }) => value).filter(Number.isFinite))

/** Null when there is nothing to see. */
export function buildHeatmapData(
  chart: SeriesChartData | null | undefined,
  t: ReportTexts,
  { labelLookup }: { labelLookup?: ChartLabelLookup } = {},
): HeatmapData | null {
  if (!chart?.categories?.length || !chart.series?.length) return null
  // Positions are given before bad values are dropped, so the others keep their column: `[NaN, 4]`
  // leaves one cell with `x` 1. Zeros stay as cells.
  const points = chart.series.flatMap(({ data = [] }, y) =>
    data
      .slice(0, chart.categories.length)
      .map((value, x) => ({ x, y, value }))
      .filter(({ value }) => Number.isFinite(value)),
  )
  const maxValue = getHeatmapMaxValue(points)
  if (maxValue === 0) return null
  return {
    points,
    xCategories: chart.categories.map((category) => formatHeatmapCategory(category, t, labelLookup)),
    yCategories: chart.series.map(({ name }) => resolveChartLabel(name, t, labelLookup)),
    maxValue,
  }
}

interface HeatmapSize {
  padding?: number
  minHeight?: number
  plotWidth?: number
  cellSize?: number
}

export function getHeatmapHeight(
  columns: number,
  rows: number,
  { padding = 64, minHeight = 140, plotWidth = 320, cellSize }: HeatmapSize = {},
): number {
  if (rows === 0) return minHeight
  // A cell is as high as a column is wide, within 36 to 52: 8 columns give 40, 3 columns would
  // give 106 and are cut to 52. An explicit `cellSize` bypasses these limits.
  const fitted = columns === 0 ? 42 : Math.min(52, Math.max(36, Math.floor(plotWidth / columns)))
  return Math.max(minHeight, rows * (cellSize ?? fitted) + padding)
}

export function getHeatmapLabelColor(value: number, maximum: number): string {
  // Returning here also keeps the division below from meeting a maximum of 0.
  if (maximum <= 0 || value <= 0) return chartTheme.mutedForeground
  // From 40 percent of the maximum on, the limit included, the letters turn white to stand out
  // from the stronger colour.
  return value / maximum >= 0.4 ? '#ffffff' : chartTheme.foreground
}
