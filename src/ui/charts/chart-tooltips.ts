/*
 * Turns hovered points into tooltip markup and a focused point into one spoken sentence. For the
 * tooltip, `formatSeriesTooltip` reduces the library's data to plain lines, then
 * `renderSeriesTooltip` escapes and wraps them. Values stay numbers until the last step, because
 * lines may still be sorted and summed.
 */
import type { TooltipComponentFormatterCallbackParams } from 'echarts'
import { toPersianDigits } from '@/shared/digits'
import { escapeHtml } from '@/shared/escape-html'
import type { ChartPoint } from './chart-points'
import { chartTheme } from './chart-theme'

/**
 * Inserts the markup as it is, so callers must escape their texts first.
 */
export function wrapRtlTooltip(markup: string): string {
  return `<div dir="rtl" style="direction:rtl;text-align:right;margin:2px 0">${markup}</div>`
}

interface TooltipLine {
  name?: string
  color: string
  value: string
}

/** Names are typed by people: everything passes `escapeHtml` on its way into the markup. */
export function renderSeriesTooltip(header: string, lines: TooltipLine[]): string {
  const rows = lines.map(({ name, color, value }) => {
    // The colour lands inside a `style` attribute, where a stray quote would end the attribute.
    const paint = escapeHtml(color)
    // `bdi` keeps a name in Latin letters from pulling the colon to its other side.
    const label = name ? `<span style="color:${paint};font-weight:600"><bdi>${escapeHtml(name)}</bdi>:</span> ` : ''
    return `<div style="margin:2px 0">${label}<span style="font-size:14px;font-weight:600;color:${paint}">${escapeHtml(value)}</span></div>`
  })
  // An empty header stays an empty text and adds no row.
  const title =
    header &&
    `<div style="font-size:11px;color:${chartTheme.mutedForeground};margin-bottom:4px">${escapeHtml(header)}</div>`
  return wrapRtlTooltip(title + rows.join(''))
}

type HoveredPoints = TooltipComponentFormatterCallbackParams
type HoveredPoint = Exclude<HoveredPoints, unknown[]>

/**
 * A colour may also be a gradient or pattern object, which cannot be written into CSS.
 */
export const toColorText = (color: HoveredPoint['color']): string =>
  typeof color === 'string' ? color : chartTheme.primary

/** More lines than these would not fit beside a phone's thumb. */
const MOST_LINES = 8

/** The hovered category and what each series has there; of many series the largest, and the others together. */
export function formatSeriesTooltip(hovered: HoveredPoints, formatValue: (value: number) => string): string {
  // An axis trigger gives a list and an item trigger a single point; both become a list here.
  const points = [hovered].flat()
  const lines = points.map(({ seriesName, color, value }) => ({
    name: seriesName,
    color: toColorText(color),
    value: Number(value) || 0,
  }))
  if (lines.length > MOST_LINES) {
    // `splice` also cuts these from `lines`. Of nine lines the seven largest stay and two are
    // added up, which makes eight with the sum.
    const rest = lines.sort((one, other) => other.value - one.value).splice(MOST_LINES - 1)
    const value = rest.reduce((sum, line) => sum + line.value, 0)
    lines.push({ name: 'سایر', color: chartTheme.mutedForeground, value })
  }
  return renderSeriesTooltip(
    points[0]?.name ?? '',
    lines.map((line) => ({ ...line, value: formatValue(line.value) })),
  )
}

export function describeHoveredPoint(point: ChartPoint, formatValue: (value: number) => string): string {
  const value = formatValue(point.value)
  // The second point of series "two" in category "b" with value 4 reads "2. b، two: 4", in Persian
  // digits.
  return toPersianDigits(
    `${point.dataIndex + 1}. ${point.label}، ${point.seriesName ? `${point.seriesName}: ${value}` : value}`,
  )
}
