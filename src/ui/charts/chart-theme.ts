/*
 * Holds the colours, text styles and sizes that charts share, and the looks of each kind of axis
 * and series. The later constants are built from the earlier ones while the module loads, so their
 * order matters and a changed colour reaches the defaults too. `createChart` hands `chartDefaults`
 * to the drawing library as its theme, so whatever a chart sets in its own options wins over it.
 */
import { toPersianDigits } from '@/shared/digits'

export const chartTheme = {
  primary: '#4f46e5',
  primaryLight: '#e0e7ff',
  primaryMuted: '#818cf8',
  success: '#22c55e',
  warning: '#f59e0b',
  destructive: '#ef4444',
  background: '#ffffff',
  foreground: '#262626',
  muted: '#f5f5f5',
  mutedForeground: '#737373',
  border: '#e5e5e5',
  borderDark: '#d4d4d4',
  borderLight: '#fafafa',
} as const

/**
 * The order is what assigns them: the first series takes the first colour, in the drawing and in
 * the legend alike.
 */
export const chartSeriesColors = [
  '#6366f1',
  '#f43f5e',
  '#a3a3a3',
  '#f59e0b',
  '#10b981',
  '#0ea5e9',
  '#22c55e',
  '#f97316',
] as const

/**
 * Starts again after the eighth colour: position 8 gets the first, position 10 the third. A
 * position without an entry, such as -1, gets the primary colour.
 */
export const getSeriesColor = (position: number): string =>
  chartSeriesColors[position % chartSeriesColors.length] ?? chartTheme.primary

export const chartLayout = {
  areaHeight: 288,
  donutRingSize: 260,
  donutRingPadding: 28,
  donutMaxSlices: 6,
} as const

const CHART_FONT = 'IRANSansX, ui-sans-serif, system-ui, sans-serif'

export const chartTextStyles = {
  dataLabel: { fontFamily: CHART_FONT, fontSize: 11, fontWeight: 600, color: chartTheme.foreground },
  axisLabel: { fontFamily: CHART_FONT, fontSize: 11, fontWeight: 400, color: chartTheme.mutedForeground },
  body: { fontFamily: CHART_FONT, fontSize: 12, fontWeight: 'normal', color: chartTheme.foreground },
} as const

/**
 * One object serves category and value axes, so a change here shows on both. Its formatter writes
 * Persian digits until a chart brings a formatter of its own.
 */
const axis = {
  axisLine: { show: true, lineStyle: { color: chartTheme.border } },
  axisTick: { show: false },
  splitLine: { show: true, lineStyle: { color: chartTheme.muted, width: 1 } },
  axisLabel: { ...chartTextStyles.axisLabel, formatter: (value: string | number) => toPersianDigits(value) },
}

/**
 * Spread into `chartDefaults.line`. The smoothing runs from 0, straight, to 1, the roundest.
 */
const line = { smooth: 0.4, symbol: 'circle', symbolSize: 4, lineStyle: { width: 2 } }

/** What axes and series of each kind look like unless a chart says otherwise. */
export const chartDefaults = {
  categoryAxis: axis,
  valueAxis: axis,
  line: { ...line, showSymbol: true, emphasis: { scale: 1.5, lineStyle: { width: 2 } } },
  bar: {
    barMaxWidth: 60,
    barGap: '15%',
    barCategoryGap: '40%',
    itemStyle: {
      borderRadius: [4, 4, 0, 0],
      color: {
        type: 'linear',
        x: 0,
        y: 1,
        x2: 0,
        y2: 0,
        colorStops: [
          { offset: 0, color: '#4338ca' },
          { offset: 0.5, color: chartTheme.primary },
          { offset: 1, color: chartTheme.primaryMuted },
        ],
      },
    },
  },
  pie: {
    itemStyle: { borderColor: chartTheme.background, borderWidth: 2 },
    label: { show: false },
    labelLine: { show: false },
    emphasis: { scaleSize: 4, label: { show: false } },
  },
  heatmap: {
    itemStyle: { borderRadius: 6, borderColor: chartTheme.background, borderWidth: 3 },
    label: { ...chartTextStyles.dataLabel, fontSize: 12, fontWeight: 700 },
  },
}
