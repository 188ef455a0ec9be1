import { Minus, TrendingDown, TrendingUp } from 'lucide-react'
import { joinClassNames } from '@/shared/class-names'
import type { MetricWithChange } from '@/shared/lib/api/openapi/records/reports'
import { formatPercentChange } from './report-figures'

export function PercentChangeBadge({ value }: { value: number }) {
  const [Icon, color] =
    value > 0 ? [TrendingUp, 'text-settled'] : value < 0 ? [TrendingDown, 'text-danger'] : [Minus, 'text-ink-3']
  return (
    <span
      className={joinClassNames('inline-flex items-center gap-1 whitespace-nowrap font-semibold text-small', color)}
    >
      {/* Left to right, or the sign would stand at the number's other end. */}
      <bdi dir="ltr">{formatPercentChange(value)}</bdi>
      <Icon aria-hidden className="size-3.5" />
    </span>
  )
}

/** Shows nothing if there is no earlier period to compare with. */
export function showChange(metric: MetricWithChange | null | undefined) {
  const percentage = metric?.change?.percentage
  return typeof percentage === 'number' ? <PercentChangeBadge value={percentage} /> : undefined
}
