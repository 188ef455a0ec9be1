/*
 * Draws the still shape of the greeting: three text bars and, in a glass card, three figures that
 * are not there yet. The layout strings are exported so that another component can take the same
 * layout, and MetricPlaceholders so that it can be used without the frame.
 */
import { joinClassNames } from '@/shared/class-names'
import { Skeleton } from '@/ui/Skeleton'
import { GlassCard } from './GlassCard'

export const HERO_LAYOUT = 'flex flex-col gap-4 lg:flex-row lg:items-end lg:justify-between lg:gap-7'
export const FIGURES_LAYOUT = 'flex justify-between gap-3 p-card lg:min-w-90 xl:min-w-118'

/**
 * Each width is also the React key of its placeholder, so no two may be equal.
 */
const LABEL_WIDTHS = ['w-17', 'w-24', 'w-28']

export function MetricPlaceholders() {
  return LABEL_WIDTHS.map((width) => (
    <div key={width} aria-hidden className="flex h-17.5 min-w-0 flex-col items-start justify-between">
      <Skeleton className="size-4.5 rounded-small" />
      <Skeleton className="h-5 w-12 rounded-small" />
      <Skeleton className={joinClassNames('mb-1 h-3 max-w-full rounded-small', width)} />
    </div>
  ))
}

export function DashboardHeroSkeleton() {
  return (
    <div aria-hidden className={HERO_LAYOUT}>
      <div className="flex flex-col items-start gap-2 px-4">
        <Skeleton className="-ms-3 h-8 w-42 rounded-full" />
        <Skeleton className="my-1.5 h-5 w-52 rounded-small" />
        <Skeleton className="my-0.5 h-4 w-36 rounded-small" />
      </div>
      <GlassCard className={FIGURES_LAYOUT}>
        <MetricPlaceholders />
      </GlassCard>
    </div>
  )
}
