/*
 * Shows shares of a whole as a ring with a legend below it. Raw points are filtered and given
 * readable labels, while ready-made values are taken as they are; either way one list results.
 * That list feeds both the ring's options and the legend, and both pass it through the same
 * grouping, which keeps their slices and colours in step. The finished options are memoized, since
 * a new record makes the chart draw again.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { formatDecimal, toPersianDigits } from '@/shared/digits'
import { escapeHtml } from '@/shared/escape-html'
import { formatPrice } from '@/shared/money'
import { Skeleton } from '../Skeleton'
import { ChartView } from './ChartView'
import {
  type DonutPoint,
  type DonutSlice,
  hasValueData,
  toDonutPoints,
  toDonutSlices,
  type ValuePoint,
} from './chart-data'
import type { ChartLabelLookup } from './chart-labels'
import { type ChartOptions, getBaseChartOptions, mergeChartOptions } from './chart-options'
import { chartLayout, chartTheme } from './chart-theme'
import { toColorText, wrapRtlTooltip } from './chart-tooltips'

export type DonutValueFormat = 'currency' | 'count'

interface ValueFormatProps {
  valueFormat?: DonutValueFormat
  /** The word after a count. */
  countUnit?: string
}

/**
 * `compact` matters for prices only; a count is written out in full and followed by its unit.
 */
export function formatDonutValue(value: number, format: DonutValueFormat, compact: boolean, unit: string): string {
  if (format === 'count') return `${toPersianDigits(value)} ${unit}`
  return formatPrice(value, { compact })
}

const SMALL = `font-size:11px;color:${chartTheme.mutedForeground}`

/** The hole and the ring, as shares of the box. */
const RADIUS = ['48%', '72%']

interface DonutSettings extends ValueFormatProps {
  points: ValuePoint[]
  seriesName?: string
}

export function buildDonutOptions({
  points,
  seriesName = 'درآمد',
  valueFormat = 'currency',
  countUnit = 'نوبت',
}: DonutSettings): ChartOptions {
  // Values of 0 or less are gone after this step and surplus slices are gathered into one, so the
  // total is that of the slices drawn.
  const slices = toDonutSlices(points)
  const total = slices.reduce((sum, { value }) => sum + value, 0)
  return {
    height: chartLayout.donutRingSize,
    backgroundColor: 'transparent',
    description: seriesName,
    // The spoken share has one decimal, unlike the whole percents of tooltip and legend: 1 of 3 is
    // spoken as 33.3 and shown as 33.
    describePoint: ({ label, value }) => {
      const share = formatDecimal(((value * 100) / total).toFixed(1))
      return [label, formatDonutValue(value, valueFormat, false, countUnit), `${share}٪`].join('، ')
    },
    tooltip: {
      trigger: 'item',
      // The library's type allows one hovered item or a list of them; flattening yields the first
      // in both cases.
      formatter: (hovered) => {
        const [slice] = [hovered].flat()
        // The tooltip is built as a string of HTML, so colour, name and value are escaped before
        // they go into it.
        const color = escapeHtml(toColorText(slice?.color))
        const dot = `<span style="display:inline-block;width:10px;height:10px;border-radius:50%;margin-left:6px;background:${color}"></span>`
        // A missing value becomes `NaN` through `Number` and is then shown as 0.
        const value = formatDonutValue(Number(slice?.value) || 0, valueFormat, true, countUnit)
        const share = toPersianDigits(Math.round(slice?.percent ?? 0))
        return wrapRtlTooltip(
          `<div style="${SMALL}">${dot}<bdi>${escapeHtml(slice?.name ?? '')}</bdi></div>` +
            `<span style="font-size:14px;font-weight:600;color:${color}">${escapeHtml(value)}</span>` +
            `<span style="${SMALL};margin-right:4px">(${share}٪)</span>`,
        )
      },
    },
    series: [
      {
        type: 'pie',
        name: seriesName,
        radius: RADIUS,
        startAngle: 180,
        emphasis: { focus: 'self' },
        blur: { itemStyle: { opacity: 0.6 } },
        data: slices.map(({ label, value, color }) => ({ name: label, value, itemStyle: { color } })),
      },
    ],
  }
}

