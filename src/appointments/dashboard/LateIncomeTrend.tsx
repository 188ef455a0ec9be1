import { useLateModule } from '@/shell/page/late-module'
import { Card } from '@/ui/Card'
import { Skeleton } from '@/ui/Skeleton'
import type { IncomeTrendCardProps } from './IncomeTrendCard'

const loadIncomeTrend = () => import('./IncomeTrendCard')

interface LateIncomeTrendProps extends IncomeTrendCardProps {
  isWanted: boolean
}

/** Keeps the card's place while its code is on the way. */
export function LateIncomeTrend({ isWanted, ...props }: LateIncomeTrendProps) {
  const late = useLateModule(loadIncomeTrend, { isWanted })
  if (late) return <late.IncomeTrendCard {...props} />
  return (
    <Card aria-hidden className="flex h-100 flex-col gap-4 p-3.75 md:h-95">
      <Skeleton className="my-1 h-4 w-24 rounded-small" />
      <Skeleton className="flex-1" />
    </Card>
  )
}
