/*
 * Fills a chart's place while there is no chart to look at: grey shapes during loading, or an icon
 * with a sentence when there is nothing to draw or the drawing failed. None of the components
 * keeps state; the caller decides which one is shown and passes the height of the chart it
 * replaces, so that the page moves little when the chart arrives. The skeletons are hidden from
 * screen readers, while the empty state's message can be read.
 */
import { ChartColumn } from 'lucide-react'
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Skeleton } from '../Skeleton'

/**
 * Percentages of the height left for the bars. No number may occur twice, because each is also the
 * React key of its bar.
 */
const BAR_HEIGHTS = [55, 72, 48, 85, 63, 78, 42, 68]
const AXIS_LABELS = ['a', 'b', 'c', 'd', 'e']
const CELLS = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i', 'j']

export function ChartSkeleton({ height = 200, className }: { height?: number | string; className?: string }) {
  return (
    <div dir="ltr" aria-hidden className={joinClassNames('flex w-full gap-3', className)} style={{ height }}>
      <div className="flex flex-col justify-between pb-6">
        {AXIS_LABELS.map((label) => (
          <Skeleton key={label} className="h-3 w-12 rounded-full" />
        ))}
      </div>
      <div className="flex min-w-0 flex-1 flex-col gap-3">
        <div className="flex min-h-0 flex-1 items-end gap-1">
          {BAR_HEIGHTS.map((share) => (
            <Skeleton key={share} className="flex-1 rounded-small rounded-b-none" style={{ height: `${share}%` }} />
          ))}
        </div>
        <div className="flex gap-1">
          {BAR_HEIGHTS.map((share) => (
            <Skeleton key={share} className="h-3 flex-1 rounded-full" />
          ))}
        </div>
      </div>
    </div>
  )
}

/**
 * The height is a minimum here, so the box can grow when the cells wrap onto more lines.
 */
export function HeatmapSkeleton({ height = 120 }: { height?: number }) {
  return (
    <div aria-hidden className="flex flex-col items-start justify-center gap-3" style={{ minHeight: height }}>
      <div className="flex flex-wrap gap-1.5">
        {CELLS.map((cell) => (
          <Skeleton key={cell} className="size-8 rounded-small" />
        ))}
      </div>
      <Skeleton className="h-3 w-24 rounded-full" />
    </div>
  )
}

interface ChartEmptyStateProps {
  message?: string
  icon?: ReactNode
  height?: number
  /** A way on. */
  children?: ReactNode
}

/**
 * The defaults also apply when a caller passes on an `undefined` message or icon, as the heatmap
 * does with texts it was not given.
 */
export function ChartEmptyState({
  message = 'داده‌ای برای نمایش وجود ندارد',
  icon = <ChartColumn aria-hidden strokeWidth={1.75} />,
  height = 120,
  children,
}: ChartEmptyStateProps) {
  return (
    <div className="flex flex-col items-center justify-center gap-2 text-center" style={{ minHeight: height }}>
      <span className="flex size-12 items-center justify-center rounded-control bg-sunken text-ink-3 [&_svg]:size-6">
        {icon}
      </span>
      <p className="text-caption text-ink-3">{message}</p>
      {children}
    </div>
  )
}
