/*
 * Draws a chart from one record of options, covers the wait for the drawing library and offers
 * another try when loading fails. One hook owns the chart instance, its width and the failure; the
 * instance then goes to a second hook, which turns keys into chart actions and a spoken sentence.
 * The component joins both and uses the record's own fields, such as the height and the legend
 * entries, for the markup around the drawing.
 */
import type { ECharts } from 'echarts/core'
import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { awaitedCode } from '@/shared/app-release'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '../Button'
import { prefersReducedMotion } from '../device/media-query'
import { ChartEmptyState, ChartSkeleton } from './ChartPlaceholders'
import { type ChartOptions, mergeChartOptions } from './chart-options'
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
  const [width, setWidth] = useState(0)
  const [failed, setFailed] = useState(false)

  useEffect(() => {
    // After a failure the frame is no longer on the page. Retrying sets `failed` back, which
    // renders the frame again and then runs this effect anew.
    if (failed) return
    let drawn: ECharts | undefined
    // The page may drop the chart before the library arrives; without this flag a chart would then
    // be created that no cleanup disposes of.
    let gone = false
    const observer = new ResizeObserver(() => {
      drawn?.resize()
      setWidth(drawn?.getWidth() ?? 0)
    })
    awaitedCode(import('./echarts'))
      .then(({ createChart }) => {
        if (gone || !frame.current) return
        drawn = createChart(frame.current)
        observer.observe(frame.current)
        // The width is set before the chart, so the first drawing already works with the real
        // width and not with 0.
        setWidth(drawn.getWidth())
        setChart(drawn)
      })
      .catch(() => setFailed(true))
    // The state is emptied along with the disposal, so that later drawing and key presses do not
    // reach a disposed chart.
    return () => {
      gone = true
      observer.disconnect()
      drawn?.dispose()
      setChart(undefined)
    }
  }, [failed])

  useEffect(() => {
    // These fields are meant for the view and are taken out here, so that the library receives
    // drawing settings only.
    const { height, description, describePoint, legendItems, fitToWidth, ...drawing } = settings
    const fitted = fitToWidth ? mergeChartOptions(drawing, fitToWidth(width)) : drawing
    // With `notMerge` the old settings are dropped; otherwise a series that is missing from the
    // new record would stay on the screen.
    chart?.setOption(prefersReducedMotion() ? { ...fitted, animation: false } : fitted, { notMerge: true })
  }, [chart, settings, width])
  return { frame, chart, failed, retry: () => setFailed(false) }
}

/** The arrow keys lead from point to point; each shows its tooltip and is spoken. */
function usePointKeys(chart: ECharts | undefined, options: ChartOptions) {
  const [point, setPoint] = useState<ChartPoint>()
  // Serves Escape, the loss of focus and each step to another point, so that no earlier point
  // stays highlighted.
  const leave = () => {
    if (!point || !chart) return
    chart.dispatchAction({ type: 'downplay', seriesIndex: point.seriesIndex, dataIndex: point.dataIndex })
    chart.dispatchAction({ type: 'hideTip' })
    setPoint(undefined)
  }
  const onKeyDown = (event: KeyboardEvent) => {
    // While a point is chosen, Escape is used up here and does not reach handlers further out;
    // without a point it travels on.
    if (event.key === 'Escape' && point) {
      event.stopPropagation()
      return leave()
    }
    // The points are listed afresh at each key press and so follow the current options. A key that
    // leads to no point returns before `preventDefault` and keeps its usual effect.
    const next = walkChartPoints(listChartPoints(options), point, event.key)
    if (!next || !chart) return
    event.preventDefault()
    leave()
    const target = { seriesIndex: next.seriesIndex, dataIndex: next.dataIndex }
    chart.dispatchAction({ type: 'highlight', ...target })
    chart.dispatchAction({ type: 'showTip', ...target })
    // This comes after `leave()`, whose `setPoint(undefined)` would otherwise be the last word.
    setPoint(next)
  }
  return { spoken: point && options.describePoint?.(point), onKeyDown, onBlur: leave }
}

export function ChartView({ options, className, placeholder }: ChartViewProps) {
  const { height = 200, description = 'نمودار داده‌ها', legendItems } = options
  const { t } = useTranslation('common')
  const { frame, chart, failed, retry } = useChart(options)
  // What remains in `keys` are the two event handlers, which are spread onto the focusable box.
  const { spoken, ...keys } = usePointKeys(chart, options)
  if (failed) {
    return (
      <ChartEmptyState height={height} message="نمودار بارگذاری نشد">
        <Button variant="outline" size="sm" onClick={retry}>
          {t('connectionError.retry')}
        </Button>
      </ChartEmptyState>
    )
  }
  // The frame is rendered from the start, beneath the placeholder, because the loading effect
  // needs the element to create the chart in.
  return (
    <div className={joinClassNames('relative w-full', className)}>
      {!chart && <div className="absolute inset-x-0 top-0">{placeholder ?? <ChartSkeleton height={height} />}</div>}
      {/* Charts run from left to right, and so do the keys. */}
      <div
        dir="ltr"
        role="application"
        aria-label={description}
        aria-roledescription="نمودار"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys walk through its points
        tabIndex={0}
        {...keys}
        className="focus-ring w-full rounded-small"
        style={{ height }}
      >
        <div ref={frame} aria-hidden className="h-full" />
      </div>
      {chart && legendItems && <ChartLegend items={legendItems} />}
      <p aria-live="polite" className="sr-only">
        {spoken}
      </p>
      {/* A phone has no arrow keys: there a screen reader finds the same words one below the other. A ring, which has no
          axis, has its figures beside it. */}
      {options.xAxis && (
        <ul className="sr-only">
          {listChartPoints(options).map((point) => (
            <li key={`${point.seriesIndex} ${point.dataIndex}`}>{options.describePoint?.(point)}</li>
          ))}
        </ul>
      )}
    </div>
  )
}

/**
 * The key joins name and colour, so two entries may share a name as long as their colours differ.
 */
function ChartLegend({ items }: { items: { name: string; color: string }[] }) {
  return (
    <ul className="flex flex-wrap justify-center gap-x-4 px-2 text-ink-3 text-small">
      {items.map(({ name, color }) => (
        <li key={`${name}${color}`} className="flex min-w-0 items-center gap-1.5">
          <span className="size-2 shrink-0 rounded-full forced-color-adjust-none" style={{ backgroundColor: color }} />
          <bdi className="truncate">{name}</bdi>
        </li>
      ))}
    </ul>
  )
}
