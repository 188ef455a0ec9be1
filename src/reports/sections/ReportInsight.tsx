/*
 * Draws one labelled figure in two layouts: a column with the figure above its caption for grids,
 * and a full-width row with the caption on top for flush cards. Both take the same label, value,
 * icon and badge and hold no state; the caller formats the figure beforehand, as the value may be
 * any node. Only the grid layout colours its icon by a tone.
 */
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

/**
 * The keys are also the tones a caller may pass, as the type of `tone` is taken from them: an
 * entry removed here breaks its callers at compile time.
 */
const TONES = {
  neutral: 'text-ink-3',
  success: 'text-settled',
  warning: 'text-waiting-solid',
  danger: 'text-danger-solid',
}

interface ReportInsightProps {
  label: string
  value: ReactNode
  icon: ReactNode
  badge?: ReactNode
}

export interface ReportMetricProps extends ReportInsightProps {
  tone?: keyof typeof TONES
}

/** A figure above its caption, in a grid of its like. */
export function ReportInsightMetric({ label, value, icon, tone = 'neutral', badge }: ReportMetricProps) {
  // The icon line has a fixed height, so that the figures of neighbouring tiles stay level whether
  // or not a tile has a badge.
  return (
    <div data-slot="report-figure" className="flex min-w-0 flex-col">
      <span className="flex h-5 items-center gap-2">
        <span aria-hidden className={joinClassNames('[&_svg]:size-4.5 [&_svg]:stroke-[1.75]', TONES[tone])}>
          {icon}
        </span>
        {badge}
      </span>
      <span className="font-bold text-ink text-title-3 wrap-anywhere">{value}</span>
      <span className="text-ink-3 text-small">{label}</span>
    </div>
  )
}

/** A figure under its caption, as a row of a flush card. */
export function ReportInsightRow({ label, value, icon, badge }: ReportInsightProps) {
  return (
    <div data-slot="report-figure" className="flex min-h-16 w-full items-center gap-3 px-card py-2.5">
      <span className="flex size-10 shrink-0 items-center justify-center rounded-control bg-accent-tint font-bold text-accent-pressed text-body-2 [&_svg]:size-5 [&_svg]:stroke-[1.75]">
        {icon}
      </span>
      <span className="min-w-0 flex-1">
        <span className="block truncate text-caption text-ink-2">{label}</span>
        <span className="block font-semibold text-body-2 text-ink">{value}</span>
      </span>
      {badge}
    </div>
  )
}
