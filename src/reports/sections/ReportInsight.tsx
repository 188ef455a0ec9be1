import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

const TONES = {
  neutral: { icon: 'text-ink-3', tile: 'bg-accent-tint text-accent-pressed' },
  success: { icon: 'text-settled', tile: 'bg-settled-tint text-settled' },
  warning: { icon: 'text-waiting-solid', tile: 'bg-waiting-tint text-waiting' },
  danger: { icon: 'text-danger-solid', tile: 'bg-danger-tint text-danger' },
}

export interface ReportInsightProps {
  label: string
  value: ReactNode
  icon: ReactNode
  tone?: keyof typeof TONES
  badge?: ReactNode
  /** Makes it a button. */
  onClick?: () => void
  className?: string
}

type FrameProps = Pick<ReportInsightProps, 'onClick' | 'className'> & { children: ReactNode }

function Frame({ onClick, className, children }: FrameProps) {
  if (!onClick)
    return (
      <div data-slot="report-figure" className={className}>
        {children}
      </div>
    )
  return (
    <button
      type="button"
      onClick={onClick}
      className={joinClassNames(
        'focus-ring text-start transition-colors duration-120 hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken',
        className,
      )}
    >
      {children}
    </button>
  )
}

/** A figure above its caption, in a grid of its like. */
export function ReportInsightMetric({ icon, tone = 'neutral', ...insight }: ReportInsightProps) {
  return (
    <Frame onClick={insight.onClick} className={joinClassNames('flex min-w-0 flex-col', insight.className)}>
      <span className="flex h-5 items-center gap-2">
        <span aria-hidden className={joinClassNames('[&_svg]:size-4.5 [&_svg]:stroke-[1.75]', TONES[tone].icon)}>
          {icon}
        </span>
        {insight.badge}
      </span>
      <span className="font-bold text-ink text-title-3 wrap-anywhere">{insight.value}</span>
      <span className="text-ink-3 text-small">{insight.label}</span>
    </Frame>
  )
}

/** A figure under its caption, as a row of a flush card. */
export function ReportInsightRow({
  label,
  value,
  icon,
  tone = 'neutral',
  badge,
  onClick,
  className,
}: ReportInsightProps) {
  return (
    <Frame
      onClick={onClick}
      className={joinClassNames('flex min-h-16 w-full items-center gap-3 px-card py-2.5', className)}
    >
      <span
        className={joinClassNames(
          'flex size-10 shrink-0 items-center justify-center rounded-control font-bold text-body-2 [&_svg]:size-5 [&_svg]:stroke-[1.75]',
          TONES[tone].tile,
        )}
      >
        {icon}
      </span>
      <span className="min-w-0 flex-1">
        <span className="block truncate text-caption text-ink-2">{label}</span>
        <span className="block font-semibold text-body-2 text-ink">{value}</span>
      </span>
      {badge}
    </Frame>
  )
}
