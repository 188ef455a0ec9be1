import { Card } from '@/ui/Card'
import { Skeleton } from '@/ui/Skeleton'

/** Stands for a day that is still loading; nothing in it can be pressed. */
export function DaySkeleton({ hasVisits }: { hasVisits: boolean }) {
  return (
    <Card aria-hidden className="flex flex-col gap-7 p-3.75">
      <div className="flex items-center justify-between">
        <TwoLines />
        <Skeleton className="size-8 rounded-small" />
      </div>
      {hasVisits && (
        <>
          <TwoLines />
          <TwoLines />
        </>
      )}
    </Card>
  )
}

function TwoLines() {
  return (
    <div className="flex flex-col gap-2">
      <Skeleton className="h-4 w-32 rounded-small" />
      <Skeleton className="h-3.5 w-20 rounded-small" />
    </div>
  )
}
