/*
 * Lays out the head card of a report: one lead figure in large type, then a grid of smaller tiles.
 * While loading, skeletons replace just the figures, so the caller must pass the labels and the
 * tiles before any data has come.
 */
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { ReportInsightMetric, type ReportMetricProps } from './ReportInsight'

interface ReportSummaryCardProps {
  icon: ReactNode
  title: string
  description: string
  isLoading?: boolean
  /** The one number that matters. */
  lead: { label: string; value: ReactNode; note?: ReactNode }
  /**
   * The labels serve as React keys, so they must differ within one card.
   */
  tiles: ReportMetricProps[]
  /** The grid's columns, where the tiles are not four. */
  className?: string
}

/** The key figures at the head of a report. While they load, their captions already stand. */
export function ReportSummaryCard({
  icon,
  title,
  description,
  isLoading,
  lead,
  tiles,
  className,
}: ReportSummaryCardProps) {
  // The skeleton is spread after the tile and so overrides its value; once loaded, spreading
  // `false` adds nothing and the value stands. The lead's note is held back while loading, but a
  // tile's badge is not.
  return (
    <Section flush icon={icon} title={title} subtitle={description}>
      <div className="flex flex-col gap-5 p-card">
        <div data-slot="report-figure">
          <div className="font-bold text-figure text-ink">
            {isLoading ? <FigureSkeleton className="h-10 w-44" /> : lead.value}
          </div>
          <div className="flex flex-wrap items-center gap-x-3 text-caption text-ink-3">
            <span>{lead.label}</span>
            {!isLoading && lead.note}
          </div>
        </div>
        <div className={joinClassNames('grid grid-cols-2 gap-x-3 gap-y-5 sm:grid-cols-4', className)}>
          {tiles.map((tile) => (
            <ReportInsightMetric
              key={tile.label}
              {...tile}
              {...(isLoading && { value: <FigureSkeleton className="h-7 w-16" /> })}
            />
          ))}
        </div>
      </div>
    </Section>
  )
}

/**
 * The scale changes what is drawn, not the room taken: h-10 still holds 2.5rem in the layout while
 * the bar is 1.75rem high.
 */
function FigureSkeleton({ className }: { className: string }) {
  return <Skeleton className={joinClassNames('scale-y-70 rounded-small', className)} />
}
