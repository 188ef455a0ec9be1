import type { ECharts } from 'echarts/core'
import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { awaitedCode } from '@/shared/app-release'
import { joinClassNames } from '@/shared/class-names'
import { prefersReducedMotion } from '../device/media-query'
import { ChartEmptyState, ChartSkeleton } from './ChartPlaceholders'
import type { ChartOptions } from './chart-options'
import { type ChartPoint, listChartPoints, walkChartPoints } from './chart-points'

export interface ChartViewProps {
  /** The chart is drawn anew whenever it is handed another record. */
  options: ChartOptions
  className?: string
  /** Stands in while the drawing library is on its way. */
  placeholder?: ReactNode
}

/** Loads the library, draws the settings and follows the width of the page. */
function useChart(settings: ChartOptions) {
  const frame = useRef<HTMLDivElement>(null)
  const [chart, setChart] = useState<ECharts>()
  const [failed, setFailed] = useState(false)

  useEffect(() => {
    let drawn: ECharts | undefined
    let gone = false
    const observer = new ResizeObserver(() => drawn?.resize())
    awaitedCode(import('./echarts'))
      .then(({ createChart }) => {
        if (gone || !frame.current) return
        drawn = createChart(frame.current)
        observer.observe(frame.current)
        setChart(drawn)
      })
      .catch(() => setFailed(true))
    return () => {
      gone = true
      observer.disconnect()
      drawn?.dispose()
    }
  }, [])

  useEffect(() => {
    const { height, description, describePoint, legendItems, ...drawing } = settings
    chart?.setOption(prefersReducedMotion() ? { ...drawing, animation: false } : drawing, { notMerge: true })
  }, [chart, settings])
  return { frame, chart, failed }
}

/** The arrow keys lead from point to point; each shows its tooltip and is spoken. */
function usePointKeys(chart: ECharts | undefined, options: ChartOptions) {
  const [point, setPoint] = useState<ChartPoint>()
  const leave = () => {
    if (!point || !chart) return
    chart.dispatchAction({ type: 'downplay', seriesIndex: point.seriesIndex, dataIndex: point.dataIndex })
    chart.dispatchAction({ type: 'hideTip' })
    setPoint(undefined)
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && point) {
      event.stopPropagation()
      return leave()
    }
    const next = walkChartPoints(listChartPoints(options), point, event.key)
    if (!next || !chart) return
    event.preventDefault()
    leave()
    const target = { seriesIndex: next.seriesIndex, dataIndex: next.dataIndex }
    chart.dispatchAction({ type: 'highlight', ...target })
    chart.dispatchAction({ type: 'showTip', ...target })
    setPoint(next)
  }
  return { spoken: point && options.describePoint?.(point), onKeyDown, onBlur: leave }
}

export function ChartView({ options, className, placeholder }: ChartViewProps) {
  const { height = 200, description = 'نمودار داده‌ها', legendItems } = options
  const { frame, chart, failed } = useChart(options)
  const { spoken, ...keys } = usePointKeys(chart, options)
  if (failed) return <ChartEmptyState height={height} message="نمودار بارگذاری نشد" />
  return (
    <div className={joinClassNames('relative flex w-full flex-col', className)} style={{ height }}>
      {!chart && <div className="absolute inset-0">{placeholder ?? <ChartSkeleton height={height} />}</div>}
      {/* Charts run from left to right, and so do the keys. */}
      <div
        ref={frame}
        dir="ltr"
        role="application"
        aria-label={description}
        aria-roledescription="نمودار"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys walk through its points
        tabIndex={0}
        {...keys}
        className="focus-ring min-h-0 w-full flex-1 rounded-small"
      />
      {chart && legendItems && <ChartLegend items={legendItems} />}
      <p aria-live="polite" className="sr-only">
        {spoken}
      </p>
    </div>
  )
}

function ChartLegend({ items }: { items: { name: string; color: string }[] }) {
  return (
    <ul className="flex flex-wrap justify-center gap-x-4 px-2 text-ink-3 text-small">
      {items.map(({ name, color }) => (
        <li key={`${name}${color}`} className="flex min-w-0 items-center gap-1.5">
          <span className="size-2 shrink-0 rounded-full" style={{ backgroundColor: color }} />
          <bdi className="truncate">{name}</bdi>
        </li>
      ))}
    </ul>
  )
}