interface DonutLegendProps extends ValueFormatProps {
  slices: DonutSlice[]
}

/**
 * Each `li` has `display: contents`, which makes its four spans cells of the list's grid; that is
 * what lines up the columns across the rows.
 */
export function DonutLegend({ slices, valueFormat = 'currency', countUnit = 'نوبت' }: DonutLegendProps) {
  return (
    <ul className="mx-auto grid w-full max-w-80 grid-cols-[auto_minmax(0,1fr)_auto_auto] items-center gap-2 text-caption">
      {slices.map(({ label, value, color, percentage }) => (
        <li key={`${label}${color}`} className="contents">
          <span
            className="size-2.5 rounded-full ring-2 ring-white forced-color-adjust-none"
            style={{ backgroundColor: color }}
          />
          <span className="truncate text-ink-2">
            <bdi>{label}</bdi>
          </span>
          <span className="min-w-10 pe-1 text-end text-ink-3">{toPersianDigits(percentage)}٪</span>
          <span className="min-w-22 whitespace-nowrap text-end font-semibold text-ink">
            {formatDonutValue(value, valueFormat, true, countUnit)}
          </span>
        </li>
      ))}
    </ul>
  )
}

/**
 * `points` takes precedence over `data` as soon as it holds an entry. If the filter then leaves
 * none of the points, `data` is still not used and the chart stays away.
 */
export interface DonutChartProps extends ValueFormatProps {
  points?: DonutPoint[]
  data?: ValuePoint[]
  loading?: boolean
  seriesName?: string
  className?: string
  labelLookup?: ChartLabelLookup
  /** Shows only these services or members of staff. */
  filterIds?: string[]
}

const FRAME = 'flex flex-col items-center'
/**
 * Stands in both while the data load and while the drawing library loads, so the ring looks the
 * same through both waits.
 */
const RING = <Skeleton className="size-65 rounded-full" />

export function DonutChart({
  points,
  data,
  loading = false,
  seriesName,
  className,
  labelLookup,
  filterIds,
  valueFormat,
  countUnit,
}: DonutChartProps) {
  const { t } = useTranslation('reports')
  // The dependencies are compared by identity: a caller that builds `filterIds` or `points` anew
  // on each render causes a new drawing each time.
  const items = useMemo(
    () => (points?.length ? toDonutPoints(points, t, { labelLookup, filterIds }) : (data ?? [])),
    [points, data, t, labelLookup, filterIds],
  )
  // Props left `undefined` pass through to the builder, whose defaults then apply; the legend
  // repeats the defaults for format and unit, and the two must agree.
  const options = useMemo(
    () =>
      mergeChartOptions(
        getBaseChartOptions(),
        buildDonutOptions({ points: items, seriesName, valueFormat, countUnit }),
      ),
    [items, seriesName, valueFormat, countUnit],
  )
  if (loading) {
    return (
      <div aria-hidden className={joinClassNames(FRAME, className)}>
        {RING}
        <Skeleton className="h-5 w-full max-w-80" />
        <Skeleton className="h-5 w-full max-w-80" />
        <Skeleton className="h-5 w-full max-w-80" />
      </div>
    )
  }
  // Without a positive value there would be no slice and a total of 0 to divide by. The check
  // stands below the hooks, because React needs them to run in the same order on each render.
  if (!hasValueData(items)) return null
  return (
    <div className={joinClassNames(FRAME, className)}>
      <ChartView options={options} placeholder={RING} className="w-65" />
      <DonutLegend slices={toDonutSlices(items)} valueFormat={valueFormat} countUnit={countUnit} />
    </div>
  )
}
