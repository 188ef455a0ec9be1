/*
 * Asks for the income card's code once `isWanted` is true, shows a skeleton of set height until it
 * is there, and then hands on the remaining props.
 */
import { useLateModule } from '@/shell/page/late-module'
import { CardSkeleton } from '@/ui/Placeholders'
import type { IncomeTrendCardProps } from './IncomeTrendCard'

const loadIncomeTrend = () => import('./IncomeTrendCard')

interface LateIncomeTrendProps extends IncomeTrendCardProps {
  isWanted: boolean
}

/** Keeps the card's place while its code is on the way. */
export function LateIncomeTrend({ isWanted, ...props }: LateIncomeTrendProps) {
  const late = useLateModule(loadIncomeTrend, { isWanted })
  if (late) return <late.IncomeTrendCard {...props} />
  return <CardSkeleton lines={1} block="flex-1" className="h-100 md:h-95" />
}
