import { Card } from '@/ui/Card'
import { TextSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'

/** The card of a week that is still loading. */
export function WeekSkeleton() {
  return (
    <Card aria-hidden className="flex flex-col gap-3.25 p-card">
      <TextSkeleton lines={3} className="mt-1 mb-11" />
      {[1, 2, 3, 4, 5, 6, 7].map((day) => (
        <Skeleton key={day} className="h-11" />
      ))}
    </Card>
  )
}
